/*
 * Evaluates two easings at the same factor and crosses over from the first to the second within
 * blendRange.
 */
#include "core/tween/KESBlendedTweenEasingCurve.h"

namespace vorpex
{

float KESBlendedTweenEasingCurve::Evaluate(float tweenFactor) const
{
    const auto [blendStart, blendEnd] = blendRange;
    const float first = TweenEasings::EaseValue(firstCurveType, tweenFactor);
    if (tweenFactor <= blendStart)
        return first;
    const float second = TweenEasings::EaseValue(secondCurveType, tweenFactor);
    if (tweenFactor > blendEnd)
        return second;
    // With the default range 0.45 to 0.5, a factor of 0.47 gives 0.02 / 0.05, so 40% of the second
    // easing. Equal ends never get here to divide by zero.
    return Lerp(first, second, (tweenFactor - blendStart) / (blendEnd - blendStart));
}

void KESBlendedTweenEasingCurve::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, firstCurveType, secondCurveType, blendRange);
}

} // namespace vorpex

#include "core/tween/KESBlendedTweenEasingCurve.h"

namespace vorpex
{

float KESBlendedTweenEasingCurve::Evaluate(float argTweenFactor) const
{
    const auto [blendStart, blendEnd] = blendRange;
    const float first = TweenEasings::EaseValue(firstCurveType, argTweenFactor);
    if (argTweenFactor <= blendStart)
        return first;
    const float second = TweenEasings::EaseValue(secondCurveType, argTweenFactor);
    if (argTweenFactor > blendEnd)
        return second;
    return Lerp(first, second, (argTweenFactor - blendStart) / (blendEnd - blendStart));
}

void KESBlendedTweenEasingCurve::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, firstCurveType, secondCurveType, blendRange);
}

} // namespace vorpex

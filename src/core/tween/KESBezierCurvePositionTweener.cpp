/*
 * Moves a position along a Bézier curve: Init passes the curve's ends to the base class and keeps
 * a copy of the curve, which is then evaluated at each factor.
 */
#include "core/tween/KESBezierCurvePositionTweener.h"

namespace vorpex
{

void KESBezierCurvePositionTweener::Init(const KESBezierCurve& curve, Ref<Transform> target, TweenIn space,
                                         const TweenSettings& settings)
{
    KESTransformTweenerBase::Init(curve.GetStartPoint(), curve.GetEndPoint(), std::move(target), space,
                                  settings);
    bezierCurve = curve;
}

void KESBezierCurvePositionTweener::CleanupTweenForReuse()
{
    KESPositionTweener::CleanupTweenForReuse();
    bezierCurve.reset();
    from = to = {};
}

Vector3 KESBezierCurvePositionTweener::Value() const
{
    return bezierCurve ? (*bezierCurve)[TweenFactor()] : Vector3();
}

// Unlike Value(), this reads the curve without a check, so it needs a preceding Init.
void KESBezierCurvePositionTweener::ComputeValue(float tweenFactor)
{
    value = (*bezierCurve)[tweenFactor];
}

} // namespace vorpex

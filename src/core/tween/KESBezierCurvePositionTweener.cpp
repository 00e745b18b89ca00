#include "core/tween/KESBezierCurvePositionTweener.h"

namespace vorpex
{

void KESBezierCurvePositionTweener::Init(const KESBezierCurve& argCurve, Ref<Transform> argTarget,
                                         TweenIn argSpace, const TweenSettings& argSettings)
{
    KESTransformTweenerBase::Init(argCurve.GetStartPoint(), argCurve.GetEndPoint(), std::move(argTarget),
                                  argSpace, argSettings);
    bezierCurve = argCurve;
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

void KESBezierCurvePositionTweener::ComputeValue(float argTweenFactor)
{
    value = (*bezierCurve)[argTweenFactor];
}

} // namespace vorpex

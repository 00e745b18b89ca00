#include "core/tween/TransformTweeners.h"

namespace vorpex
{

void KESVector3Tweener::Init(Vector3 argFrom, Vector3 argTo, Listener<const Vector3&> argOnTween,
                             const TweenSettings& argSettings)
{
    KESTweenerBase::Init(argSettings);
    from = argFrom;
    to = argTo;
    onTween = std::move(argOnTween);
}

void KESVector3Tweener::ComputeValue(float argTweenFactor)
{
    value = LerpUnclamped(from, to, argTweenFactor);
    onTween(value);
}

void KESVector3Tweener::PerformTween(float argTweenFactor, bool /*isFinished*/)
{
    ComputeValue(argTweenFactor);
}

void KESTransformTweenerBase::Init(Vector3 argFrom, Vector3 argTo, Ref<Transform> argTarget, TweenIn argSpace,
                                   const TweenSettings& argSettings)
{
    KESVector3Tweener::Init(argFrom, argTo, {}, argSettings);
    target = std::move(argTarget);
    space = argSpace;
}

void KESTransformTweenerBase::CleanupTweenForReuse()
{
    KESVector3Tweener::CleanupTweenForReuse();
    target = nullptr;
}

void KESTransformTweenerBase::PerformTween(float argTweenFactor, bool /*isFinished*/)
{
    if (!target)
        return;
    ComputeValue(argTweenFactor);
    Apply(*target);
}

void KESPositionTweener::Apply(Transform& argTarget)
{
    if (space == TweenIn::WorldSpace)
        argTarget.SetPosition(value);
    else
        argTarget.SetLocalPosition(value);
}

void KESRotationTweener::Apply(Transform& argTarget)
{
    if (space == TweenIn::WorldSpace)
        argTarget.SetRotation(value.z);
    else
        argTarget.SetLocalRotation(value.z);
}

void KESScaleTweener::Init(Vector3 argFrom, Vector3 argTo, Ref<Transform> argTarget,
                           const TweenSettings& argSettings)
{
    KESTransformTweenerBase::Init(argFrom, argTo, std::move(argTarget), TweenIn::LocalSpace, argSettings);
}

void KESRectTransformTweenerBase::Init(Vector2 argFrom, Vector2 argTo, Ref<RectTransform> argTarget,
                                       const TweenSettings& argSettings)
{
    KESTransformTweenerBase::Init(argFrom, argTo, std::move(argTarget), TweenIn::LocalSpace, argSettings);
}

void KESRectTransformTweenerBase::Apply(Transform& argTarget)
{
    Apply(static_cast<RectTransform&>(argTarget), value.XY());
}

void KESRectTransformSizeTweener::Apply(RectTransform& argTarget, Vector2 argSize)
{
    argTarget.SetSizeAlong(RectTransform::Axis::Horizontal, argSize.x);
    argTarget.SetSizeAlong(RectTransform::Axis::Vertical, argSize.y);
}

void KESAnchoredPositionTweener::Apply(RectTransform& argTarget, Vector2 argPosition)
{
    argTarget.SetAnchoredPosition(argPosition);
}

void KESPositionAlongCurveTweener::Init(Vector3 argFrom, Vector3 argTo, Ref<Transform> argTarget,
                                        Curve argPositionCurve, TweenIn argSpace,
                                        const TweenSettings& argSettings)
{
    KESTransformTweenerBase::Init(argFrom, argTo, std::move(argTarget), argSpace, argSettings);
    positionCurve = std::move(argPositionCurve);
    if (positionCurve.keys.empty())
        positionCurve.keys = {{0, 0, 0, 1}, {1, 1, 1, 0}};
}

void KESPositionAlongCurveTweener::ComputeValue(float argTweenFactor)
{
    const Vector3 way = to - from;
    const Vector3 along = way * Clamp01(argTweenFactor);
    const Vector2 forward = way.XY().Normalized();
    const Vector2 sideways = Vector2{-forward.y, forward.x} * positionCurve.Evaluate(argTweenFactor);
    value = from + along + sideways;
}

} // namespace vorpex

/*
 * Interpolates between two vectors and writes the result to a transform's position, rotation,
 * scale or rectangle. For the kinds with a target, the shared PerformTween first calls
 * ComputeValue, which sets `value`, and then Apply, which reads it. A kind overrides just the step
 * in which it differs: the curve tweener replaces the computation and inherits the writing, while
 * the others supply an Apply.
 */
#include "core/tween/TransformTweeners.h"

namespace vorpex
{

void KESVector3Tweener::Init(Vector3 argFrom, Vector3 argTo, Listener<const Vector3&> argOnTween,
                             const TweenSettings& settings)
{
    KESTweenerBase::Init(settings);
    from = argFrom;
    to = argTo;
    onTween = std::move(argOnTween);
}

void KESVector3Tweener::ComputeValue(float tweenFactor)
{
    // Unclamped, so from 0 to 10 an eased factor of 1.1 gives 11.
    value = LerpUnclamped(from, to, tweenFactor);
    onTween(value);
}

void KESVector3Tweener::PerformTween(float tweenFactor, bool /*isFinished*/)
{
    ComputeValue(tweenFactor);
}

void KESTransformTweenerBase::Init(Vector3 from, Vector3 to, Ref<Transform> argTarget, TweenIn argSpace,
                                   const TweenSettings& settings)
{
    KESVector3Tweener::Init(from, to, {}, settings);
    target = std::move(argTarget);
    space = argSpace;
}

void KESTransformTweenerBase::CleanupTweenForReuse()
{
    KESVector3Tweener::CleanupTweenForReuse();
    target = nullptr;
}

void KESTransformTweenerBase::PerformTween(float tweenFactor, bool /*isFinished*/)
{
    // Without a target, `value` isn't advanced either and keeps what was computed last.
    if (!target)
        return;
    ComputeValue(tweenFactor);
    Apply(*target);
}

void KESPositionTweener::Apply(Transform& target)
{
    if (space == TweenIn::WorldSpace)
        target.SetPosition(value);
    else
        target.SetLocalPosition(value);
}

void KESRotationTweener::Apply(Transform& target)
{
    // The angle was interpolated as a plain number, not by the shortest way round: from 350 to 10
    // it passes 180 at the middle, not 0.
    if (space == TweenIn::WorldSpace)
        target.SetRotation(value.z);
    else
        target.SetLocalRotation(value.z);
}

void KESScaleTweener::Init(Vector3 from, Vector3 to, Ref<Transform> target, const TweenSettings& settings)
{
    KESTransformTweenerBase::Init(from, to, std::move(target), TweenIn::LocalSpace, settings);
}

void KESRectTransformTweenerBase::Init(Vector2 from, Vector2 to, Ref<RectTransform> target,
                                       const TweenSettings& settings)
{
    KESTransformTweenerBase::Init(from, to, std::move(target), TweenIn::LocalSpace, settings);
}

void KESRectTransformTweenerBase::Apply(Transform& target)
{
    // The unchecked downcast relies on this class's Init, which accepts only a Ref<RectTransform>.
    Apply(static_cast<RectTransform&>(target), value.XY());
}

void KESRectTransformSizeTweener::Apply(RectTransform& target, Vector2 size)
{
    target.SetSizeAlong(RectTransform::Axis::Horizontal, size.x);
    target.SetSizeAlong(RectTransform::Axis::Vertical, size.y);
}

void KESAnchoredPositionTweener::Apply(RectTransform& target, Vector2 position)
{
    target.SetAnchoredPosition(position);
}

void KESPositionAlongCurveTweener::Init(Vector3 from, Vector3 to, Ref<Transform> target,
                                        Curve argPositionCurve, TweenIn space, const TweenSettings& settings)
{
    KESTransformTweenerBase::Init(from, to, std::move(target), space, settings);
    positionCurve = std::move(argPositionCurve);
    // Tested after the assignment, so a reused tweener gets the default too and not the curve of
    // its previous run.
    if (positionCurve.keys.empty())
        positionCurve.keys = {{0, 0, 0, 1}, {1, 1, 1, 0}};
}

void KESPositionAlongCurveTweener::ComputeValue(float tweenFactor)
{
    const Vector3 offset = to - from;
    // Progress along the line is clamped, so an overshooting factor can't pass the ends, but the
    // curve below gets the raw factor.
    const Vector3 along = offset * Clamp01(tweenFactor);
    const Vector2 forward = offset.XY().Normalized();
    // A quarter turn to the left of the direction in the xy plane. Normalizing keeps the offset in
    // units whatever the distance: from (0, 0) to (10, 0), factor 0.5 and a curve value of 2 give
    // (5, 2).
    const Vector2 sideways = Vector2{-forward.y, forward.x} * positionCurve.Evaluate(tweenFactor);
    value = from + along + sideways;
}

} // namespace vorpex

// Tweens that move, turn, scale and resize.
#pragma once

#include "core/tween/TweenerKind.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

enum class TweenIn { LocalSpace, WorldSpace };

/// Interpolates a vector. Easings that overshoot carry it beyond its ends, here and in all subclasses below.
class KESVector3Tweener
    : public TweenerKind<KESVector3Tweener, KESTweenerBase, Vector3, Vector3, Listener<const Vector3&>>,
      public KESIValueTweener<Vector3>
{
public:
    Listener<const Vector3&> onTween;

    void Init(Vector3 argFrom, Vector3 argTo, Listener<const Vector3&> argOnTween,
              const TweenSettings& settings = {});

protected:
    void PerformTween(float tweenFactor, bool isFinished) override;
    /// Sets `value` for an eased factor.
    virtual void ComputeValue(float tweenFactor);
};

/// Base of the kinds that write the vector into a transform.
class KESTransformTweenerBase : public KESVector3Tweener, public KESITargetTweener<Transform>
{
public:
    TweenIn space = TweenIn::LocalSpace;

    void Init(Vector3 from, Vector3 to, Ref<Transform> argTarget, TweenIn argSpace,
              const TweenSettings& settings = {});
    void CleanupTweenForReuse() override;

protected:
    void PerformTween(float tweenFactor, bool isFinished) final;
    /// Writes `value`; the target exists.
    virtual void Apply(Transform& target) = 0;
};

class KESPositionTweener : public TweenerKind<KESPositionTweener, KESTransformTweenerBase, Vector3, Vector3,
                                              Ref<Transform>, TweenIn>
{
protected:
    void Apply(Transform& target) override;
};

/// Angles in degrees; objects turn about z only, so x and y have no effect.
class KESRotationTweener : public TweenerKind<KESRotationTweener, KESTransformTweenerBase, Vector3, Vector3,
                                              Ref<Transform>, TweenIn>
{
public:
    /// Pooled ones of this kind keep their target after a run.
    void MarkAsPooled() {}

protected:
    void Apply(Transform& target) override;
};

/// Tweens the local scale.
class KESScaleTweener
    : public TweenerKind<KESScaleTweener, KESTransformTweenerBase, Vector3, Vector3, Ref<Transform>>
{
public:
    void Init(Vector3 from, Vector3 to, Ref<Transform> target, const TweenSettings& settings = {});

protected:
    void Apply(Transform& target) override { target.SetLocalScale(value); }
};

/// Base of the kinds for interface rectangles.
class KESRectTransformTweenerBase : public KESTransformTweenerBase
{
public:
    void Init(Vector2 from, Vector2 to, Ref<RectTransform> target, const TweenSettings& settings = {});

protected:
    void Apply(Transform& target) final;
    virtual void Apply(RectTransform& target, Vector2 value) = 0;
};

/// The rectangle's size, whatever its anchors are.
class KESRectTransformSizeTweener
    : public TweenerKind<KESRectTransformSizeTweener, KESRectTransformTweenerBase, Vector2, Vector2,
                         Ref<RectTransform>>
{
protected:
    void Apply(RectTransform& target, Vector2 size) override;
};

class KESAnchoredPositionTweener : public TweenerKind<KESAnchoredPositionTweener, KESRectTransformTweenerBase,
                                                      Vector2, Vector2, Ref<RectTransform>>
{
protected:
    void Apply(RectTransform& target, Vector2 position) override;
};

/// Moves along a straight line, plus a sideways offset (in units) that a curve gives for each point.
class KESPositionAlongCurveTweener : public TweenerKind<KESPositionAlongCurveTweener, KESPositionTweener,
                                                        Vector3, Vector3, Ref<Transform>, Curve, TweenIn>
{
public:
    /// A curve without keys defaults to one that ends 1 unit off the line.
    void Init(Vector3 from, Vector3 to, Ref<Transform> target, Curve argPositionCurve, TweenIn space,
              const TweenSettings& settings = {});

protected:
    void ComputeValue(float tweenFactor) override;

private:
    Curve positionCurve;
};

} // namespace vorpex

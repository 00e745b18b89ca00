#pragma once

#include "core/curves/KESBezierCurve.h"
#include "core/tween/TransformTweeners.h"

#include <optional>

namespace vorpex
{

/// Moves its target along a Bézier curve, which also gives the start and the end.
///     KESBezierCurvePositionTweener::GetPooledTween({start, control, end}, coin, TweenIn::WorldSpace)
class KESBezierCurvePositionTweener : public TweenerKind<KESBezierCurvePositionTweener, KESPositionTweener,
                                                         KESBezierCurve, Ref<Transform>, TweenIn>
{
public:
    void Init(const KESBezierCurve& curve, Ref<Transform> target, TweenIn space,
              const TweenSettings& settings = {});
    void CleanupTweenForReuse() override;
    /// The ends are the curve's; setting them does nothing.
    void SetFrom(Vector3) override {}
    void SetTo(Vector3) override {}
    /// The point on the curve at the linear factor, not at the eased one.
    Vector3 Value() const override;

protected:
    void ComputeValue(float tweenFactor) override;

private:
    std::optional<KESBezierCurve> bezierCurve;
};

} // namespace vorpex

#pragma once

#include "core/curves/KESBezierCurve.h"
#include "core/tween/TransformTweeners.h"

#include <optional>

namespace vorpex
{

/// Along a Bézier curve, which says where it starts and ends.
///     KESBezierCurvePositionTweener::GetPooledTween({start, control, end}, coin, TweenIn::WorldSpace)
class KESBezierCurvePositionTweener : public TweenerKind<KESBezierCurvePositionTweener, KESPositionTweener,
                                                         KESBezierCurve, Ref<Transform>, TweenIn>
{
public:
    void Init(const KESBezierCurve& argCurve, Ref<Transform> argTarget, TweenIn argSpace,
              const TweenSettings& argSettings = {});
    void CleanupTweenForReuse() override;
    /// The ends are the curve's; setting them does nothing.
    void SetFrom(Vector3) override {}
    void SetTo(Vector3) override {}
    /// On the curve at the linear factor, not the eased one.
    Vector3 Value() const override;

protected:
    void ComputeValue(float argTweenFactor) override;

private:
    std::optional<KESBezierCurve> bezierCurve;
};

} // namespace vorpex

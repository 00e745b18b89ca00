#pragma once

#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/time/KESTimers.h"
#include "core/ui/Animate.h"
#include "core/ui/Forward.h"
#include "platform/base/EnumNames.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <memory>

namespace vorpex
{

/// A part of a view that slides in and out and fades with it.
class KESToggleableContainer : public Component
{
public:
    enum class ContainerType { RootCanvas, Parent, RectTransform };
    enum class ConstraintType { Unconstrained, Horizontal, Vertical };

    /// A resting position: the container's `localPivot` is aligned with the target's `targetPivot`.
    struct ContainerConfig {
        ContainerType targetContainer = ContainerType::Parent;
        PivotPreset localPivot = PivotPreset::MiddleCenter;
        PivotPreset targetPivot = PivotPreset::MiddleCenter;
        ConstraintType constraint = ConstraintType::Unconstrained; // moves along this axis only
        Ref<RectTransform> targetRectTransform;
        void Describe(FieldVisitor& fields);
    };

    /// The callback comes after the animation's time, also when there was nowhere to move.
    void SetVisibility(bool shouldShow, Animate animate = Animate::Yes, Listener<> callback = {});
    bool IsShowing() const { return isShowing; }
    void Describe(FieldVisitor& fields) override;

private:
    static constexpr float ROUNDING_ERROR = 0.001f;
    void FinishRunningAnimation();
    void Fade(bool animate);
    const RectTransform& TargetOf(const ContainerConfig& config) const;
    Vector3 DestinationFor(const ContainerConfig& config) const;

    ContainerConfig showParameters;
    ContainerConfig hideParameters;
    float toggleAnimationDuration = 0.25f; // seconds
    Ref<CanvasGroup> fadeCanvasGroup;
    bool isShowing = false;
    std::shared_ptr<KESTweenerBase> toggleAnimation;
    std::shared_ptr<KESTweenerBase> fade;
    std::shared_ptr<KESTimerBase> toggleTimer;
};
VORPEX_ENUM_NAMES(KESToggleableContainer::ContainerType, RootCanvas, Parent, RectTransform);
VORPEX_ENUM_NAMES(KESToggleableContainer::ConstraintType, Unconstrained, Horizontal, Vertical);

} // namespace vorpex

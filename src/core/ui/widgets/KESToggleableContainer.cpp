/*
 * Slides a container between two resting positions and fades its canvas group alongside.
 * SetVisibility first completes whatever still runs, then starts the fade and either a position
 * tween or, with no distance to cover, a timer of the same length. Both end in one listener that
 * clears the handles and calls back. Destinations are worked out anew on each call, from the
 * current layout and the UI manager's canvas and camera, so that manager must exist by then.
 */
#include "core/ui/widgets/KESToggleableContainer.h"

#include "core/containers/KESLogger.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "platform/ui/Canvas.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(KESToggleableContainer);

void KESToggleableContainer::SetVisibility(bool shouldShow, Animate animate, Listener<> callback)
{
    // Must come before the state changes: the earlier call's callback runs here, while IsShowing
    // still gives the old answer.
    FinishRunningAnimation();
    isShowing = shouldShow;
    // A duration of 0.001 seconds or less counts as no animation, and the callback then runs
    // before this method returns.
    const bool isAnimated = animate == Animate::Yes && toggleAnimationDuration > ROUNDING_ERROR;
    Fade(isAnimated);

    Transform& place = GetTransform();
    const Vector3 destination = DestinationFor(shouldShow ? showParameters : hideParameters);
    const bool needsToMove = (destination - place.Position()).Length() > ROUNDING_ERROR;
    if (!isAnimated) {
        if (needsToMove)
            place.SetPosition(destination);
        callback();
        return;
    }
    // The handles are cleared before the callback, so a callback that calls SetVisibility again
    // does not find the finished animation and complete it twice.
    const Listener<> finish(*this, [this, callback = std::move(callback)] {
        toggleAnimation = nullptr;
        toggleTimer = nullptr;
        callback();
    });
    if (needsToMove) {
        toggleAnimation = KESPositionTweener::GetPooledTween(
            place.Position(), destination, place, TweenIn::WorldSpace,
            {.duration = toggleAnimationDuration, .easing = TweenEasing::IOSEaseInOut, .onComplete = finish});
        toggleAnimation->Start();
    } else {
        // Nothing moves, but the fade still needs its time, and the callback should not come
        // before it is over.
        toggleTimer = std::make_shared<KESCountdownTimer>(toggleAnimationDuration, finish);
        toggleTimer->Start();
    }
}

void KESToggleableContainer::FinishRunningAnimation()
{
    // The container stays where the slide was cut off, and the next slide starts from that point.
    // At most one of the two handles is set, since SetVisibility starts either a tween or a timer.
    if (const auto animation = std::exchange(toggleAnimation, nullptr))
        animation->Remove(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
    else if (const auto timer = std::exchange(toggleTimer, nullptr))
        timer->StopAndCallCompleteDelegate();
}

void KESToggleableContainer::Fade(bool animate)
{
    RemoveAndForget(fade); // or the old fade would go on
    if (!fadeCanvasGroup)
        return;
    const float alpha = isShowing ? 1 : 0;
    if (!animate) {
        fadeCanvasGroup->alpha = alpha;
        return;
    }
    // Starting from the current alpha avoids a jump: a fade cut off at 0.4 turns round at 0.4.
    fade = KESCanvasGroupAlphaTweener::GetPooledTween(
        fadeCanvasGroup->alpha, alpha, fadeCanvasGroup,
        {.duration = toggleAnimationDuration, .easing = TweenEasing::IOSEaseInOut});
    fade->Start();
}

const RectTransform& KESToggleableContainer::TargetOf(const ContainerConfig& config) const
{
    // A target that is missing is logged and replaced by the UI root, so the caller gets a usable
    // rectangle in each case.
    switch (config.targetContainer) {
    case ContainerType::RootCanvas:
        break;
    case ContainerType::Parent:
        if (const auto* parent = dynamic_cast<RectTransform*>(GetTransform().Parent()))
            return *parent;
        KESLogger::LogError("Target container is set to parent but parent transform is null");
        break;
    case ContainerType::RectTransform:
        if (config.targetRectTransform)
            return *config.targetRectTransform;
        KESLogger::LogError("Target container is set to RectTransform but Target RectTransform is null");
        break;
    }
    return *KESUIManager::instance->GetUiRoot();
}

Vector3 KESToggleableContainer::DestinationFor(const ContainerConfig& config) const
{
    const KESUIManager& ui = *KESUIManager::instance;
    Vector3 offset = RectTransformExtensions::AlignToContainer(
        GetRectTransform(), *ui.GetUIRootCanvas().canvas, *ui.GetUiCamera(), TargetOf(config),
        config.localPivot, config.targetPivot);
    // Dropping the other axis keeps the container's present coordinate there: with Horizontal, an
    // offset of (30, -12) becomes (30, 0).
    if (config.constraint == ConstraintType::Horizontal)
        offset.y = 0;
    if (config.constraint == ConstraintType::Vertical)
        offset.x = 0;
    return GetTransform().Position() + offset;
}

void KESToggleableContainer::ContainerConfig::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, targetContainer, localPivot, targetPivot, constraint, targetRectTransform);
}

void KESToggleableContainer::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, showParameters, hideParameters, toggleAnimationDuration, fadeCanvasGroup);
}

} // namespace vorpex

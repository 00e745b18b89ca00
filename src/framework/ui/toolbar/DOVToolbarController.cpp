/*
 * Passes button requests on to the layouts of the bar, and slides, places and measures the bar as
 * a whole. Setters hand ForEachLayout a pointer to a method of Elements, so a layout that isn't
 * displayed is up to date when its turn comes. Two movements are kept apart: ToggleToolbar slides
 * the controller's own rectangle, while the offset from the bottom goes to the displayed layout's
 * rectangle. isShowing tells where the bar is heading, even while the slide in toggleAnimation is
 * still under way.
 */
#include "framework/ui/toolbar/DOVToolbarController.h"

#include "core/device/KESAppScreenManager.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/ScreenPoints.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVToolbarController);

// Buttons.

void DOVToolbarController::SetButton(Slot slot, const std::shared_ptr<Sprite>& sprite,
                                     const std::string& text, const Listener<>& callback)
{
    ForEachLayout(&Elements::SetButton, slot, sprite, text, callback);
}

void DOVToolbarController::SetButtonCallback(Slot slot, const Listener<>& callback)
{
    ForEachLayout(&Elements::SetButtonCallback, slot, callback);
}

void DOVToolbarController::SetButtonSprite(Slot slot, const std::shared_ptr<Sprite>& sprite)
{
    ForEachLayout(&Elements::SetButtonImage, slot, sprite);
}

void DOVToolbarController::SetButtonInteractable(Slot slot, bool isInteractable)
{
    ForEachLayout(&Elements::SetButtonInteractable, slot, isInteractable);
}

void DOVToolbarController::SetPressReleaseToolbarButtonCallbacks(Slot slot, const Listener<>& onPress,
                                                                 const Listener<>& onRelease)
{
    ForEachLayout(&Elements::SetToolbarButtonPressReleaseCallback, slot, onPress, onRelease);
}

void DOVToolbarController::ShowToolbarButton(Slot slot, bool show)
{
    ForEachLayout(&Elements::ShowToolbarButton, slot, show);
}

void DOVToolbarController::SetButtonFlashing(Slot slot, bool isFlashing)
{
    ForEachLayout(&Elements::SetButtonFlashing, slot, isFlashing);
}

void DOVToolbarController::SetButtonFlashData(Slot slot, const Elements::ButtonFlashData& data)
{
    ForEachLayout(&Elements::SetButtonFlashData, slot, data);
}

void DOVToolbarController::AttachButtonBadge(Slot slot, const std::shared_ptr<Template>& badgePrefab)
{
    ForEachLayout(&Elements::AttachButtonBadge, slot, badgePrefab);
}

void DOVToolbarController::RemoveButtonBadge(Slot slot)
{
    ForEachLayout(&Elements::RemoveButtonBadge, slot);
}

// The pointer names a virtual method, so a vertical layout moves to the other side by its own
// override, while a row swaps its buttons.
void DOVToolbarController::HandleHandednessChanged(KESHandedness handedness)
{
    ForEachLayout(&Elements::HandleHandednessChanged, handedness);
}

void DOVToolbarController::SetAllButtonsInteractable(bool isInteractable)
{
    // Counting by number works because DOVToolbarButtonSlot runs from 0 without gaps.
    for (std::size_t i = 0; i < TOOLBAR_SLOT_COUNT; ++i)
        SetButtonInteractable(static_cast<Slot>(i), isInteractable);
}

// Sliding.

void DOVToolbarController::ToggleToolbar(Listener<> onCompletion)
{
    RectTransform& bar = GetRectTransform();
    const Vector2 start = bar.AnchoredPosition();
    // Flipped before the cleanup, so the interrupted slide's callback already finds the new
    // direction in IsToolbarShowing.
    isShowing = !isShowing;
    CleanupRunningToggleTween();
    if (isShowing)
        SetVisibility(true);

    const Listener<> finish(*this, [this, onCompletion] {
        // A finished slide out hides the bar, but an interrupted slide must not. When a slide in
        // is cut short, isShowing is already false here, and hiding would spoil the slide out that
        // is about to start.
        if (!wasToggleInterrupted && !isShowing)
            SetVisibility(false);
        toggleAnimation = nullptr;
        onCompletion();
    });
    TweenSettings motion{.duration = TOGGLE_ANIMATION_DURATION, .easing = TweenEasing::IOSEaseInOut};
    if (fadeInAndOut) {
        CanvasGroup& group = Object().GetOrAddComponent<CanvasGroup>();
        KESCanvasGroupAlphaTweener::GetPooledTween(group.alpha, isShowing ? 1 : 0, group, motion)->Start();
    }
    // Set after the fade has been made, so the caller hears of the end once, from the slide.
    motion.onComplete = finish;
    // Hiding takes the bar down by the full distance to its top: a height of 100 at scale 1 with
    // an offset of 20 ends at -120.
    toggleAnimation = KESAnchoredPositionTweener::GetPooledTween(
        start, {0, isShowing ? 0 : -GetTopPosition()}, bar, motion);
    toggleAnimation->Start();
}

void DOVToolbarController::CleanupRunningToggleTween()
{
    // Emptied before Remove, which runs the old callback, so that callback finds no slide left to
    // interrupt.
    if (const auto running = std::exchange(toggleAnimation, nullptr)) {
        wasToggleInterrupted = true;
        running->Remove(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
        wasToggleInterrupted = false;
    }
}

void DOVToolbarController::SetVisibility(bool isVisible)
{
    ForEachLayout([isVisible](Elements& layout) { layout.Container().Object().SetActive(isVisible); });
}

// Place and size.

float DOVToolbarController::GetWidth() const
{
    const RectTransform& container = DisplayedLayout().Container();
    return container.Size().x * container.LocalScale().x;
}

float DOVToolbarController::TopOf(const Elements& elements, KESLayout::LayoutOrientations orientation) const
{
    const RectTransform& container = elements.Container();
    // The scale counts too: a height of 150 at scale 0.8 with an offset of 20 gives 140.
    return container.Size().y * container.LocalScale().y + GetOffsetForOrientation(orientation).y;
}

float DOVToolbarController::GetTopPositionForLayout(const KESLayout& layout)
{
    return TopOf(*GetMatchingLayout(layout), layout.orientation);
}

bool DOVToolbarController::BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const
{
    return RectangleContainsScreenPoint(DisplayedLayout().Container(), screenPoint, uiCamera);
}

Vector2 DOVToolbarController::GetOffsetForOrientation(KESLayout::LayoutOrientations orientation) const
{
    const bool isLandscape = orientation == KESLayout::LayoutOrientations::Landscape;
    const float onTablet = isLandscape ? tabletLandscapeOffset : tabletPortraitOffset;
    const float onPhone = isLandscape ? landscapeOffset : portraitOffset;
    // The larger distance wins: with 30 from the designers, a safe area of 34 and a buffer of 20
    // it is 54, and without an unsafe margin it stays 30.
    return {0, std::max(KESAppScreenManager::instance->isTablet() ? onTablet : onPhone,
                        KESUIManager::safeAreaBottomOffset + androidSafeAreaBufferOffset)};
}

void DOVToolbarController::ApplyOffsetToCurrentLayout()
{
    DisplayedLayout().GetRectTransform().SetAnchoredPosition(GetOffsetForOrientation(currentOrientation));
}

void DOVToolbarController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESMultiLayoutUI::Init(currentLayout, supportedLayouts);
    HandleLayoutChanged(currentLayout);
}

void DOVToolbarController::HandleLayoutChanged(const KESLayout& layout)
{
    // The base goes first, since the offset is given to whichever layout is displayed afterwards.
    // The orientation must be stored before the offset is chosen by it.
    KESMultiLayoutUI::HandleLayoutChanged(layout);
    currentOrientation = layout.orientation;
    ApplyOffsetToCurrentLayout();
}

void DOVToolbarController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_FIELDS(fields, landscapeOffset, portraitOffset, tabletLandscapeOffset, tabletPortraitOffset,
                  androidSafeAreaBufferOffset, fadeInAndOut);
}

} // namespace vorpex

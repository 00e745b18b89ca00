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

void DOVToolbarController::SetButton(Slot argSlot, const std::shared_ptr<Sprite>& argSprite,
                                     const std::string& argText, const Listener<>& argCallback)
{
    ForEachLayout(&Elements::SetButton, argSlot, argSprite, argText, argCallback);
}

void DOVToolbarController::SetButtonCallback(Slot argSlot, const Listener<>& argCallback)
{
    ForEachLayout(&Elements::SetButtonCallback, argSlot, argCallback);
}

void DOVToolbarController::SetButtonSprite(Slot argSlot, const std::shared_ptr<Sprite>& argSprite)
{
    ForEachLayout(&Elements::SetButtonImage, argSlot, argSprite);
}

void DOVToolbarController::SetButtonInteractable(Slot argSlot, bool argIsInteractable)
{
    ForEachLayout(&Elements::SetButtonInteractable, argSlot, argIsInteractable);
}

void DOVToolbarController::SetPressReleaseToolbarButtonCallbacks(Slot argSlot, const Listener<>& argOnPress,
                                                                 const Listener<>& argOnRelease)
{
    ForEachLayout(&Elements::SetToolbarButtonPressReleaseCallback, argSlot, argOnPress, argOnRelease);
}

void DOVToolbarController::ShowToolbarButton(Slot argSlot, bool argShow)
{
    ForEachLayout(&Elements::ShowToolbarButton, argSlot, argShow);
}

void DOVToolbarController::SetButtonFlashing(Slot argSlot, bool argIsFlashing)
{
    ForEachLayout(&Elements::SetButtonFlashing, argSlot, argIsFlashing);
}

void DOVToolbarController::SetButtonFlashData(Slot argSlot, const Elements::ButtonFlashData& argData)
{
    ForEachLayout(&Elements::SetButtonFlashData, argSlot, argData);
}

void DOVToolbarController::AttachButtonBadge(Slot argSlot, const std::shared_ptr<Template>& argBadgePrefab)
{
    ForEachLayout(&Elements::AttachButtonBadge, argSlot, argBadgePrefab);
}

void DOVToolbarController::RemoveButtonBadge(Slot argSlot)
{
    ForEachLayout(&Elements::RemoveButtonBadge, argSlot);
}

void DOVToolbarController::HandleHandednessChanged(KESHandedness argHandedness)
{
    ForEachLayout(&Elements::HandleHandednessChanged, argHandedness);
}

void DOVToolbarController::SetAllButtonsInteractable(bool argIsInteractable)
{
    for (std::size_t i = 0; i < TOOLBAR_SLOT_COUNT; ++i)
        SetButtonInteractable(static_cast<Slot>(i), argIsInteractable);
}

// Sliding.

void DOVToolbarController::ToggleToolbar(Listener<> argOnCompletion)
{
    RectTransform& bar = GetRectTransform();
    const Vector2 start = bar.AnchoredPosition();
    isShowing = !isShowing;
    CleanupRunningToggleTween();
    if (isShowing)
        SetVisibility(true);

    const Listener<> finish(*this, [this, argOnCompletion] {
        if (!wasToggleInterrupted && !isShowing)
            SetVisibility(false);
        toggleAnimation = nullptr;
        argOnCompletion();
    });
    TweenSettings motion{.duration = TOGGLE_ANIMATION_DURATION, .easing = TweenEasing::IOSEaseInOut};
    if (fadeInAndOut) {
        CanvasGroup& group = Object().GetOrAddComponent<CanvasGroup>();
        KESCanvasGroupAlphaTweener::GetPooledTween(group.alpha, isShowing ? 1 : 0, group, motion)->Start();
    }
    motion.onComplete = finish;
    toggleAnimation = KESAnchoredPositionTweener::GetPooledTween(
        start, {0, isShowing ? 0 : -GetTopPosition()}, bar, motion);
    toggleAnimation->Start();
}

void DOVToolbarController::CleanupRunningToggleTween()
{
    if (const auto running = std::exchange(toggleAnimation, nullptr)) {
        wasToggleInterrupted = true;
        running->Remove(false, true);
        wasToggleInterrupted = false;
    }
}

void DOVToolbarController::SetVisibility(bool argIsVisible)
{
    ForEachLayout([argIsVisible](Elements& layout) { layout.Container().Object().SetActive(argIsVisible); });
}

// Place and size.

float DOVToolbarController::GetWidth() const
{
    const RectTransform& container = DisplayedLayout().Container();
    return container.Size().x * container.LocalScale().x;
}

float DOVToolbarController::TopOf(const Elements& argElements,
                                  KESLayout::LayoutOrientations argOrientation) const
{
    const RectTransform& container = argElements.Container();
    return container.Size().y * container.LocalScale().y + GetOffsetForOrientation(argOrientation).y;
}

float DOVToolbarController::GetTopPositionForLayout(const KESLayout& argLayout)
{
    return TopOf(*GetMatchingLayout(argLayout), argLayout.orientation);
}

bool DOVToolbarController::BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const
{
    return RectangleContainsScreenPoint(DisplayedLayout().Container(), argScreenPoint, argUICamera);
}

Vector2 DOVToolbarController::GetOffsetForOrientation(KESLayout::LayoutOrientations argOrientation) const
{
    const bool isLandscape = argOrientation == KESLayout::LayoutOrientations::Landscape;
    const float onTablet = isLandscape ? tabletLandscapeOffset : tabletPortraitOffset;
    const float onPhone = isLandscape ? landscapeOffset : portraitOffset;
    return {0, std::max(KESAppScreenManager::instance->isTablet() ? onTablet : onPhone,
                        KESUIManager::safeAreaBottomOffset + androidSafeAreaBufferOffset)};
}

void DOVToolbarController::ApplyOffsetToCurrentLayout()
{
    DisplayedLayout().GetRectTransform().SetAnchoredPosition(GetOffsetForOrientation(currentOrientation));
}

void DOVToolbarController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    KESMultiLayoutUI::Init(argCurrentLayout, argSupportedLayouts);
    HandleLayoutChanged(argCurrentLayout);
}

void DOVToolbarController::HandleLayoutChanged(const KESLayout& argLayout)
{
    KESMultiLayoutUI::HandleLayoutChanged(argLayout);
    currentOrientation = argLayout.orientation;
    ApplyOffsetToCurrentLayout();
}

void DOVToolbarController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_FIELDS(fields, landscapeOffset, portraitOffset, tabletLandscapeOffset, tabletPortraitOffset,
                  androidSafeAreaBufferOffset, fadeInAndOut);
}

} // namespace vorpex

#include "framework/progression/views/bar/DOVProgressionController.h"

#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVProgressionController);
} // namespace

void DOVProgressionController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    KESMultiLayoutUI::Init(argCurrentLayout, argSupportedLayouts);
    ForEachLayout([this](Elements& layout) {
        layout.Init(*this);
        layout.ToggleVisibility(false);
    });
}

void DOVProgressionController::HandleLayoutChanged(const KESLayout& argLayout)
{
    KESMultiLayoutUI::HandleLayoutChanged(argLayout);
    DisplayedLayout().ToggleVisibility(_visible);
}

Transform* DOVProgressionController::GetPresentationTarget()
{
    return &DisplayedLayout().GetPresentationTarget();
}

// Coming and going.

void DOVProgressionController::ShowProgressionUI(const KESLayout& argLayout, bool argIsInteractable,
                                                 Listener<> argOnShown)
{
    if (!_visible)
        SetTitlePopupVisible(false); // if it was open while the bar was leaving
    _visible = true;
    isInteractable = argIsInteractable;
    BringToFront();
    ShowLayout(argLayout);
    ReloadView();
    Slide(argOnShown);
}

void DOVProgressionController::HideProgressionUI(Listener<> argOnHidden)
{
    if (!std::exchange(_visible, false))
        return;
    const Listener<> putAway(*this, [this, argOnHidden] {
        if (!_visible) {
            DisplayedLayout().HideTitlesView(false);
            DisplayedLayout().ToggleVisibility(false);
        }
        argOnHidden();
    });
    Slide(putAway);
}

void DOVProgressionController::Slide(const Listener<>& argOnComplete)
{
    const auto oldFade = fade;
    const auto oldSlide = slide;
    Elements& layout = DisplayedLayout();
    layout.UpdateSizesForSafeArea();
    const Vector2 away{0, layout.showHideYOffset};
    fade = KESCanvasGroupAlphaTweener::Create(_visible ? 0 : 1, _visible ? 1 : 0, layout.showHideCanvasGroup,
                                              {.duration = showHideDuration, .easing = tweenAlpha});
    slide = KESAnchoredPositionTweener::Create(
        _visible ? away : Vector2(), _visible ? Vector2() : away, layout.GetPresentationTarget(),
        {.duration = showHideDuration, .easing = tweenPosition, .onComplete = argOnComplete});
    fade->Start();
    slide->Start();
    if (oldSlide) { // last, since its callback may move the bar again
        oldFade->Remove(false, false);
        oldSlide->Remove(false, true);
    }
}

void DOVProgressionController::BringToFront()
{
    Object().MoveInFrontOfSiblings();
}

// Awards.

void DOVProgressionController::StartProgressionAnimation(const Transform& argOrigin, std::uint32_t argXp,
                                                         Listener<> argOnComplete)
{
    Elements& layout = DisplayedLayout();
    if (!layout.IsActive() || layout.isAnimating())
        return;
    layout.StartProgressAnimation(argOrigin, argXp);
    animationCompleteCallback = std::move(argOnComplete);
}

void DOVProgressionController::CancelAnimation(bool argPerformCallback)
{
    ForEachLayout([](Elements& layout) {
        if (layout.isAnimating())
            layout.CancelAnimations();
    });
    const Listener<> callback = std::exchange(animationCompleteCallback, {});
    if (argPerformCallback)
        callback();
}

void DOVProgressionController::DoUpdate(const KESTimeVals& timeVals)
{
    Elements& layout = DisplayedLayout();
    layout.AnimationUpdate(timeVals);
    if (!layout.isAnimating())
        std::exchange(animationCompleteCallback, {})();
}

// Titles.

void DOVProgressionController::SetInteractable(bool argIsInteractable)
{
    isInteractable = argIsInteractable;
    ForEachLayout(&Elements::SetInteractable, argIsInteractable);
}

void DOVProgressionController::SetGenderSelectionAvailable(bool argIsAvailable)
{
    ForEachLayout(&Elements::SetGenderSelectionAvailable, argIsAvailable);
}

void DOVProgressionController::SetTitlePopupVisible(bool argIsVisible)
{
    if (std::exchange(titlePopupVisible, argIsVisible) == argIsVisible)
        return;
    if (argIsVisible)
        titlePopupOpened();
    else
        titlePopupScroll = -1;
}

void DOVProgressionController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_FIELDS(fields, showHideDuration, tweenAlpha, tweenPosition);
}

} // namespace vorpex

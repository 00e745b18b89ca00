/*
 * Slides the experience bar in and out, passes awards to the displayed layout, and keeps the state
 * that has to survive a change of layout: whether the bar is visible, whether titles can be
 * changed, and whether the title list is open and how far it is scrolled. Layouts read that state
 * back through the data source interface when they reload. DoUpdate drives a running award and
 * notices its end. Init comes before the rest, as it gives the layouts their data source.
 */
#include "framework/progression/views/bar/DOVProgressionController.h"

#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVProgressionController);

void DOVProgressionController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESMultiLayoutUI::Init(currentLayout, supportedLayouts);
    ForEachLayout([this](Elements& layout) {
        // Init first: it records the designed sizes that ToggleVisibility needs for fitting the
        // bar to the safe area.
        layout.Init(*this);
        layout.ToggleVisibility(false);
    });
}

void DOVProgressionController::HandleLayoutChanged(const KESLayout& layout)
{
    KESMultiLayoutUI::HandleLayoutChanged(layout);
    // The new layout may have been hidden until now, so it takes over the current visibility,
    // without a slide.
    DisplayedLayout().ToggleVisibility(_visible);
}

Transform* DOVProgressionController::GetPresentationTarget()
{
    return &DisplayedLayout().GetPresentationTarget();
}

// Coming and going.

void DOVProgressionController::ShowProgressionUI(const KESLayout& layout, bool argIsInteractable,
                                                 Listener<> onShown)
{
    // ReloadView below would unfold the list again if the flag were still set. A bar that is
    // already visible keeps its open list.
    if (!_visible)
        SetTitlePopupVisible(false); // if it was open while the bar was leaving
    // Both flags are set before the calls that read them: ReloadView asks CanTitleBeChanged, and
    // Slide takes its direction from _visible.
    _visible = true;
    isInteractable = argIsInteractable;
    BringToFront();
    ShowLayout(layout);
    ReloadView();
    Slide(onShown);
}

void DOVProgressionController::HideProgressionUI(Listener<> onHidden)
{
    if (!std::exchange(_visible, false))
        return;
    // If the bar is shown again during this slide, Slide calls this listener early, with _visible
    // already true. The check then keeps the returning bar from being switched off, while onHidden
    // is still called.
    const Listener<> putAway(*this, [this, onHidden] {
        if (!_visible) {
            DisplayedLayout().HideTitlesView(false);
            DisplayedLayout().ToggleVisibility(false);
        }
        onHidden();
    });
    Slide(putAway);
}

void DOVProgressionController::Slide(const Listener<>& onComplete)
{
    const auto oldFade = fade;
    const auto oldSlide = slide;
    Elements& layout = DisplayedLayout();
    layout.UpdateSizesForSafeArea();
    const Vector2 away{0, layout.showHideYOffset};
    fade = KESCanvasGroupAlphaTweener::Create(_visible ? 0 : 1, _visible ? 1 : 0, layout.showHideCanvasGroup,
                                              {.duration = showHideDuration, .easing = tweenAlpha});
    // Showing moves from {0, showHideYOffset} to {0, 0}, hiding the other way. Of the two tweens
    // this one alone carries the listener, so a slide reports its end once.
    slide = KESAnchoredPositionTweener::Create(
        _visible ? away : Vector2(), _visible ? Vector2() : away, layout.GetPresentationTarget(),
        {.duration = showHideDuration, .easing = tweenPosition, .onComplete = onComplete});
    fade->Start();
    slide->Start();
    if (oldSlide) { // last, since its callback may move the bar again
        oldFade->Remove();
        oldSlide->Remove(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
    }
}

void DOVProgressionController::BringToFront()
{
    Object().MoveInFrontOfSiblings();
}

// Awards.

void DOVProgressionController::StartProgressionAnimation(const Transform& origin, std::uint32_t xp,
                                                         Listener<> onComplete)
{
    Elements& layout = DisplayedLayout();
    // Returns before the callback is stored, so a refused award leaves the callback of the running
    // one in place.
    if (!layout.IsActive() || layout.isAnimating())
        return;
    layout.StartProgressAnimation(origin, xp);
    animationCompleteCallback = std::move(onComplete);
}

void DOVProgressionController::CancelAnimation(bool performCallback)
{
    ForEachLayout([](Elements& layout) {
        if (layout.isAnimating())
            layout.CancelAnimations();
    });
    // Emptied even when it isn't to be called, or DoUpdate would call it on the next frame. Taking
    // it out before the call also lets the callback store a new one.
    const Listener<> callback = std::exchange(animationCompleteCallback, {});
    if (performCallback)
        callback();
}

void DOVProgressionController::DoUpdate(const KESTimeVals& timeVals)
{
    Elements& layout = DisplayedLayout();
    layout.AnimationUpdate(timeVals);
    // Asks for the end instead of being told, which also covers an award cancelled by OnDisabled
    // and a change to a layout that isn't animating. On idle frames the listener is empty.
    if (!layout.isAnimating())
        std::exchange(animationCompleteCallback, {})();
}

// Titles.

void DOVProgressionController::SetInteractable(bool argIsInteractable)
{
    isInteractable = argIsInteractable;
    ForEachLayout(&Elements::SetInteractable, argIsInteractable);
}

void DOVProgressionController::SetGenderSelectionAvailable(bool isAvailable)
{
    ForEachLayout(&Elements::SetGenderSelectionAvailable, isAvailable);
}

void DOVProgressionController::SetTitlePopupVisible(bool isVisible)
{
    // Layouts repeat the current value whenever they reload; without this check the opened
    // callback would come again each time. A real closing forgets the scroll place.
    if (std::exchange(titlePopupVisible, isVisible) == isVisible)
        return;
    if (isVisible)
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

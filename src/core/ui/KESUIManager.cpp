/*
 * Runs the stack of displayed views. ShowView pushes a view and reports it as shown when its
 * animation ends; DismissView keeps a view on the stack until its exit has ended. Both leave the
 * rest of the work to a completion listener, which is called directly when there is no tweener. A
 * leaving view is therefore in displayedViews and dismissingViews at once, and IsDismissing tells
 * it from a standing one. Callbacks may change the stack in mid-operation, so the code holds Refs,
 * loops over copies and looks again after calling out.
 */
#include "core/ui/KESUIManager.h"

#include "core/device/KESAppScreenManager.h"
#include "core/tween/MotionTweeners.h"
#include "core/ui/KESBackgroundDimmer.h"
#include "platform/ui/Canvas.h"

#include <algorithm>

namespace vorpex
{

template <class Views, class View> static auto Find(Views& views, const View& view)
{
    return std::find_if(views.begin(), views.end(), [&](const auto& other) { return other == &view; });
}

SceneObject* KESUIManager::ObjectOf(const KESIUIView& view)
{
    const auto* component = dynamic_cast<const Component*>(&view);
    return component ? &component->Object() : nullptr;
}

void KESUIManager::ShowView(KESIPresentableUIView& view, const ViewTransition& transition)
{
    // Destroyed views would still count in the size check at the end, and onViewBlocked would not
    // fire for the first real view.
    SweepDestroyedViews();
    if (GetDisplayedViewIndex(view) >= 0)
        return;
    const bool wasMoving = RemoveAnimationOf(view, TweenedValue::JumpsToItsEnd);
    FinishAnimations(viewTweenersIn); // the view below must be shown completely first
    const View shown(view);
    if (!shown || GetDisplayedViewIndex(view) >= 0)
        return; // a callback of the view below has just shown or destroyed this one

    // The view is not on the stack yet while ViewWillBeShown runs, so DismissView on it answers
    // false there, and a view shown from that callback ends up below this one.
    HandlePushedView(view, transition.answersTaps);
    displayedViews.push_back(shown);

    // The animation leaves the list before ViewWasShown runs, so a DismissView from that callback
    // doesn't find and end the same tweener again. The caller's listener runs even if the view has
    // been destroyed.
    const Listener<> complete(*this, [this, shown, onComplete = transition.onViewTweenComplete] {
        std::erase_if(viewTweenersIn, [&](const ViewAnimation& coming) { return coming.view == shown; });
        if (shown)
            HandleShownView(*shown);
        onComplete();
    });
    auto tweener = transition.tweener;
    if (!tweener && transition.addTweenIfMissing)
        if (const auto params = view.GetPresentationParams())
            tweener = CreateTweener(view, params->presentParameters, wasMoving);
    if (tweener) {
        HandleViewPushAnimationStarted(transition.playDefaultSound);
        tweener->SetOnTweenCompleted(complete);
        // Recorded before Start, so that a tweener which completes within Start finds its entry to
        // erase.
        viewTweenersIn.push_back({shown, tweener});
        tweener->Start();
    } else {
        complete();
    }
    // Leaving views count too: showing B while A is on its way out gives a size of 2 and no event.
    // A's removal then reports no unblocking either, since B stands.
    if (displayedViews.size() == 1)
        onViewBlocked.Trigger();
}

void KESUIManager::HandlePushedView(KESIPresentableUIView& view, AnswersTaps)
{
    // An earlier dismissal has left the object inactive and its group without interaction, so both
    // are switched on again. Moving it to the front keeps the drawing order in step with the
    // stack.
    if (SceneObject* object = ObjectOf(view)) {
        object->SetActive(true);
        object->MoveInFrontOfSiblings();
        if (auto* group = object->GetComponent<CanvasGroup>())
            group->SetInteractable(true);
    }
    DimBackgroundForView(view);
    view.ViewWillBeShown();
}

void KESUIManager::HandleShownView(KESIPresentableUIView& view)
{
    // Checked only now, not when the view is pushed, so that the views beneath a full-screen cover
    // stay visible while it moves in.
    CheckForUIVisibility();
    view.ViewWasShown();
}

bool KESUIManager::DismissView(KESIPresentableUIView& view, const ViewTransition& transition)
{
    SweepDestroyedViews();
    const int index = GetDisplayedViewIndex(view);
    if (index < 0 || IsDismissing(view))
        return false;
    // With three views on the stack only index 2 passes. A leaving view on top still counts, so
    // the one below it is refused until that has gone.
    if (!transition.ignoreViewState && index != static_cast<int>(displayedViews.size()) - 1)
        return false;

    const View gone(view);
    // A view that is still coming in stops where it is, and wasMoving asks CreateTweener to start
    // the exit from the current values.
    const bool wasMoving = RemoveAnimationOf(view, TweenedValue::StaysAsItIs);
    if (!gone || !IsViewDisplayed(view) || IsViewAnimating(view))
        return true; // the ended animation called ViewWasShown, which dismissed it or showed it again
    // Marked before the hooks run, so that a second DismissView from ViewWillBeDismissed answers
    // false.
    dismissingViews.push_back(gone);
    HandleViewThatWillBeDismissed(view);

    const Listener<> complete(*this, [this, gone, onComplete = transition.onViewTweenComplete] {
        std::erase_if(currentViewOutTweeners,
                      [&](const ViewAnimation& leaving) { return leaving.view == gone; });
        if (gone) {
            std::erase(displayedViews, gone);
            HandlePoppedView(*gone);
        } else {
            SweepDestroyedViews();
        }
        // If the view was destroyed, gone is null here and matches the null entries, so nothing of
        // it stays behind.
        std::erase(dismissingViews, gone);
        onComplete();
        OnViewDismissed.Trigger();
    });
    auto tweener = transition.tweener;
    if (!tweener && transition.addTweenIfMissing)
        if (const auto params = view.GetPresentationParams())
            tweener = CreateTweener(view, params->dismissParameters, wasMoving);
    if (!tweener) {
        complete();
        return true;
    }
    HandleViewPopAnimationStarted(transition.playDefaultSound);
    tweener->SetOnTweenCompleted(complete);
    currentViewOutTweeners.push_back({gone, tweener});
    tweener->Start();
    return true;
}

void KESUIManager::HandleViewThatWillBeDismissed(KESIPresentableUIView& view)
{
    ClearDimmerForView(view);
    view.ViewWillBeDismissed();
    // Switched off after the hook, so the group ends up off for the exit whatever the hook did to
    // it.
    if (SceneObject* object = ObjectOf(view))
        if (auto* group = object->GetComponent<CanvasGroup>())
            group->SetInteractable(false);
    // Looked up after the hook, which may have changed the stack. A view at index 2 starts the
    // check at 1, so that what it covered shows during its exit; one no longer there starts it at
    // the top.
    const int index = GetDisplayedViewIndex(view);
    CheckForUIVisibility(index >= 0 ? index - 1 : static_cast<int>(displayedViews.size()) - 1);
}

void KESUIManager::HandlePoppedView(KESIPresentableUIView& view)
{
    if (SceneObject* object = ObjectOf(view))
        object->SetActive(false);
    view.ViewWasDismissed();
    ReportUnblocked();
}

void KESUIManager::ReportUnblocked()
{
    // Leaving views don't count, so this can fire repeatedly: with A and B both leaving, once when
    // A is popped and again when B is.
    if (!WillAnyViewBeShowing())
        onViewUnblocked.Trigger();
}

void KESUIManager::DismissViewImmediately(KESIPresentableUIView& view, bool playDefaultSound)
{
    // A view that is already leaving can't be dismissed again; its running exit is jumped to the
    // end below, which completes the dismissal.
    if (!IsDismissing(view))
        DismissView(view, {.addTweenIfMissing = false, .playDefaultSound = playDefaultSound});
    RemoveAnimationOf(view, TweenedValue::JumpsToItsEnd);
}

void KESUIManager::DismissStandingViews()
{
    // The copy goes from the bottom up. Views that a callback pushes meanwhile are not in it and
    // stay.
    for (const View& view : std::vector(displayedViews))
        if (view)
            DismissView(*view, {.addTweenIfMissing = false});
}

void KESUIManager::DismissAllViewsImmediately()
{
    DismissStandingViews();
    FinishCurrOutTweener();
}

void KESUIManager::FinishAnimations(std::vector<ViewAnimation>& animations)
{
    // Works on a copy, since completion callbacks may start further animations. Those go on.
    for (const ViewAnimation& ended : std::vector(animations)) {
        ended.tweener->Remove(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
        // The completion usually erases the entry itself. Matching by tweener spares a new
        // animation that the callback has started for the same view.
        std::erase_if(animations, [&](const ViewAnimation& other) { return other.tweener == ended.tweener; });
    }
}

void KESUIManager::FinishCurrOutTweener()
{
    FinishAnimations(currentViewOutTweeners);
}

void KESUIManager::HandleUIChange()
{
    // Incoming ones go first, because a ViewWasShown may dismiss views, and the exits started that
    // way are then ended too.
    FinishAnimations(viewTweenersIn);
    FinishAnimations(currentViewOutTweeners);
}

bool KESUIManager::RemoveAnimationOf(KESIPresentableUIView& view, TweenedValue value)
{
    for (const auto* animations : {&currentViewOutTweeners, &viewTweenersIn}) {
        for (const ViewAnimation& animation : *animations) {
            if (animation.view == &view) {
                const auto tweener = animation.tweener; // its completion changes the list
                tweener->Remove(value, OnComplete::IsCalled);
                // Has to return at once, since the callback may have changed the list and
                // invalidated the iterators of both loops.
                return true;
            }
        }
    }
    return false;
}

void KESUIManager::SweepDestroyedViews()
{
    if (std::erase(displayedViews, nullptr) == 0)
        return;
    // Views destroyed without a dismissal never went through ClearDimmerForView, so the dimmers
    // still have them as users.
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer)
            dimmer->RemoveMissingUsers();
    CheckForUIVisibility();
    ReportUnblocked();
}

void KESUIManager::DoUpdate(const KESTimeVals& timeVals)
{
    SweepDestroyedViews();
    if (needsToTriggerSizeChange) {
        onLayoutChanged.Trigger(currentLayout);
        UpdateDisplayedUILayout(currentLayout);
        needsToTriggerSizeChange = false;
    }
    // A view dismissed by an earlier one's DoUpdate is still updated this time, unless it was
    // destroyed.
    for (const View& view : std::vector(displayedViews))
        if (view)
            view->DoUpdate(timeVals);
}

// Walks down from startIndex. With A at the bottom, B a covering view and C on top, C and B are
// switched on, A and the persistent views off, and the answer is false. A cover that is leaving
// hides nothing. A startIndex of -1 skips the stack and shows the persistent views.
bool KESUIManager::CheckForUIVisibility(int startIndex)
{
    bool isVisible = true;
    const std::vector<View> views = displayedViews; // switching objects on and off may change the stack
    for (int i = startIndex; i >= 0; --i) {
        if (!views[i])
            continue;
        if (SceneObject* object = ObjectOf(*views[i]))
            object->SetActive(isVisible);
        auto* cover = dynamic_cast<KESIFullScreenCover*>(views[i].Get());
        if (cover && cover->IsCovering() && !IsDismissing(*views[i]))
            isVisible = false;
    }
    for (const auto& view : std::vector(persistentViews))
        if (SceneObject* object = view ? ObjectOf(*view) : nullptr)
            object->SetActive(isVisible);
    return isVisible;
}

void KESUIManager::UpdateDisplayedUILayout(const KESLayout& /*layout*/)
{
    CheckForUIVisibility();
}

void KESUIManager::AddPersistentView(KESIPersistentUI& view)
{
    if (Find(persistentViews, view) == persistentViews.end())
        persistentViews.emplace_back(view);
}

void KESUIManager::RemovePersistentView(KESIPersistentUI& view)
{
    std::erase(persistentViews, Ref<KESIPersistentUI>(view));
}

KESIPresentableUIView* KESUIManager::GetTopDisplayedView() const
{
    for (auto view = displayedViews.rbegin(); view != displayedViews.rend(); ++view)
        if (*view && !IsDismissing(**view))
            return view->Get();
    return nullptr;
}

KESIPresentableUIView* KESUIManager::GetTopmostUI() const
{
    return displayedViews.empty() ? nullptr : displayedViews.back().Get();
}

bool KESUIManager::IsViewDisplayed(const KESIPresentableUIView& view) const
{
    return GetDisplayedViewIndex(view) >= 0 && !IsDismissing(view);
}

bool KESUIManager::IsViewTypeDisplayed(std::type_index exactType) const
{
    // Compares the exact dynamic type, so a subclass doesn't match, unlike in GetShowingUI.
    return std::any_of(displayedViews.begin(), displayedViews.end(),
                       [&](const View& view) { return view && std::type_index(typeid(*view)) == exactType; });
}

bool KESUIManager::WillAnyViewBeShowing() const
{
    return GetTopDisplayedView() != nullptr;
}

bool KESUIManager::IsViewAnimating() const
{
    return !viewTweenersIn.empty() || !currentViewOutTweeners.empty();
}

bool KESUIManager::IsViewAnimating(const KESIPresentableUIView& view) const
{
    const auto isMoving = [&](const std::vector<ViewAnimation>& animations) {
        return std::any_of(animations.begin(), animations.end(),
                           [&](const ViewAnimation& animation) { return animation.view == &view; });
    };
    return isMoving(viewTweenersIn) || isMoving(currentViewOutTweeners);
}

int KESUIManager::GetDisplayedViewIndex(const KESIPresentableUIView& view) const
{
    const auto found = Find(displayedViews, view);
    return found == displayedViews.end() ? -1 : static_cast<int>(found - displayedViews.begin());
}

bool KESUIManager::IsDismissing(const KESIPresentableUIView& view) const
{
    return Find(dismissingViews, view) != dismissingViews.end();
}

bool KESUIManager::OnAndroidBackButtonPressed()
{
    KESIPresentableUIView* top = GetTopmostUI();
    return top && !IsViewAnimating() && top->HandleBackButtonPressed();
}

void KESUIManager::HandleHandednessChanged(KESHandedness handedness)
{
    // Resizes first, so that the views are told only after the screen has been handled. Null
    // entries fail the cast below and are passed over.
    HandleScreenResize(KESScreen::width(), KESScreen::height());
    const auto tell = [handedness](const auto& views) {
        for (const auto& view : std::vector(views))
            if (auto* handler = dynamic_cast<KESIHandednessChangedHandler*>(view.Get()))
                handler->HandleHandednessChanged(handedness);
    };
    tell(displayedViews);
    tell(persistentViews);
}

void KESUIManager::DimBackgroundForView(KESIPresentableUIView& view)
{
    auto* dimmable = dynamic_cast<KESIDimmableView*>(&view);
    if (!dimmable)
        return;
    // This choice comes first: when the safe-area dimmer can't be made, the view gets no dimmer at
    // all, not the shared background one.
    if (dimmable->ShouldDoSafeAreaDim()) {
        if (CreateSharedSafeAreaDimmerIfNeeded())
            sharedSafeAreaDimmer->AddUser(*dimmable);
        return;
    }
    if (!sharedBackgroundDimmer || (dimmable->onlyDimTablet() && !KESAppScreenManager::instance->isTablet()))
        return;
    // Stays empty for views that a tap on the dimmer must not dismiss.
    Listener<KESBackgroundDimmer&> onTouch;
    if (dimmable->clickingDimmerDismissesView())
        onTouch = {*dimmable,
                   [dimmable](KESBackgroundDimmer&) { dimmable->ViewDismissedByClickingDimmer(); }};
    sharedBackgroundDimmer->AddUser(*dimmable, onTouch);
}

void KESUIManager::ClearDimmerForView(KESIPresentableUIView& view)
{
    auto* dimmable = dynamic_cast<KESIDimmableView*>(&view);
    if (!dimmable)
        return;
    // The screen decides which dimmer a view gets, and may have been resized since.
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer && dimmer->HasUser(*dimmable))
            dimmer->RemoveUser(*dimmable);
}

// Makes the second dimmer on first need by cloning the shared one, and reuses it afterwards.
// Answers false without a dimmer to clone or on a device without a safe area.
bool KESUIManager::CreateSharedSafeAreaDimmerIfNeeded()
{
    if (sharedSafeAreaDimmer)
        return true;
    if (!sharedBackgroundDimmer || !KESAppScreenManager::instance->DeviceHasSafeArea())
        return false;
    SceneObject& original = sharedBackgroundDimmer->Object();
    SceneObject& copy = original.Clone(original.Parent());
    copy.SetName("DimmerSafeArea");
    sharedSafeAreaDimmer = copy.GetComponent<KESBackgroundDimmerShared>();
    sharedSafeAreaDimmer->SetupSafeAreaDim();
    // The original may be visible when it is cloned, so the copy is switched off explicitly.
    copy.SetActive(false);
    return true;
}

void KESUIManager::SetBackgroundDimmerColor(Color color)
{
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer)
            dimmer->SetCustomEndColor(color);
}

void KESUIManager::ResetBackgroundDimmerColor()
{
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer)
            dimmer->ResetCustomEndColor();
}

} // namespace vorpex

#include "core/ui/KESUIManager.h"

#include "core/device/KESAppScreenManager.h"
#include "core/tween/MotionTweeners.h"
#include "core/ui/KESBackgroundDimmer.h"
#include "platform/ui/Canvas.h"

#include <algorithm>

namespace vorpex
{
namespace
{
template <class Views, class View> auto Find(Views& views, const View& view)
{
    return std::find_if(views.begin(), views.end(), [&](const auto& other) { return other == &view; });
}
} // namespace

SceneObject* KESUIManager::ObjectOf(const KESIUIView& argView)
{
    const auto* component = dynamic_cast<const Component*>(&argView);
    return component ? &component->Object() : nullptr;
}

void KESUIManager::ShowView(KESIPresentableUIView& argView, const ViewTransition& argTransition)
{
    SweepDestroyedViews();
    if (GetDisplayedViewIndex(argView) >= 0)
        return;
    const bool wasMoving = RemoveAnimationOf(argView, StopAt::End);
    FinishAnimations(viewTweenersIn); // the one before counts as shown from now on
    const View view(argView);
    if (!view || GetDisplayedViewIndex(argView) >= 0)
        return; // the one before has just shown or destroyed it

    HandlePushedView(argView, argTransition.openedBy);
    displayedViews.push_back(view);

    const Listener<> complete(*this, [this, view, onComplete = argTransition.onViewTweenComplete] {
        std::erase_if(viewTweenersIn, [&](const ViewAnimation& coming) { return coming.view == view; });
        if (view)
            HandleShownView(*view);
        onComplete();
    });
    auto tweener = argTransition.tweener;
    if (!tweener && argTransition.addTweenIfMissing)
        if (const auto params = argView.GetPresentationParams())
            tweener = CreateTweener(argView, params->presentParameters, wasMoving);
    if (tweener) {
        HandleViewPushAnimationStarted(argTransition.playDefaultSound);
        tweener->SetOnTweenCompleted(complete);
        viewTweenersIn.push_back({view, tweener});
        tweener->Start();
    } else {
        complete();
    }
    if (displayedViews.size() == 1)
        onViewBlocked.Trigger();
}

void KESUIManager::HandlePushedView(KESIPresentableUIView& argView, OpenedBy)
{
    if (SceneObject* object = ObjectOf(argView)) {
        object->SetActive(true);
        object->MoveInFrontOfSiblings();
        if (auto* group = object->GetComponent<CanvasGroup>())
            group->SetInteractable(true);
    }
    DimBackgroundForView(argView);
    argView.ViewWillBeShown();
}

void KESUIManager::HandleShownView(KESIPresentableUIView& argView)
{
    CheckForUIVisibility();
    argView.ViewWasShown();
}

bool KESUIManager::DismissView(KESIPresentableUIView& argView, const ViewTransition& argTransition)
{
    SweepDestroyedViews();
    const int place = GetDisplayedViewIndex(argView);
    if (place < 0 || IsDismissing(argView))
        return false;
    if (!argTransition.ignoreViewState && place != static_cast<int>(displayedViews.size()) - 1)
        return false;

    const View view(argView);
    const bool wasMoving = RemoveAnimationOf(argView, StopAt::Now);
    if (!view || !IsViewDisplayed(argView) || IsViewAnimating(argView))
        return true; // its ViewWasShown has just run, and has dismissed it or even shown it again
    dismissingViews.push_back(view);
    HandleViewThatWillBeDismissed(argView);

    const Listener<> complete(*this, [this, view, onComplete = argTransition.onViewTweenComplete] {
        std::erase_if(currentViewOutTweeners,
                      [&](const ViewAnimation& leaving) { return leaving.view == view; });
        if (view) {
            std::erase(displayedViews, view);
            HandlePoppedView(*view);
        } else {
            SweepDestroyedViews();
        }
        std::erase(dismissingViews, view);
        onComplete();
        OnViewDismissed.Trigger();
    });
    auto tweener = argTransition.tweener;
    if (!tweener && argTransition.addTweenIfMissing)
        if (const auto params = argView.GetPresentationParams())
            tweener = CreateTweener(argView, params->dismissParameters, wasMoving);
    if (!tweener) {
        complete();
        return true;
    }
    HandleViewPopAnimationStarted(argTransition.playDefaultSound);
    tweener->SetOnTweenCompleted(complete);
    currentViewOutTweeners.push_back({view, tweener});
    tweener->Start();
    return true;
}

void KESUIManager::HandleViewThatWillBeDismissed(KESIPresentableUIView& argView)
{
    ClearDimmerForView(argView);
    argView.ViewWillBeDismissed();
    if (SceneObject* object = ObjectOf(argView))
        if (auto* group = object->GetComponent<CanvasGroup>())
            group->SetInteractable(false);
    const int place = GetDisplayedViewIndex(argView);
    CheckForUIVisibility(place >= 0 ? place - 1 : static_cast<int>(displayedViews.size()) - 1);
}

void KESUIManager::HandlePoppedView(KESIPresentableUIView& argView)
{
    if (SceneObject* object = ObjectOf(argView))
        object->SetActive(false);
    argView.ViewWasDismissed();
    ReportUnblocked();
}

void KESUIManager::ReportUnblocked()
{
    if (!WillAnyViewBeShowing())
        onViewUnblocked.Trigger();
}

void KESUIManager::DismissViewImmediately(KESIPresentableUIView& argView, bool argPlayDefaultSound)
{
    if (!IsDismissing(argView))
        DismissView(argView, {.addTweenIfMissing = false, .playDefaultSound = argPlayDefaultSound});
    RemoveAnimationOf(argView, StopAt::End);
}

void KESUIManager::DismissStandingViews()
{
    for (const View& view : std::vector(displayedViews))
        if (view)
            DismissView(*view, {.addTweenIfMissing = false});
}

void KESUIManager::DismissAllViewsImmediately()
{
    DismissStandingViews();
    FinishCurrOutTweener();
}

void KESUIManager::FinishAnimations(std::vector<ViewAnimation>& argAnimations)
{
    // Views that begin to move when they hear of it keep their animation.
    for (const ViewAnimation& ended : std::vector(argAnimations)) {
        ended.tweener->Remove(true, true);
        std::erase_if(argAnimations,
                      [&](const ViewAnimation& other) { return other.tweener == ended.tweener; });
    }
}

void KESUIManager::FinishCurrOutTweener()
{
    FinishAnimations(currentViewOutTweeners);
}

void KESUIManager::HandleUIChange()
{
    FinishAnimations(viewTweenersIn);
    FinishAnimations(currentViewOutTweeners);
}

bool KESUIManager::RemoveAnimationOf(KESIPresentableUIView& argView, StopAt argStopAt)
{
    for (const auto* animations : {&currentViewOutTweeners, &viewTweenersIn})
        for (const ViewAnimation& animation : *animations)
            if (animation.view == &argView) {
                const auto tweener = animation.tweener; // its completion changes the list
                tweener->Remove(argStopAt == StopAt::End, true);
                return true;
            }
    return false;
}

void KESUIManager::SweepDestroyedViews()
{
    if (std::erase(displayedViews, nullptr) == 0)
        return;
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
    for (const View& view : std::vector(displayedViews))
        if (view)
            view->DoUpdate(timeVals);
}

bool KESUIManager::CheckForUIVisibility(int argStartIndex)
{
    bool isVisible = true;
    const std::vector<View> views = displayedViews; // switching objects on and off may change the stack
    for (int i = argStartIndex; i >= 0; --i) {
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

void KESUIManager::UpdateDisplayedUILayout(const KESLayout& /*argLayout*/)
{
    CheckForUIVisibility();
}

void KESUIManager::AddPersistentView(KESIPersistentUI& argView)
{
    if (Find(persistentViews, argView) == persistentViews.end())
        persistentViews.emplace_back(argView);
}

void KESUIManager::RemovePersistentView(KESIPersistentUI& argView)
{
    std::erase(persistentViews, Ref<KESIPersistentUI>(argView));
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

bool KESUIManager::IsViewDisplayed(const KESIPresentableUIView& argView) const
{
    return GetDisplayedViewIndex(argView) >= 0 && !IsDismissing(argView);
}

bool KESUIManager::IsViewTypeDisplayed(std::type_index argExactType) const
{
    return std::any_of(displayedViews.begin(), displayedViews.end(), [&](const View& view) {
        return view && std::type_index(typeid(*view)) == argExactType;
    });
}

bool KESUIManager::WillAnyViewBeShowing() const
{
    return GetTopDisplayedView() != nullptr;
}

bool KESUIManager::IsViewAnimating() const
{
    return !viewTweenersIn.empty() || !currentViewOutTweeners.empty();
}

bool KESUIManager::IsViewAnimating(const KESIPresentableUIView& argView) const
{
    const auto isMoving = [&](const std::vector<ViewAnimation>& animations) {
        return std::any_of(animations.begin(), animations.end(),
                           [&](const ViewAnimation& animation) { return animation.view == &argView; });
    };
    return isMoving(viewTweenersIn) || isMoving(currentViewOutTweeners);
}

int KESUIManager::GetDisplayedViewIndex(const KESIPresentableUIView& argView) const
{
    const auto found = Find(displayedViews, argView);
    return found == displayedViews.end() ? -1 : static_cast<int>(found - displayedViews.begin());
}

bool KESUIManager::IsDismissing(const KESIPresentableUIView& argView) const
{
    return Find(dismissingViews, argView) != dismissingViews.end();
}

bool KESUIManager::OnAndroidBackButtonPressed()
{
    KESIPresentableUIView* top = GetTopmostUI();
    return top && !IsViewAnimating() && top->HandleBackButtonPressed();
}

void KESUIManager::HandleHandednessChanged(KESHandedness argHandedness)
{
    HandleScreenResize(KESScreen::width(), KESScreen::height());
    const auto tell = [argHandedness](const auto& views) {
        for (const auto& view : std::vector(views))
            if (auto* handler = dynamic_cast<KESIHandednessChangedHandler*>(view.Get()))
                handler->HandleHandednessChanged(argHandedness);
    };
    tell(displayedViews);
    tell(persistentViews);
}

void KESUIManager::DimBackgroundForView(KESIPresentableUIView& argView)
{
    auto* view = dynamic_cast<KESIDimmableView*>(&argView);
    if (!view)
        return;
    if (view->ShouldDoSafeAreaDim()) {
        if (CreateSharedSafeAreaDimmerIfNeeded())
            sharedSafeAreaDimmer->AddUser(*view);
        return;
    }
    if (!sharedBackgroundDimmer || (view->onlyDimTablet() && !KESAppScreenManager::instance->isTablet()))
        return;
    Listener<KESBackgroundDimmer&> onTouch;
    if (view->clickingDimmerDismissesView())
        onTouch = {*view, [view](KESBackgroundDimmer&) { view->ViewDismissedByClickingDimmer(); }};
    sharedBackgroundDimmer->AddUser(*view, onTouch);
}

void KESUIManager::ClearDimmerForView(KESIPresentableUIView& argView)
{
    auto* view = dynamic_cast<KESIDimmableView*>(&argView);
    if (!view)
        return;
    // Which of them a view uses depends on the screen, and that may have changed since.
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer && dimmer->HasUser(*view))
            dimmer->RemoveUser(*view);
}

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
    copy.SetActive(false);
    return true;
}

void KESUIManager::SetBackgroundDimmerColor(Color argColor)
{
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer)
            dimmer->SetCustomEndColor(argColor);
}

void KESUIManager::ResetBackgroundDimmerColor()
{
    for (const auto& dimmer : {sharedBackgroundDimmer, sharedSafeAreaDimmer})
        if (dimmer)
            dimmer->ResetCustomEndColor();
}

} // namespace vorpex

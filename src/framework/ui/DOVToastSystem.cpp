/*
 * Shows queued toasts one at a time, each in the view registered for its exact class. Init must
 * come first, and a class needs its view before its toasts can be queued. DoUpdate starts the next
 * toast when no view is in use and counts its time while it is fully shown; a timer ends the
 * slides before and after. An accepted toast ends in Drop, whether it was shown or not, so its
 * owner hears that it is gone.
 */
#include "framework/ui/DOVToastSystem.h"

#include "core/containers/KESLogger.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/TypeName.h"
#include "platform/scene/World.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(DOVToastSystem);

void DOVToastSystem::AddToastSupport(std::type_index configClass,
                                     const std::shared_ptr<Template>& argTemplate)
{
    if (!argTemplate)
        return KESLogger::LogError("No template shows a " + TypeName(configClass) + ". Is its path set?");
    // The first registration of a class stands; a later one with another template is ignored.
    if (instanceLookup.contains(configClass))
        return;
    // The lookup adds an empty entry for a new template. If instantiation fails the entry stays
    // empty, and a later call for that template tries again.
    Ref<DOVToastController>& view = toastInstanceLibrary[argTemplate];
    if (!view) {
        view = argTemplate->Instantiate<DOVToastController>(&Object());
        if (!view)
            return;
        view->Init(KESUIManager::currentLayout, KESUIManager::instance->supportedLayouts);
        view->Object().SetActive(false);
    }
    view->DoFirstUpdate();
    instanceLookup.emplace(configClass, view);
}

bool DOVToastSystem::EnqueueToast(Config config)
{
    // The lookup uses the object's actual class, so a subclass of a registered config is refused
    // unless it is registered too. A refused toast doesn't pass through Drop, and its dismissedCB
    // stays silent.
    if (!config || toastGameProvider->CanEnqueueToast(*config) || !instanceLookup.contains(typeid(*config)))
        return false;
    toastQueue.push_back(std::move(config));
    return true;
}

void DOVToastSystem::Drop(const Config& config)
{
    // The callback comes first, while the config still has its icon.
    config->dismissedCB();
    config->UnloadResources();
}

void DOVToastSystem::DequeueNextToast()
{
    if (toastQueue.empty())
        return;
    // Out of the queue before its callback runs, so a callback that adds or removes toasts finds
    // the queue in order.
    const Config dropped = std::move(toastQueue.front());
    toastQueue.pop_front();
    Drop(dropped);
}

void DOVToastSystem::DismissToastsOfType(std::type_index configClass)
{
    // Collected here and dropped after the erasing is done, because a callback that changed the
    // queue during erase_if would break it.
    std::vector<Config> dropped;
    std::erase_if(toastQueue, [&](const Config& config) {
        const bool isOfType = std::type_index(typeid(*config)) == configClass;
        if (isOfType)
            dropped.push_back(config);
        return isOfType;
    });
    for (const Config& config : dropped)
        if (config != currentToastConfig) // that one, queued once more, is dropped when it has left
            Drop(config);

    if (!currentToastConfig || std::type_index(typeid(*currentToastConfig)) != configClass ||
        !currentToastConfig->canBeDismissedEarly)
        return;
    // With a duration of 3 the count now stands at 3, so the first counted update after the slide
    // in dismisses the toast.
    currentToastShowDuration = currentToastConfig->showDuration; // one that still slides in turns round
    DismissCurrentToast(false);
}

bool DOVToastSystem::CanShowToast()
{
    return toastGameProvider->CanDisplayToast();
}

void DOVToastSystem::DoUpdate(const KESTimeVals& timeVals)
{
    if (!currentToastInstance) {
        // No view but still a config: this tells a destroyed view from plain idleness. The owner
        // is told before the next toast starts.
        if (currentToastConfig) // its view was destroyed
            Drop(std::exchange(currentToastConfig, nullptr));
        ShowToastView();
        return;
    }
    if (currentState != ToastState::Showing || !toastGameProvider->PerUpdateCanDismissToast())
        return;
    currentToastShowDuration += timeVals.deltaGameTime;
    if (!currentToastConfig || currentToastShowDuration >= currentToastConfig->showDuration)
        DismissToastView();
}

void DOVToastSystem::ShowToastView()
{
    while (!toastQueue.empty() && CanShowToast()) {
        // Toasts that are no longer valid are dropped within the same update, until a valid one is
        // found, the queue is empty or showing is not allowed.
        currentToastConfig = std::move(toastQueue.front());
        toastQueue.pop_front();
        if (!currentToastConfig->IsStillValid()) {
            Drop(std::exchange(currentToastConfig, nullptr));
            continue;
        }
        currentToastInstance = GetToastInstance(*currentToastConfig);
        if (!currentToastInstance) {
            Drop(std::exchange(currentToastConfig, nullptr));
            return;
        }
        DOVToastController& view = *currentToastInstance;
        view.Object().SetActive(true);
        view.Object().MoveInFrontOfSiblings();
        // The view was inactive and may have missed a change of layout. It must know the layout
        // before it is configured and animated, as the slide uses the displayed layout.
        view.HandleLayoutChanged(KESUIManager::currentLayout);
        view.ConfigToast(*currentToastConfig);
        currentToastShowDuration = 0;
        currentState = ToastState::AnimateIn;
        view.AnimateIn();
        AfterSlide(Bind<&DOVToastSystem::OnToastViewShown>(*this));
        // The temporary copy keeps the config alive during the call, even if the callback leads to
        // currentToastConfig being cleared.
        Config(currentToastConfig)->showingCB();
        return;
    }
}

Ref<DOVToastController> DOVToastSystem::GetToastInstance(const DOVToastBaseConfig& config)
{
    const auto found = instanceLookup.find(typeid(config));
    // A registered view may have been destroyed since, so the reference is tested as well as the
    // entry.
    if (found != instanceLookup.end() && found->second)
        return found->second;
    KESLogger::LogErrorFormat("DOVToastSystem - Unable to get toast instance for type: {0}",
                              TypeName(typeid(config)));
    return nullptr;
}

void DOVToastSystem::AfterSlide(KESTimerBase::OnTimerCompleteCallback callback)
{
    // One timer serves both slides; the old one is stopped so that its callback can't fire in the
    // next phase.
    if (slideTimer)
        slideTimer->Stop();
    // Three frames to spare: at 0.02 seconds a frame, a slide of 0.35 is given 0.41 seconds.
    const float spareTime = 3 * World::Current().Time().smoothedSeconds;
    slideTimer = std::make_shared<KESCountdownTimer>(currentToastInstance->tweenDuration() + spareTime,
                                                     std::move(callback));
    slideTimer->Start();
}

void DOVToastSystem::OnToastViewShown()
{
    if (currentState != ToastState::AnimateIn)
        return;
    // Ends a slide that is still running and lets its callbacks run, so the toast takes touches
    // from here on.
    if (currentToastInstance)
        currentToastInstance->OnToastViewShown();
    currentState = ToastState::Showing;
}

void DOVToastSystem::DismissCurrentToast(bool forceEarlyDismissal)
{
    // Force overrides only the config's wish. A toast that is sliding, or whose view is already
    // leaving, is left alone either way.
    if (currentToastConfig && (forceEarlyDismissal || currentToastConfig->canBeDismissedEarly) &&
        currentToastInstance && currentState == ToastState::Showing && !currentToastInstance->IsLeaving())
        DismissToastView();
}

void DOVToastSystem::DismissToastView()
{
    currentState = ToastState::AnimateOut;
    currentToastInstance->AnimateOut();
    AfterSlide(Bind<&DOVToastSystem::OnToastViewDismissed>(*this));
}

void DOVToastSystem::OnToastViewDismissed()
{
    if (currentState != ToastState::AnimateOut)
        return;
    if (currentToastInstance) {
        currentToastInstance->Object().SetActive(false);
        currentToastInstance->OnToastViewDismissed();
    }
    // View, state and config are all reset before Drop, so a dismissedCB that looks at the system
    // finds no current toast.
    currentToastInstance = nullptr;
    currentState = ToastState::Done;
    if (const Config gone = std::exchange(currentToastConfig, nullptr))
        Drop(gone);
}

} // namespace vorpex

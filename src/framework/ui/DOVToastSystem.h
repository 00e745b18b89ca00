#pragma once

#include "core/time/KESTimers.h"
#include "framework/ui/DOVToastController.h"
#include "platform/scene/Template.h"

#include <deque>
#include <map>
#include <memory>
#include <typeindex>

namespace vorpex
{

/// Shows toasts one after the other, without blocking play.
class DOVToastSystem : public Component, public KESIUpdatable
{
public:
    enum class ToastState { Done, AnimateIn, Showing, AnimateOut };
    using Config = std::shared_ptr<DOVToastBaseConfig>;

    void Init(DOVIGameToastBehavior& provider) { toastGameProvider = provider; }

    /// Says which view shows configs of exactly this class. Classes with the same template share one view.
    template <class ConfigClass> void AddToastSupport(const std::shared_ptr<Template>& controllerTemplate)
    {
        AddToastSupport(typeid(ConfigClass), controllerTemplate);
    }

    /// False when it is refused or no view can show it.
    bool EnqueueToast(Config config);
    /// Drops the oldest waiting toast.
    void DequeueNextToast();
    /// Drops all waiting toasts of exactly this class, and ends one on screen if it allows that.
    template <class ConfigClass> void DismissToastsOfType() { DismissToastsOfType(typeid(ConfigClass)); }
    /// Ends the toast on screen once it is fully shown, if it allows that or is forced.
    void DismissCurrentToast(bool forceEarlyDismissal);

    virtual bool CanShowToast();
    ToastState GetState() const { return currentState; }
    const Config& CurrentConfig() const { return currentToastConfig; }
    std::size_t WaitingCount() const { return toastQueue.size(); }

    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    void AddToastSupport(std::type_index configClass, const std::shared_ptr<Template>& argTemplate);
    void DismissToastsOfType(std::type_index configClass);
    static void Drop(const Config& config);
    void ShowToastView();
    Ref<DOVToastController> GetToastInstance(const DOVToastBaseConfig& config);
    void DismissToastView();
    void OnToastViewShown();
    void OnToastViewDismissed();
    /// A little longer than the slide, so that it has surely ended.
    void AfterSlide(KESTimerBase::OnTimerCompleteCallback callback);

    ToastState currentState = ToastState::Done;
    Ref<DOVIGameToastBehavior> toastGameProvider;
    std::map<std::shared_ptr<Template>, Ref<DOVToastController>> toastInstanceLibrary;
    std::map<std::type_index, Ref<DOVToastController>> instanceLookup;
    std::deque<Config> toastQueue; // oldest first
    Config currentToastConfig;
    Ref<DOVToastController> currentToastInstance;
    std::shared_ptr<KESTimerBase> slideTimer;
    float currentToastShowDuration = 0; // seconds fully shown
};

} // namespace vorpex

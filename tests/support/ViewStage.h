// The managers that views need, on any stage.
#pragma once

#include "core/device/KESAppScreenManager.h"
#include "core/time/KESTimerManager.h"
#include "core/tween/KESTweenManager.h"
#include "core/ui/KESBackgroundDimmer.h"
#include "core/ui/KESUIManager.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVToastSystem.h"
#include "game/ui/BubbleBackgroundBlurDimmer.h"
#include "support/Stage.h"

namespace vorpex
{

/// A view stack that uses a stage's camera, canvas and events.
template <class UIManager> class OnStage : public UIManager
{
public:
    // Must run before the manager's first update. The members are reached through `this` because
    // the base depends on the template's parameter.
    void SetUp(const Stage& stage)
    {
        this->uiCamera = stage.interfaceCamera;
        this->uiRootCanvas.canvas = stage.canvas;
        this->uiRoot = stage.canvas->Object().GetRectTransform();
        this->eventSystem = stage.events;
    }
};

/// A view stack whose message boxes are the plain ones. Toasts wait while a view is displayed.
class StageUIManager : public OnStage<KESUIManager>, public DOVIGameToastBehavior
{
public:
    // No toast is refused a place in the queue here on other grounds than the toast system's own;
    // whether it may appear is decided by the next method.
    bool CanEnqueueToast(const DOVToastBaseConfig&) override { return false; }
    bool CanDisplayToast() override { return !IsViewDisplayed(); }
    bool PerUpdateCanDismissToast() override { return true; }

    // Creates the box without filling or showing it, so a test can set it up by itself and pass it
    // to ShowView.
    DOVMessageBoxController& CreateMessageBox()
    {
        return *InstantiateMultiLayoutUI<DOVMessageBoxController>(
            AssetLibrary::Shared().Load<Template>("ui/MessageBox"));
    }
    void ShowMessageBox(const KESMessageBoxConfig& config) override
    {
        DOVMessageBoxController& box = CreateMessageBox();
        box.SetupMessageBoxFromConfig(config);
        ShowView(box);
    }
    // These three messages show nothing and drop their listener, so a test must not wait for it to
    // be called.
    void ShowInternetConnectionRequired(Listener<>) override {}
    void ShowAdNotAvailableMessage(Listener<>) override {}
    void ShowNoSkippingAdMessage(Listener<>) override {}
};

/// `BaseStage` is Stage, or WatchableScene to look at it.
template <class BaseStage, class UIManager = StageUIManager> class ViewStage : public BaseStage
{
public:
    // The stage is complete before the managers below are created, and all of them exist before
    // this body runs. The view manager gets its camera and canvas before the toasts are tied to it
    // and before its first update. The regular updates are registered last, so no frame can reach
    // a manager that isn't set up.
    template <class... Args> explicit ViewStage(Args&&... args) : BaseStage(std::forward<Args>(args)...)
    {
        ui.SetUp(*this);
        toasts.Init(ui);
        screen.DoFirstUpdate();
        ui.DoFirstUpdate();
        this->world.BeforeFrames(Listener<>([this] { UpdateManagers(); }));
    }

    // Members are created in the order in which they stand here, whatever the order of use in the
    // constructor.
    KESTimerManager& timers = SceneObject::Create("Timers").AddComponent<KESTimerManager>();
    KESAppScreenManager& screen = SceneObject::Create("Screen").AddComponent<KESAppScreenManager>();
    KESTweenManager& tweens = SceneObject::Create("Tweens").AddComponent<KESTweenManager>();
    UIManager& ui = SceneObject::Create("Views").template AddComponent<UIManager>();

    DOVToastSystem& toasts = AddToasts(*this);

    /// The real one, with its blur.
    KESBackgroundDimmerShared& AddDimmer()
    {
        SceneObject& object =
            AssetLibrary::Shared().Load<Template>("ui/SharedDimmer")->Instantiate(&this->canvas->Object());
        auto& dimmer = *object.GetComponent<KESBackgroundDimmerShared>();
        auto& blur = *object.GetComponent<BubbleBackgroundBlurDimmer>();
        // These two links let the blur follow the dimmer: it starts with the dimming and clears
        // with it. Both components must be on the template's root object, since only that is
        // searched.
        dimmer.onDimTweenStarted += Bind<&BubbleBackgroundBlurDimmer::Dim>(blur);
        dimmer.onClearTweenStarted += Bind<&BubbleBackgroundBlurDimmer::Clear>(blur);
        // From here on the view manager uses this dimmer; without the call to AddDimmer, this
        // stage sets none.
        ui.sharedBackgroundDimmer = dimmer;
        return dimmer;
    }

private:
    static DOVToastSystem& AddToasts(Stage& stage)
    {
        SceneObject& object =
            SceneObject::Create("Toasts", &stage.canvas->Object(), SceneObject::Space::Interface);
        // Fills the canvas, so that toasts are placed against the whole of it.
        object.GetRectTransform()->Stretch();
        return object.AddComponent<DOVToastSystem>();
    }
    void UpdateManagers()
    {
        const float seconds = this->world.Time().unscaledSeconds;
        // The first value is capped at 0.2 and the second is not: a frame of 0.5 seconds gives
        // {0.2, 0.5}, one of 0.1 gives {0.1, 0.1}. A test that takes long steps must reckon with
        // the cap.
        const KESTimeVals time{std::min(seconds, 0.2f), seconds};
        // The views are updated after timers, screen and tweens, and so see this frame's values.
        // The toasts come last, so that their question whether a view is displayed gets the answer
        // of this frame.
        timers.DoUpdate(time);
        screen.DoUpdate(time);
        tweens.DoUpdate(time);
        ui.DoUpdate(time);
        toasts.DoUpdate(time);
    }
};

} // namespace vorpex

/*
 * Leads from the consent to the fade through a chain of callbacks, and then through phases that
 * OnFrame advances. Each step of the chain starts the next: consent, loading in a posted call,
 * first update, readiness. DoDismissLoadingScreen is where the chain hands over, by moving the
 * phase on from Starting; until then OnFrame does nothing but follow the orientation. Other code
 * reads the static isLoadingScreenVisible, which goes up with the animation and down when the fade
 * begins.
 */
#include "framework/ui/loading/DOVLoadingScreenController.h"

#include "core/device/KESUtilDevice.h"
#include "core/remote/KESAdParams.h"
#include "core/remote/KESFirebaseHandler.h"
#include "core/time/KESTimers.h"
#include "framework/app/DOVStandardAppManager.h"
#include "framework/privacy/consent/DOVUserDataRightsConsentHandler.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/ui/header/DOVHeaderController.h"
#include "framework/ui/loading/DOVTextHintsLoader.h"
#include "platform/base/Numbers.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/MainThread.h"
#include "platform/device/Screen.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/Clip.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/TextLabel.h"
#include "services/analytics/KESFirebaseCrashlytics.h"

#include <algorithm>

namespace vorpex
{
namespace
{

/// Sets what the main scene's managers will set later, for the consent popups.
void PrepareForTouches()
{
    // This is 0.0625 inches, so a screen of 400 dots per inch gives a threshold of 25 pixels. The
    // lower bound of 1 below keeps it from rounding to zero.
    constexpr float DRAG_THRESHOLD_INCHES = 15.0f / 240;
    if (const Ref<EventSystem> events = EventSystem::Current())
        events->dragThreshold = std::max(1, RoundToInt(KESUtil::GetScreenDPI() * DRAG_THRESHOLD_INCHES));
    FrameLoop::SetTargetFrameRate(60);
}

void StartBackEndServices()
{
    KESFirebaseCrashlytics::Initialize();
    // The listener is added before the initialization starts, so that it is in place whenever that
    // ends.
    KESFirebaseHandler::AddOnFirebaseInitializedListener(
        Bind<&KESFirebaseCrashlytics::OnFirebaseInitialized>());
    KESFirebaseHandler::Initialize();
}

double RealSecondsSinceStart()
{
    return World::Current().Time().sinceStart;
}

} // namespace

void DOVLoadingScreenController::OnCreated()
{
    // A second controller switches itself off and leaves the first one registered.
    if (instance)
        return SetEnabled(false);
    instance = *this;
    _isTablet = KESUtil::IsDeviceTablet();
    if (AA_developerSplashScreenRoot)
        AA_developerSplashScreenRoot->SetActive(false);
}

void DOVLoadingScreenController::OnDestroyed()
{
    // A duplicate that goes away must not clear the flag while the registered screen is still up.
    if (!instance || instance.Get() == this)
        isLoadingScreenVisible = false;
}

void DOVLoadingScreenController::OnStarted()
{
    if (loadingScreenTips)
        loadingScreenTips->HideHint();
    const Listener<> goOn = Bind<&DOVLoadingScreenController::OnDataRightsConsentGranted>(*this);
    // Without a handler there is no consent to wait for, and loading begins at once.
    if (!consentHandler)
        return goOn();
    // What follows is for the popups alone. The handler holds the continuation, so this function
    // doesn't call it here.
    if (!consentHandler->SettleConsent(GetAppName(), goOn))
        return;
    PrepareForTouches();
    if (!WereSoundsEnabled())
        consentHandler->Mute();
}

void DOVLoadingScreenController::OnDataRightsConsentGranted()
{
    DoAnimateLoadingScreen();
    StartBackEndServices();
    if (loadingScreenTips)
        loadingScreenTips->ShowHintIfAble();
    // The time is taken before the loading, so the loading counts towards the tip's time: with a
    // minimum of 3 seconds and 2 spent loading, the tip stays for 1 more.
    mainSceneLoadTimeStamp = RealSecondsSinceStart();
    // In the next frame, so that this screen is drawn first.
    MainThread::Post(Listener<>(Bind<&DOVLoadingScreenController::LoadMainScene>(*this)));
}

void DOVLoadingScreenController::DoAnimateLoadingScreen()
{
    if (loadingAnimation)
        loadingAnimation->Object().SetActive(true);
    isLoadingScreenVisible = true;
}

void DOVLoadingScreenController::LoadMainScene()
{
    if (const Ref<EventSystem> events = EventSystem::Current()) // the main scene brings its own
        events->Object().Destroy();
    // The managers are started only if the scene was loaded. A failure of either step ends the
    // program with an error code, as there would be no game behind this screen.
    if (!World::Current().LoadScene(sceneNameToLoad) ||
        !World::Guarded("Starting the main scene", [this] { OnMainSceneLoaded(); }))
        FrameLoop::RequestQuit(EXIT_FAILURE);
}

void DOVLoadingScreenController::OnMainSceneLoaded()
{
    // The first update may be over already, and a listener added after the event would wait in
    // vain.
    if (KESAppManager::instance->FirstUpdatePerformed())
        OnFirstUpdateFinished();
    else
        KESAppManager::instance->onFirstUpdateFinished +=
            Bind<&DOVLoadingScreenController::OnFirstUpdateFinished>(*this);
}

void DOVLoadingScreenController::OnFirstUpdateFinished()
{
    if (!DOVStandardAppManager::dovInstance()->ShouldWaitForAdParamsToDismissLoadingScreen())
        return OnReadyToDismiss();
    const Listener<> goOn = Bind<&DOVLoadingScreenController::OnReadyToDismiss>(*this);
    // Whichever comes first, the ad params or the time-out, dismisses the screen. The other still
    // arrives later and is stopped by the phase test in OnReadyToDismiss.
    KESAdParams::RegisterOnAdParamsReadyCB(goOn);
    std::make_shared<KESCountdownTimer>(maxTimeToWaitForAdParams, goOn)->Start();
}

void DOVLoadingScreenController::OnReadyToDismiss()
{
    if (phase != Phase::Starting) // the ad params and their time-out both lead here
        return;
    if (showATTPromptOverLoadingScreen)
        DOVStandardAppManager::dovInstance()->AttemptToShowUserTrackingPopup({},
                                                                             /*shouldShowPrePopup*/ false);
    DoDismissLoadingScreen(Bind<&DOVLoadingScreenController::OnLoadingScreenDismissed>(*this));
}

// The phase is private, so an override has to call this function in the end, or the screen never
// fades. It may do so later, after an animation of its own.
void DOVLoadingScreenController::DoDismissLoadingScreen(Listener<> argOnDismissed)
{
    onDismissed = std::move(argOnDismissed);
    phase = Phase::ShowingTip;
}

void DOVLoadingScreenController::OnFrame(float seconds)
{
    FollowOrientation();
    // The end of the tip and the first settling test can fall into the same frame. The fade starts
    // one frame after settling, because of the else below.
    if (phase == Phase::ShowingTip && IsTipTimeOver()) {
        phase = Phase::Settling;
        settlingTimeStamp = RealSecondsSinceStart();
    }
    if (phase == Phase::Settling && HaveFramesSettled(seconds)) {
        phase = Phase::Fading;
        // Cleared before the fade, so that whatever waits for this flag can go on while the screen
        // is still turning transparent.
        isLoadingScreenVisible = false;
    } else if (phase == Phase::Fading) {
        // With a fade time of 1 second, a frame of 0.02 seconds takes 0.02 off the alpha, which
        // makes 50 frames. The lower bound makes the alpha end at exactly 0, which the next test
        // relies on. A fade time of 0 ends it in one frame.
        canvasGroup->alpha = fadeTime > 0 ? std::max(0.0f, canvasGroup->alpha - seconds / fadeTime) : 0;
        // The listener is taken out of the member before it runs, so a further frame can't run it
        // a second time.
        if (canvasGroup->alpha == 0)
            std::exchange(onDismissed, {})();
    }
}

bool DOVLoadingScreenController::IsTipTimeOver() const
{
    // With no tip to read there is no minimum time.
    if (!loadingScreenTips || !loadingScreenTips->isShowingHint())
        return true;
    // A stored value takes precedence over the component's own minimum.
    const float tipSeconds =
        KeyValueStore::Shared().GetFloat("MinimumLoadingScreenTimeOverride", minimumLoadTime);
    return RealSecondsSinceStart() - mainSceneLoadTimeStamp >= tipSeconds;
}

bool DOVLoadingScreenController::HaveFramesSettled(float frameSeconds)
{
    constexpr std::size_t SAMPLED_FRAMES = 10;
    // On a device whose frames never become even, this limit lets the game appear all the same.
    if (RealSecondsSinceStart() - settlingTimeStamp >= maxFrameStabilizationWaitTime)
        return true;
    frameCollection.push_back(frameSeconds);
    // The first ten frames just fill the window, and the eleventh brings the first comparison.
    if (frameCollection.size() <= SAMPLED_FRAMES)
        return false;
    frameCollection.pop_front();
    const auto [shortest, longest] = std::ranges::minmax(frameCollection);
    // With a tolerance of 0.1, frames between 0.016 and 0.2 seconds differ by 0.184 and fail. The
    // test can pass once the long frame has left the window of ten.
    return longest - shortest <= frameAverageTolerance;
}

void DOVLoadingScreenController::OnLoadingScreenDismissed()
{
    sceneRootObject->Destroy(); // first, so that no failure below can leave the game covered
    // The screen's scene is being destroyed by now, so the rest works through the other managers
    // and uses no member of this object.
    DOVStandardAppManager::dovInstance()->AuthenticateUserIfScheduled(/*authenticateFromLaunch*/ true, 0.5f);
    // The header kept its banner back while the loading screen was visible, and has to be told to
    // try again.
    if (const auto ui = DOVStandardUIManager::dovInstance(); ui && ui->Header())
        ui->Header()->UpdateBannerAdVisibility();
}

void DOVLoadingScreenController::FollowOrientation()
{
    const bool isLandscape = Screen::Width() > Screen::Height();
    // The member is empty at first and equals neither value, so the first frame always sets a
    // layout. After that, only a turn of the screen does. A square screen counts as upright.
    if (std::exchange(isLaidOutForLandscape, isLandscape) != isLandscape)
        isLandscape ? SetLandscapeOrientation() : SetPortraitOrientation();
}

void DOVLoadingScreenController::SetPortraitOrientation()
{
    canvasScaler->referenceSize = targetResolution;
    canvasScaler->match = 0;
    canvasScaler->Apply();
    SetTextSizes(phonePortraitTipsLabelMargin);
}

void DOVLoadingScreenController::SetLandscapeOrientation()
{
    // The upright size is turned, so 2048 by 2732 becomes 2732 by 2048, and the match changes
    // sides with it.
    canvasScaler->referenceSize = {targetResolution.y, targetResolution.x};
    canvasScaler->match = 1;
    canvasScaler->Apply();
    SetTextSizes(phoneLandscapeTipsLabelMargin);
}

void DOVLoadingScreenController::SetTextSizes(float phoneMargin)
{
    const float size = _isTablet ? 80 : 100;
    // A tablet has one margin for both orientations, while a phone's margin comes from the caller.
    const float margin = _isTablet ? tabletTipsLabelMargin : phoneMargin;
    if (loadingScreenTips)
        loadingScreenTips->SetHintTextSize(size, margin, 0, margin, 0);
    TextStyle& style = loadingText->ChangeStyle();
    style.size = style.maximumSize = size;
}

void DOVLoadingScreenController::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, sceneRootObject, canvasScaler, canvasGroup, loadingText, sceneNameToLoad);
    VORPEX_FIELDS(fields, loadingAnimation, loadingScreenTips, consentHandler, AA_developerSplashScreenRoot);
    VORPEX_FIELDS(fields, targetResolution, phonePortraitTipsLabelMargin, phoneLandscapeTipsLabelMargin,
                  tabletTipsLabelMargin);
    VORPEX_FIELDS(fields, showATTPromptOverLoadingScreen, minimumLoadTime, fadeTime, frameAverageTolerance,
                  maxFrameStabilizationWaitTime, maxTimeToWaitForAdParams);
}

} // namespace vorpex

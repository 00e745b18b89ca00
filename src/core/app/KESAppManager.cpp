/*
 * Runs the game's frame cycle on top of the managers. OnFrame works out the frame's times and
 * passes them to UpdateManagers, which goes through the system checks, the first update and the
 * normal updates, at most one stage per frame, and then sees to the saves. Launch addresses arrive
 * at the start, when the focus returns or through the frame loop's link event; lastLaunchUrl keeps
 * these paths from announcing the same one twice in a row. Pausing and quitting save what is left.
 */
#include "core/app/KESAppManager.h"

#include "core/containers/KESLogger.h"
#include "core/device/KESAppScreenManager.h"
#include "core/device/KESInputManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/managers/ManagerOrder.h"
#include "core/save/KESStorageManager.h"
#include "core/time/KESTimerManager.h"
#include "core/tween/KESTweenManager.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Numbers.h"
#include "platform/device/Input.h"
#include "platform/device/Settings.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/Asset.h"
#include "platform/scene/World.h"
#include "platform/services/OpenAddress.h"

#include <algorithm>
#include <cctype>

namespace vorpex
{
namespace
{

/// Updated in this order, before the managers of the framework and the game.
constexpr ManagerSlot CORE_MANAGERS[] = {
    SLOT_OF<KESTimerManager>, SLOT_OF<KESAppScreenManager>, SLOT_OF<KESInputManager>,
    SLOT_OF<KESTweenManager>, SLOT_OF<KESUIManager>,
};

/// The first update may run several times.
template <class Event, class Method> void SubscribeOnce(Event& event, const Method& method)
{
    const typename Event::ListenerType listener = method;
    // Without this check, a first update that failed after subscribing would add the listener
    // again on its retry, and one touch would call it twice.
    if (!event.Contains(listener))
        event += listener;
}

/// True when the step worked; else it is logged under this name.
bool Attempt(const char* name, const char* reason, const std::function<void()>& step)
{
    // Only exceptions derived from std::exception become false; others leave this function.
    try {
        step();
        return true;
    } catch (const std::exception& error) {
        KESLogger::LogExceptionWithDetails(name, reason, error);
        return false;
    }
}

void OpenFromSettings(const char* key)
{
    OpenAddress(Settings::Shared().Text(key));
}

} // namespace

void KESAppManager::OnCreated()
{
    KESSingletonBehaviour::OnCreated();
    // frameRateLimiter() dereferences this pointer unchecked, so it must be set before other code
    // asks for it.
    _frameRateLimiter = std::make_unique<KESFrameRateLimiter>();
}

void KESAppManager::OnStarted()
{
    std::string url;
    World::Guarded("Reading the launch address", [&] {
        url = KESUtil::GetLaunchUrl();
        if (url != lastLaunchUrl) // gaining the focus may have come first
            LaunchUrl(url);
    });
    // Also records an address that LaunchUrl turned down, since LaunchUrl itself stores only valid
    // ones.
    lastLaunchUrl = url;
    FrameLoop::onLinkOpened += Bind<&KESAppManager::FollowLink>(*this);
    // Follows the deep link even if OnFocus has already announced this address, because OnFocus
    // calls only LaunchUrl.
    if (IsValidLaunchUrl(url))
        World::Guarded("Following the launch address", [&] { OnDeepLinkActivated(url); });
    World::Guarded("Reading the notification that opened the game", [&] { HandleLaunchFromNotification(); });
}

void KESAppManager::SetDebugTimeScale(float scale)
{
    _debugTimeScale = scale;
    World::Current().SetTimeScale(scale);
}

void KESAppManager::OnFrame(float)
{
    const float realDelta = World::Current().Time().unscaledSeconds;
    // After a stall of 2 s, game time advances by 0.2 s and real time by the full 2 s.
    KESTimeVals timeVals{std::min(realDelta, MAX_GAME_DELTA), realDelta};
    if (DEBUG) {
        World::Current().SetTimeScale(_debugTimeScale);
        // The cap comes before the scale, so at a debug scale of 3 game time can advance by 0.6 s
        // in one frame.
        timeVals = timeVals * KESTimeVals{_debugTimeScale, _debugTimeScale};
    }
    UpdateManagers(timeVals);

    // Happens once, after the first pass through UpdateManagers, whether or not the system checks
    // succeeded in it.
    if (!std::exchange(wasSplashScreenDismissed, true))
        OnEngineSplashScreenDismissed();
    if (Input::WentDown("Escape"))
        OnAndroidBackButtonPressed();
    else if (Input::WentUp("Escape"))
        OnAndroidBackButtonReleased();
}

void KESAppManager::UpdateManagers(const KESTimeVals& timeVals)
{
    // The frame that passes the checks returns as well, so the first update starts in the next
    // frame at the earliest. Until then no save is handled either.
    if (!haveSystemChecksBeenCompleted) {
        haveSystemChecksBeenCompleted = Attempt(
            "DoSystemChecksFailed", "There was an exception in DoSystemChecks", [this] { DoSystemChecks(); });
        return;
    }
    if (hasDoFirstUpdateBeenCalled) {
        DoUpdate(timeVals);
    } else {
        if (!Attempt("DoFirstUpdateFailed", "There was an exception in DoFirstUpdate",
                     [this] { DoFirstUpdate(); }))
            return;
        // Set only after success, so a failure repeats the whole first update in the next frame.
        // It must come before OnFirstUpdateFinished, because CollectSave refuses ordinary saves
        // while it is false.
        hasDoFirstUpdateBeenCalled = true;
        OnFirstUpdateFinished();
    }
    // The frame of the first update gets here too, so the save that OnFirstUpdateFinished asks for
    // starts in that same frame.
    UpdateSaves();
    // With a count of 3, the cleanup runs on the third pass. The counter then rests at 0, which
    // means none pending, just like -1.
    if (numFramesBeforeMemoryCleanup > 0 && --numFramesBeforeMemoryCleanup == 0)
        PerformResourcesCleanup();
}

std::set<std::string> KESAppManager::FindMissingManagers() const
{
    std::set<std::string> names;
    FindMissing(CORE_MANAGERS, names);
    // The storage manager isn't in CORE_MANAGERS, yet every load and save needs it, so it is
    // looked up on its own.
    if (!KESStorageManager::instance)
        names.insert("KESStorageManager");
    return names;
}

void KESAppManager::DoFirstUpdate()
{
    // Loading comes first, so that the steps below run with the saved state. When it throws, none
    // of them runs, and no manager starts on missing data.
    LoadApplicationState();
    InitializeABTestManager();
    DoFirstUpdates(CORE_MANAGERS);
    _frameRateLimiter->DoFirstUpdate();
    RegisterFrameRateLimiterBlockers();
    if (const auto input = KESInputManager::instance) {
        // Any touch brings back the top frame rate.
        SubscribeOnce(input->onTouchStarted, Bind<&KESAppManager::ResetFrameRateOnTouch>(*this));
        SubscribeOnce(input->onTouchEnded, Bind<&KESAppManager::ResetFrameRateOnTouch>(*this));
        SubscribeOnce(input->onTouchHappening, Bind<&KESAppManager::ResetFrameRateOnTouch>(*this));
        SubscribeOnce(input->onTouchBecameDrag, Bind<&KESAppManager::ResetFrameRateOnDrag>(*this));
    }
}

void KESAppManager::OnFirstUpdateFinished()
{
    // This only marks the save; UpdateSaves collects the data later in the frame, so changes made
    // by the listeners below are included.
    SaveAfterThisFrame();
    onFirstUpdateFinished.Trigger();
    AttemptPendingRestore();
}

void KESAppManager::RegisterFrameRateLimiterBlockers()
{
    if (KESTweenManager::instance)
        _frameRateLimiter->AddFrameRateLimiterBlocker<&KESTweenManager::AreBlockFrameRateTweenersActive>(
            *KESTweenManager::instance);
}

void KESAppManager::DoUpdate(const KESTimeVals& timeVals)
{
    DoUpdates(CORE_MANAGERS, timeVals);
    _frameRateLimiter->DoUpdate(timeVals);
    _frameRateTracker.DoUpdate(timeVals);
}

void KESAppManager::OnPause(bool isPausedNow)
{
    // A repeated report of the same state must not call the hooks or save again.
    if (_isPaused == isPausedNow)
        return;
    _isPaused = isPausedNow;
    if (!_isPaused)
        return OnResume();
    OnPause();
    // If nothing is due but the last save is less than a second old, no new data is written; the
    // call then marks a save as due, which makes OnQuit write it.
    SaveApplicationState(
        isSaveDue ? SaveTime::Now
                  : SaveTime::WithinASecond); // no frame may follow that makes up for a dropped one
}

void KESAppManager::OnFocus(bool hasFocus)
{
    if (hasFocus) {
        std::string url = KESUtil::GetLaunchUrl();
        // An empty address or the one announced last is no new launch, only a return to the game.
        if (!url.empty() && url != lastLaunchUrl)
            LaunchUrl(url);
    } else if (ParseInt(KESUtil::GetAndroidSDKVersion()).value_or(0) > 30) {
        // Reached when the focus is lost and the SDK version is 31 or higher; a version that can't
        // be parsed counts as 0. The state is then saved without waiting for a pause.
        SaveApplicationState(SaveTime::WithinASecond);
    }
    OnApplicationFocusChangedEvt(hasFocus);
}

void KESAppManager::OnQuit()
{
    if (!_isPaused || isSaveDue) // else the pause has saved
        SaveApplicationState(SaveTime::Now);
    // Also needed when the save above is skipped: a background write begun earlier must end before
    // the program does.
    FinishBackgroundSaves();
}

bool KESAppManager::IsValidLaunchUrl(std::string_view url)
{
    // The cast is needed because isalnum is undefined for negative values, which the bytes of
    // non-ASCII text can have where char is signed.
    if (url.empty() || !std::isalnum(static_cast<unsigned char>(url[0])))
        return false;
    const std::string_view firstLine = url.substr(0, url.find('\n'));
    // Searching from index 1 demands at least one character before the colon. With "game" in front
    // of "://launch", the match is at index 4. Text after the first line break doesn't count.
    return firstLine.find("://launch", 1) != url.npos || firstLine.find("://parameters", 1) != url.npos;
}

void KESAppManager::LaunchUrl(const std::string& launchUrl)
{
    if (!IsValidLaunchUrl(launchUrl))
        return;
    OnLaunchedWithUrl.Trigger(launchUrl);
    // OnFocus and FollowLink compare with this. While the listeners above run, it still holds the
    // previous address.
    lastLaunchUrl = launchUrl;
}

void KESAppManager::FollowLink(const std::string& link)
{
    // Only the event is skipped for a repeated address. The deep link below is followed each time,
    // so a player can open the same link twice.
    if (link != lastLaunchUrl)
        LaunchUrl(link);
    if (IsValidLaunchUrl(link))
        OnDeepLinkActivated(link);
}

void KESAppManager::OnAndroidBackButtonPressed()
{
    const auto views = KESUIManager::instance;
    // A press during a view's animation is swallowed without asking the views. Otherwise they may
    // use it by returning true; if they don't, or there is no UI manager, the game goes to the
    // background.
    if (views && (views->IsViewAnimating() || views->OnAndroidBackButtonPressed()))
        return;
    KESUtil::AndroidMoveTaskToBack();
}

void KESAppManager::PerformResourcesCleanup()
{
    AssetLibrary::Shared().DropUnused();
}

std::string KESAppManager::GetVersionDescriptionLabel() const
{
    const std::string label = "Version " + KESUtil::versionFull();
    // Production returns here even when DEBUG is set. For version 1.0.0, Stage with DEBUG gives
    // "Version 1.0.0 Stage Debug Google".
    if (ENV == KESEnvType::Prod)
        return label;
    return label + " " + std::string(NameOf(ENV)) + (DEBUG ? " Debug" : "") + " Google";
}

void KESAppManager::NavigateToTarnwickWebsite()
{
    OpenFromSettings("addresses.website");
}

void KESAppManager::NavigateToFacebookLikePage()
{
    OpenFromSettings("addresses.socialPage");
}

void KESAppManager::NavigateToTarnwickStorePage()
{
    OpenFromSettings("addresses.storePage");
}

} // namespace vorpex

/*
 * Runs the application steps that the games share, mostly by letting the core do its part first
 * and then passing the step on to the managers that a game lists in Managers(). That one order
 * serves the first update, the frame updates, saving and loading. Launch links and startup prompts
 * depend on FirstUpdatePerformed(): before it is true, a restore code is kept for
 * AttemptPendingRestore and prompts wait for a one-frame timer; afterwards both are handled at
 * once. Many service managers are optional in a scene, so they are checked for null before use.
 */
#include "framework/app/DOVStandardAppManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/managers/KESIStorage.h"
#include "core/managers/KESSocialManager.h"
#include "core/managers/Saved.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESTimers.h"
#include "core/util/KESUtilData.h"
#include "framework/analytics/DOVStandardAnalyticsManager.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/Settings.h"
#include "platform/program/FrameLoop.h"
#include "services/abtests/KESABTestManager.h"
#include "services/ads/KESAdManager.h"
#include "services/analytics/KESFirebaseCrashlytics.h"
#include "services/links/KESLinkManager.h"
#include "services/notifications/KESNotificationManager.h"
#include "services/web/KESNetworkAppToken.h"
#include "services/web/KESNetworkingManager.h"

namespace vorpex
{

// The context tells the link manager whether the link would interrupt the prompts or follow them.
// False when there is no link manager or it handled nothing.
static bool OfferPendingLinks(LinkHandlingContext context)
{
    return KESLinkManager::instance && KESLinkManager::instance->AttemptHandleLink(context);
}

std::string DOVStandardAppManager::GetAppStoreID() const
{
    if (KESUtil::GetCompiledPlatform() == BuildPlatform::iOS)
        return Settings::Shared().Text("addresses.iosStoreId");
    return DeviceFacts::Current().packageId;
}

void DOVStandardAppManager::LockOrientationAsNeeded()
{
    using Lock = KESAppScreenManager::ScreenOrientationLock;
    if (const auto screen = KESAppScreenManager::instance)
        screen->LockScreenOrientation(screen->isTablet() ? Lock::Auto : Lock::Portrait);
}

std::set<std::string> DOVStandardAppManager::FindMissingManagers() const
{
    // The set merges the names found by the core with the game's own, sorted and without
    // duplicates.
    std::set<std::string> names = KESAppManager::FindMissingManagers();
    FindMissing(Managers(), names);
    return names;
}

void DOVStandardAppManager::DoSystemChecks()
{
    const std::set<std::string> missing = FindMissingManagers();
    if (missing.empty())
        return;
    // The quit is requested first because the throw leaves the method. With A and B missing, the
    // message reads "The scene has no A, no B."
    FrameLoop::RequestQuit(EXIT_FAILURE);
    throw std::runtime_error("The scene has no " + Join({missing.begin(), missing.end()}, ", no ") + ".");
}

void DOVStandardAppManager::DoFirstUpdate()
{
    KESAppManager::DoFirstUpdate();
    // Both callbacks are registered before the game's managers have their first update, so the
    // handlers are already in place for whatever those updates set off.
    if (KESAnalyticsManager::instance)
        KESAnalyticsManager::instance->RegisterCallbackOnInitialization(
            Bind<&DOVStandardAppManager::OnAllAnalyticsInitialized>(*this));
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&DOVStandardAppManager::HandleAdParamsReady>(*this));
    DoFirstUpdates(Managers());
}

void DOVStandardAppManager::DoUpdate(const KESTimeVals& timeVals)
{
    KESAppManager::DoUpdate(timeVals);
    DoUpdates(Managers(), timeVals);
}

void DOVStandardAppManager::InitializeABTestManager()
{
    if (const auto tests = KESABTestManager::instance) {
        tests->DoFirstUpdate();
        tests->InitializeTests(KESAppSessionInfo::isFreshInstall);
    }
}

void DOVStandardAppManager::UpdateCrashReporterKeyValues()
{
    // While the id is unknown it is empty, and no key is set.
    if (const std::string& id = DOVStandardAnalyticsManager::treasureDataUdid(); !id.empty())
        KESFirebaseCrashlytics::SetCustomKey("TD_UUID", id);
}

void DOVStandardAppManager::OnFirstUpdateFinished()
{
    KESAppManager::OnFirstUpdateFinished(); // listeners still see the first start as such
    // ListSaved stores this flag, so the loading screen no longer waits for the ad params in later
    // runs either.
    hasEverPerformedATTPromptStartupDelay = true;
}

void DOVStandardAppManager::OnNothingSaved()
{
    if (const auto ui = DOVStandardUIManager::dovInstance())
        ui->ShowNotSavedMessage();
}

void DOVStandardAppManager::OnSavedAgain()
{
    if (const auto ui = DOVStandardUIManager::dovInstance())
        ui->DismissNotSavedMessage();
}

void DOVStandardAppManager::LaunchUrl(const std::string& launchUrl)
{
    KESAppManager::LaunchUrl(launchUrl);
    if (!IsValidLaunchUrl(launchUrl))
        return;
    // A parameter that the link lacks comes back as an empty string, so the test manager may be
    // handed empty values.
    const auto param = [&launchUrl](const char* name) {
        return KESUtil::GetUrlParamByName(name, launchUrl).value_or("");
    };
    if (KESABTestManager::instance)
        KESABTestManager::instance->HandleLaunchUrl(param("abtest"), param("abbucket"));

    // The code and its hash are only useful together; a link with just one of them restores
    // nothing.
    if (!DOVWeeklyEventsManager::IsFeatureAvailable() || param("brst").empty() || param("brsth").empty())
        return;
    pendingWeeklyEventsBadgeCollectionRestoreCode = param("brst");
    pendingWeeklyEventsBadgeCollectionRestoreHash = param("brsth");
    // Before the first update the two values simply stay in their members, and a newer link
    // replaces them. The qualified name runs this class's version even where a game overrides the
    // method.
    if (FirstUpdatePerformed())
        DOVStandardAppManager::AttemptPendingRestore();
}

void DOVStandardAppManager::AttemptPendingRestore()
{
    // instance is dereferenced on the strength of IsFeatureAvailable alone, so that must be true
    // only while the manager exists. AttemptToShowWeeklyEventStartupPrompts relies on the same
    // rule.
    if (DOVWeeklyEventsManager::IsFeatureAvailable() &&
        !pendingWeeklyEventsBadgeCollectionRestoreCode.empty())
        DOVWeeklyEventsManager::instance->AttemptBadgeCollectionRestoreFromUrl(
            pendingWeeklyEventsBadgeCollectionRestoreCode, pendingWeeklyEventsBadgeCollectionRestoreHash);
}

void DOVStandardAppManager::OnDeepLinkActivated(const std::string& link)
{
    if (KESLinkManager::instance)
        KESLinkManager::instance->OnLinkReceived(link);
}

void DOVStandardAppManager::AttemptToShowStartupPrompts()
{
    const Listener<> show(*this, [this] { ShowStartupPrompts(); });
    if (FirstUpdatePerformed())
        return show();
    // Without this, the old timer and the new one would both fire and run the prompts twice.
    if (startupPromptTimer) // a first update that failed has started it
        startupPromptTimer->Stop();
    startupPromptTimer = std::make_shared<KESFrameTimer>(1, show)->Start();
}

bool DOVStandardAppManager::ShowStartupPrompts()
{
    // Started before any prompt is tried, so links are offered on the next frame whatever this
    // method returns, also on a fresh install.
    const Listener<> offerLinks = [] { OfferPendingLinks(LinkHandlingContext::AfterStartupPrompts); };
    std::make_shared<KESFrameTimer>(1, offerLinks)->Start();
    if (KESAppSessionInfo::isFreshInstall)
        return false;
    // The first prompt that shows ends the chain: while the terms of service are up, a link does
    // not interrupt and waits for the offer made by the timer.
    return termsOfServicePrompt.AttemptToShow() ||
           OfferPendingLinks(LinkHandlingContext::InterruptStartupPrompts);
}

bool DOVStandardAppManager::AttemptToShowWeeklyEventStartupPrompts()
{
    if (!DOVWeeklyEventsManager::IsFeatureAvailable())
        return false;
    DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    // At most one prompt appears per call, and the order sets which goes first: start, then end,
    // then ending soon.
    return events.AttemptToShowStartupPrompt() || events.AttemptToShowEndEventPrompt() ||
           events.AttemptToShowWeeklyEventsEndingSoonPopup();
}

void DOVStandardAppManager::AuthenticateUserIfScheduled(bool authenticateFromLaunch, float delay)
{
    const Ref<KESSocialManager> social = KESSocialManager::instance;
    // If the social manager is absent or disabled, the request stays scheduled and a later call
    // can still carry it out.
    if (!userAuthenticationScheduled || !social || !social->socialEnabled())
        return;
    // Cleared before the delay begins, so a second call in the meantime does not start another
    // sign-in.
    userAuthenticationScheduled = false;
    const Listener<> signIn(
        *social, [social, authenticateFromLaunch] { social->AuthenticateUser({}, authenticateFromLaunch); });
    std::make_shared<KESCountdownTimer>(delay, signIn)->Start();
}

bool DOVStandardAppManager::DoesDeviceMeetMemoryFeatureThreshold()
{
    // The param is in gigabytes and may have decimals: "1.5" gives 1536 to compare with the memory
    // size, and text that is not a number counts as 4, giving 4096.
    const double gigabytes = ParseReal(KESAdParams::GetString("LowMemoryFeatureThreshold")).value_or(4);
    return KESUtil::GetDeviceRAMSize() >= std::nearbyint(gigabytes * 1024);
}

void DOVStandardAppManager::DeleteLocalData(bool allowSavingAfter)
{
    KESAppManager::DeleteLocalData(allowSavingAfter);
    if (!KESNotificationManager::instance)
        return;
    // If the game goes on saving, the notification manager keeps working and only its local
    // notifications are cleared. Otherwise it is stopped altogether.
    if (allowSavingAfter)
        KESNotificationManager::instance->ClearAllLocalNotifications();
    else
        KESNotificationManager::instance->Stop();
}

void DOVStandardAppManager::DeleteThirdPartyData()
{
    if (KESAnalyticsManager::instance)
        KESAnalyticsManager::instance->Stop();
    if (DOVCrossPromoManager::instance)
        DOVCrossPromoManager::instance->Stop();
    if (KESAdManager::instance)
        KESAdManager::instance->RevokeConsent();
    if (KESNetworkingManager::instance)
        KESNetworkingManager::instance->tarnwickNetworkAppToken = nullptr; // without it nothing can be sent
    KESFirebaseCrashlytics::Stop();
    KESAppManager::DeleteThirdPartyData();
}

void DOVStandardAppManager::SaveMyData(KESIStorageWriter& writer)
{
    // LoadMyData reads in this same order: the core, this class's own values, then the managers. A
    // change to one method needs the same change in the other.
    KESAppManager::SaveMyData(writer);
    KESISaveable::SaveMyData(writer);
    SaveAll(Managers(), writer);
}

void DOVStandardAppManager::LoadMyData(KESIStorageReader& reader)
{
    KESAppManager::LoadMyData(reader);
    KESISaveable::LoadMyData(reader);
    // Must follow the loading of this class's own values, which include the prompt, or they could
    // overwrite what OnFreshInstall sets.
    if (KESAppSessionInfo::isFreshInstall)
        termsOfServicePrompt.OnFreshInstall();
    LoadAll(Managers(), reader);
}

void DOVStandardAppManager::ListSaved(Saved& save)
{
    // Pending restore codes and a scheduled sign-in are not listed, so they last only for the
    // current run.
    save(userTrackingPopup);
    save(termsOfServicePrompt);
    save(HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY, hasEverPerformedATTPromptStartupDelay);
}

} // namespace vorpex

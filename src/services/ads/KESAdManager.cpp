// Start, saves, banners, and what the library reports.
#include "services/ads/KESAdManager.h"

#include "core/device/KESPlatformStrings.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/managers/KESThreadManager.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "platform/device/DeviceFacts.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "services/ads/KESIAdManagerAppDelegate.h"
#include "services/ads/house/KESInternalBannerAdDefinition.h"
#include "services/ads/params/KESAC2AdParams.h"
#include "services/ads/params/KESAndroidAdParamsLite.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"

namespace vorpex
{

VORPEX_COMPONENT(KESAdManager);

namespace
{

constexpr const char* PAID_INTERSTITIAL_AND_RV_ADS_SHOWN_LIFETIME_KEY =
    "ADMANAGER_paidInterstitialAndRVAdsShownLifetime";
constexpr const char* PAID_INTERSTITIAL_ADS_MIGRATION_COMPLETE_KEY =
    "ADMANAGER_paidInterstitialAdsMigrationComplete";
constexpr const char* MIN_AD_TIME_AFTER_RV_KEY = "minAdTimeAfterRV"; // in the save and in the ad params
constexpr const char* ADPARAM_KEY_LOADING_SCREEN_MAX_DURATION = "AdLoadingScreen_MaxDuration";

/// A listener for any thread that calls the handler on the main one, if the manager still exists by then.
template <class... Args>
Listener<const Args&...> OnMainThread(KESAdManager& manager, void (KESAdManager::*handler)(const Args&...))
{
    // This inner listener is tied to the manager, and it runs only once the main thread has taken
    // it up. The outer one merely queues it, with copies of the arguments, because the references
    // it was given may no longer be valid by then.
    const Listener<const Args&...> step(
        manager, [&manager, handler](const Args&... args) { (manager.*handler)(args...); });
    return [step](const Args&... args) {
        KESThreadManager::ExecuteOnMainThread([step, args...] { step(args...); });
    };
}

} // namespace

// Constructor and destructor are defined here because the header only forward-declares AdControl,
// and a unique_ptr needs the complete type to delete it.
KESAdManager::KESAdManager() = default;
KESAdManager::~KESAdManager() = default;

void KESAdManager::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, adParamsName);
    // The field name is given by hand because the member's own name starts with an underscore.
    fields("internalBannerAdDefinition", _internalBannerAdDefinition);
}

void KESAdManager::DoFirstUpdate()
{
    // The source looks up the instance at each call instead of capturing this manager, so it
    // answers with an empty text when there is none.
    KESUserDeviceInfo::SetCrossAppIdSource([] { return instance ? instance->GetVQXID() : ""; });
    RegisterOnAdParamsReadyCB(Bind<&KESAdManager::RefreshAdParams>(*this));
}

void KESAdManager::OnDestroyed()
{
    if (adLoadingScreen)
        adLoadingScreen->Destroy();
    // KESAdParams was given a reference to the provider owned here, so it must be closed before
    // the members are destroyed.
    if (adParamsProvider)
        KESAdParams::Close();
    // This event is static and outlives the manager, unlike those of adController, so its listener
    // has to be removed by hand.
    AdControl::trackingPopupComplete -= trackingPopupListener;
}

void KESAdManager::InitializeAds(bool doLoadAds, std::shared_ptr<KESIAdManagerAppDelegate> appDelegate)
{
    // Both paths below create a provider, so its presence marks that the start has been done. A
    // second call changes nothing, not even the delegate.
    if (adParamsProvider)
        return;
    adManagerAppDelegate = std::move(appDelegate);
    std::string paramsName = adParamsName ? adParamsName->value() : "";
    if (paramsName.empty())
        paramsName = DeviceFacts::Current().packageId;

    if (doLoadAds) {
        adController = std::make_unique<AdControl>(paramsName, AdControlPlatforms::Android, /*consent*/ true,
                                                   KESUserDataRightsFlagHandler::instance().IsGDPR());
        ListenToAdController();
        adParamsProvider = std::make_unique<KESAC2AdParams>(*adController);
        // Hands the saved choice to the new controller, which is why the save must be loaded
        // before this runs.
        EnableDemographicAds(demoAdsEnabled);
        SetAdAudioEnabled(adManagerAppDelegate->IsAudioEnabled());
    } else {
        adParamsProvider = std::make_unique<KESAndroidAdParamsLite>(paramsName);
    }
    KESAdParams::SetSource(*adParamsProvider);
    adParamsProvider->SetOnAdParamsReadyCB(OnMainThread(*this, &KESAdManager::OnAdParamsReady));
}

void KESAdManager::ListenToAdController()
{
    adController->adDisplayTimeout += OnMainThread(*this, &KESAdManager::OnAdDisplayTimedOut);
    adController->adDismissed += OnMainThread(*this, &KESAdManager::OnAdDismissed);
    adController->adRewarded += OnMainThread(*this, &KESAdManager::OnAdRewarded);
    adController->logAdData += OnMainThread(*this, &KESAdManager::OnLogAdData);
    adController->adCrashData += OnMainThread(*this, &KESAdManager::OnCrashData);
    adController->logEvent += OnMainThread(*this, &KESAdManager::OnLogEvent);
    adController->adClick += OnMainThread(*this, &KESAdManager::OnAdClick);
    adController->adBannerReady += OnMainThread(*this, &KESAdManager::OnBannerAdReady);
    // Kept in a member because OnDestroyed needs the same listener to unsubscribe it.
    trackingPopupListener = OnMainThread(*this, &KESAdManager::OnTrackingPopupComplete);
    AdControl::trackingPopupComplete += trackingPopupListener;
}

// With checkNullAdController, true also promises that adController exists, and callers dereference
// it on that basis. An override must keep this promise.
bool KESAdManager::AreAdsEnabled(bool checkNullAdController) const
{
    return !checkNullAdController || adController;
}

// The current values are passed along as fallbacks, and the results are then limited: a loading
// screen duration of -5 becomes 0.
void KESAdManager::RefreshAdParams()
{
    loadingScreenMaxDurationSeconds = std::max(
        0, GET_AD_PARAM_INT(ADPARAM_KEY_LOADING_SCREEN_MAX_DURATION, loadingScreenMaxDurationSeconds));
    minAdTimeAfterRV = std::clamp(GET_AD_PARAM_INT(MIN_AD_TIME_AFTER_RV_KEY, minAdTimeAfterRV), 0,
                                  KESIStorageReader::MAX_COUNT);
}

// Saves.

void KESAdManager::ListSaved(Saved& save)
{
    save("ADMANAGER_lastDayAdShown", lastDayAdsShown);
    save("ADMANAGER_adsShownToday", adsShownToday);
    save("ADMANAGER_adsShownLifetime", adsShownLifetime);
    save("ADMANAGER_interstitialAdsShownLifetime", interstitialAdsShownLifetime);
    save(PAID_INTERSTITIAL_AND_RV_ADS_SHOWN_LIFETIME_KEY, paidInterstitialAndRVAdsShownLifetime);
    save(PAID_INTERSTITIAL_ADS_MIGRATION_COMPLETE_KEY, paidInterstitialAdsMigrationComplete);
    save("ADMANAGER_demo_ads_enabled", demoAdsEnabled, true);
    // Saved so that the last known pause applies in the next session until the ad params arrive.
    save(MIN_AD_TIME_AFTER_RV_KEY, minAdTimeAfterRV, minAdTimeAfterRV);
    save("lastTimeRewarded", lastTimeRVRewarded);
}

void KESAdManager::LoadMyData(KESIStorageReader& reader)
{
    // The base class fills the fields first; the corrections below work on the loaded values.
    KESISaveable::LoadMyData(reader);
    // The test is for a different day, not a later one, so setting the clock back also clears the
    // count. Twelve ads shown yesterday become 0 today.
    if (lastDayAdsShown.Date() != KESDateTime::Today()) {
        lastDayAdsShown = KESDateTime::Today();
        adsShownToday = 0;
    }
    // Older versions kept the total only.
    if (!paidInterstitialAdsMigrationComplete)
        interstitialAdsShownLifetime = paidInterstitialAndRVAdsShownLifetime = adsShownLifetime;
    // Set for new games too. Once saved, it keeps later loads from overwriting the separate counts
    // with the total.
    paidInterstitialAdsMigrationComplete = true;
}

// Banners.

void KESAdManager::ShowBannerAd(BannerAdPosition position)
{
    if (AreAdsEnabled() && KESUtil::IsInternetAvailable())
        adController->showBanner(position);
}

void KESAdManager::DismissBannerAd()
{
    // Tests the controller and not AreAdsEnabled, so a banner can still be removed where an
    // override has switched ads off.
    if (adController)
        adController->clearBanner();
}

int KESAdManager::GetBannerAdHeight() const
{
    // Without a delegate the device counts as a phone, which gives 50 instead of 90.
    return GetBannerAdHeight(adManagerAppDelegate && adManagerAppDelegate->IsRunningOnTablet());
}

void KESAdManager::HandleInternalBannerAdClicked(const KESInternalBannerAdDefinition& definition)
{
    onLogBannerClicked.Trigger(definition);
}

void KESAdManager::OnBannerAdReady()
{
    // Set before the event, so that its listeners already see the flag.
    hasReceivedBannerAd = true;
    onBannerAdReady.Trigger();
}

// Sound and privacy.

void KESAdManager::SetAdAudioEnabled(bool isEnabled)
{
    // The argument false leaves the null check to this line and asks only whether an override has
    // switched ads off.
    if (AreAdsEnabled(false) && adController)
        adController->setSound(isEnabled);
}

void KESAdManager::EnableDemographicAds(bool isEnabled)
{
    // Stored even without a controller, since InitializeAds passes the value on once it has
    // created one.
    demoAdsEnabled = isEnabled;
    if (AreAdsEnabled() && isEnabled)
        adController->allowDemographicAds();
}

void KESAdManager::SetCCPAOptOutStatus(bool userOptedOut)
{
    if (adController && KESUserDataRightsFlagHandler::instance().IsCCPA())
        userOptedOut ? adController->optOutCCPA() : adController->optInCCPA();
}

void KESAdManager::RevokeConsent()
{
    if (adController)
        adController->revokeConsent();
}

int KESAdManager::GetTrackingAuthorizationStatus() const
{
    return AdControl::getTrackingAuthorizationStatus();
}

void KESAdManager::ShowTrackingPopup()
{
    AdControl::showTrackingPopup();
}

void KESAdManager::RegisterOnTrackingPopupCompleteCB(const Listener<>& callback)
{
    // Registering an equal callback again moves it to the end of the list, so it is still called
    // only once.
    std::erase(onTrackingPopupCompleteCB, callback);
    onTrackingPopupCompleteCB.push_back(callback);
}

void KESAdManager::OnTrackingPopupComplete()
{
    // The list is emptied before the calls. A callback that registers again waits for the next
    // popup and doesn't disturb this loop.
    for (const Listener<>& callback : std::exchange(onTrackingPopupCompleteCB, {}))
        callback();
}

// Reports for analytics.

void KESAdManager::OnLogAdData(const AdDataEventArgs& data)
{
    // Text that can't be parsed becomes a null report, which then ends in the same error as a
    // report without an array.
    const Json report = Json::TryParse(data.json).value_or(Json());
    const JsonArray* entries = report["eventdata"].AsArray();
    if (!entries)
        return KESLogger::LogError("Failed to log Ad Data!");
    AdDataEvent event;
    // Text values are taken as they are, and others as their JSON text: a value of 3 is passed on
    // as "3".
    for (const Json& entry : *entries)
        if (const Json& value = entry["value"]; !value.IsNull())
            event.eventdata.emplace_back(entry["key"].TextOr(""), value.TextOr(value.Write()));
    onLogAdData.Trigger(event);
}

void KESAdManager::OnCrashData(const AdCrashDataEventArgs& data)
{
    if (data.key.empty())
        return;
    // The delegate is there, because these reports are subscribed only in the branch of
    // InitializeAds that also uses it.
    adManagerAppDelegate->LogAdCrashData(data);
    onLogCrashData.Trigger(data);
}

void KESAdManager::OnLogEvent(const EventEventArgs& data)
{
    if (data.eventName == "AdImp")
        onLogEventData.Trigger(data);
}

void KESAdManager::OnAdClick(const AdClickEventArgs& data)
{
    // The general click event comes first. ReportVideoClick then gets the same click, whatever
    // type of ad is current.
    World::Guarded("Reporting the click on an ad", [&] { onLogAdClick.Trigger(data); });
    ReportVideoClick(data);
}

} // namespace vorpex

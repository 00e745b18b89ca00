/*
 * Creates the four analytics providers, lists the ones that are switched on, and tells the waiting
 * caller when analytics may begin. InitializeProviders makes three of them at once and asks for
 * the advertising id; HandleAdvertisingId makes the fourth, and CompleteInitializationIfReady then
 * calls the stored listener unless AppsFlyer is still starting. When the ad params arrive,
 * HandleAdParamsReady sets the four enabled flags and runs the same Apply methods again, so these
 * must stay repeatable. The flags are saved and decide at the next start which providers are made.
 * After Stop, the late callbacks for the id and the ad params do nothing.
 */
#include "framework/analytics/DOVStandardAnalyticsManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/device/KESUtilDevice.h"
#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "platform/device/Settings.h"
#include "platform/scene/Describe.h"
#include "services/ads/KESAdManager.h"
#include "services/analytics/providers/KESAppsFlyerProvider.h"
#include "services/analytics/providers/KESFirebaseAnalyticsProvider.h"
#include "services/analytics/providers/KESFlurryAnalyticsProvider.h"
#include "services/analytics/providers/KESTreasureDataAnalyticsProvider.h"
#include "services/web/KESNetworkingManager.h"

#include <algorithm>
#include <utility>

namespace vorpex
{
namespace
{

// ListSaved stores its values under these strings, so a changed string no longer finds what
// earlier runs saved. The last one takes the index of a daily event: index 2, the fourteenth day,
// is stored under "Analytics_Kochava_Fired_Index_2".
constexpr std::string_view TREASURE_DATA_ENABLED_KEY = "TreasureDataEnabled";
constexpr std::string_view FLURRY_DATA_ENABLED_KEY = "FlurryDataEnabled";
constexpr std::string_view FIREBASE_ANALYTICS_ENABLED_KEY = "FirebaseAnalyticsEnabled";
constexpr std::string_view APPSFLYER_ENABLED_KEY = "AppsFlyerEnabled";
constexpr std::string_view APPSFLYER_VQID_EVENT_SENT_KEY = "VQID_Sent_Key";
constexpr std::string_view DAILY_EVENT_FIRED_SAVE_FORMAT_KEY = "Analytics_Kochava_Fired_Index_{0}";

// The columns hold functions instead of values, so an id that becomes known later can still be
// picked up. Until the advertising info is ready, "idfa" reads "n/a".
std::vector<KESTreasureDataAnalyticsProvider::Column> IdentityColumns()
{
    return {
        {"idfa",
         [] { return KESUserDeviceInfo::adInfoReady() ? KESUserDeviceInfo::deviceAdvertisingId() : "n/a"; }},
        {"device_id", [] { return KESUserDeviceInfo::GetAndroidID(); }},
        {"vq_global_id",
         [] { return KESAdManager::instance ? Json(KESAdManager::instance->GetVQXID()) : Json(); }},
    };
}

// A free function bound without an object: it looks up the manager at each impression, so the
// subscription holds no pointer to this manager.
void LogPaidImpression(int lifetimeCount)
{
    DOVStandardAnalyticsManager::LogConversionValue(DOVConversionEventType::PaidInterstitialAndRVImpression,
                                                    lifetimeCount);
}

} // namespace

// The index of a daily event is part of its key in the save, so new ones go last.
DOVStandardAnalyticsManager::DOVStandardAnalyticsManager()
    : dailyEvents{{"FirstDay", 1}, {"SeventhDay", 7}, {"FourteenthDay", 14}, {"ThirtyDay", 30},
                  {"ThirdDay", 3}, {"FifthDay", 5},   {"TenthDay", 10}}
{
}

// Defined here because the header only declares the provider classes, and unique_ptr needs the
// complete types to delete them.
DOVStandardAnalyticsManager::~DOVStandardAnalyticsManager() = default;

// The conversion analytics are made here and not in the constructor, where the virtual
// CreateConversionAnalytics would not yet reach a game's override. ListSaved and
// conversionAnalytics() dereference the result unchecked, so neither may be used before this has
// run.
void DOVStandardAnalyticsManager::OnCreated()
{
    KESAnalyticsManager::OnCreated();
    _conversionAnalytics = CreateConversionAnalytics();
}

void DOVStandardAnalyticsManager::OnDestroyed()
{
    KESTreasureDataAnalyticsProvider::Reset();
    KESFirebaseAnalyticsProvider::Reset();
}

std::unique_ptr<DOVConversionValueAnalytics> DOVStandardAnalyticsManager::CreateConversionAnalytics() const
{
    return std::make_unique<DOVConversionValueAnalytics>();
}

void DOVStandardAnalyticsManager::LogConversionValue(DOVConversionEventType type, int value)
{
    if (const auto manager = dovInstance())
        manager->conversionAnalytics().LogEvent(type, value);
}

void DOVStandardAnalyticsManager::TriggerAttributionUrl(std::string link)
{
    if (link.empty())
        return;
    // With the id "abc", "device_id=device_id&x=1" becomes "device_id=abc&x=1". If the id is not
    // ready, is empty, or tracking is limited, the link is still fetched with its placeholder
    // unchanged.
    if (KESUserDeviceInfo::adInfoReady() && !KESUserDeviceInfo::deviceLatEnabled())
        if (const std::string id = KESUserDeviceInfo::deviceAdvertisingId(); !id.empty())
            link = ReplaceAll(std::move(link), "device_id=device_id", "device_id=" + id);
    KESNetworkingManager::ExecuteAsyncRESTRequest(KESRESTMethod::GET, link, "", {});
}

// The start.

void DOVStandardAnalyticsManager::DoFirstUpdate()
{
    KESAnalyticsManager::DoFirstUpdate();
    // exchange sets the flag and returns its old value, so a first update that is run again does
    // not subscribe a second time, which would count each impression twice.
    if (!std::exchange(hasRegisteredGameSystems, true)) {
        if (KESAdManager::instance)
            KESAdManager::instance->onPaidAdImpression += Bind<&LogPaidImpression>();
        RegisterGameSystemAnalytics();
    }
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&DOVStandardAnalyticsManager::HandleAdParamsReady>(*this));
}

void DOVStandardAnalyticsManager::InitializeProviders(Listener<> onInitialized)
{
    // Stored before any provider is made, because the callbacks of AppsFlyer and of the
    // advertising id both end in CompleteInitializationIfReady, which takes the listener from
    // here.
    onProvidersInitialized = std::move(onInitialized);
    ApplyFlurrySwitch();
    ApplyFirebaseSwitch();
    ApplyAppsFlyerSwitch();
    // Has to follow the Firebase and AppsFlyer switches, since the event goes out through those
    // two providers.
    FireDueDailyEvent();
    KESUserDeviceInfo::GetAdvertisingIdAsync(Bind<&DOVStandardAnalyticsManager::HandleAdvertisingId>(*this));
}

void DOVStandardAnalyticsManager::HandleAdvertisingId(const std::string&)
{
    // The id can arrive after Stop, and going on would make a Treasure Data provider again. The
    // argument is not used: the "idfa" column reads the id from KESUserDeviceInfo.
    if (HasStopped())
        return;
    ApplyTreasureDataSwitch();
    ranProviderInit = true;
    CompleteInitializationIfReady();
}

// Called from several places, in any order; whichever call finds both conditions met releases the
// listener. The member is emptied before the call, so later calls reach an empty listener, and the
// code relies on that doing nothing.
void DOVStandardAnalyticsManager::CompleteInitializationIfReady()
{
    // All other providers are ready as soon as they exist.
    if (ranProviderInit && !(appsFlyerProvider && appsFlyerProvider->IsStarting()))
        std::exchange(onProvidersInitialized, {})();
}

void DOVStandardAnalyticsManager::FireDueDailyEvent()
{
    // Counts dates, not periods of 24 hours: installed at 23:50 and opened at 00:10, the game is
    // on day 1 and "FirstDay" is due.
    const int day =
        KESTimeSpan(KESDateTime::AtLatest(KESAppSessionInfo::freshInstallDateTime), KESDateTime::Now())
            .spanBetweenDates.Days();
    // Only an exact match counts. On day 2 nothing is sent, and a player who stays away on day 3
    // never gets "ThirdDay" later.
    const auto due = std::ranges::find(dailyEvents, day, &DailyAttribution::dayQty);
    if (due == dailyEvents.end() || due->hasBeenSent)
        return;
    if (firebaseAnalyticsProvider)
        firebaseAnalyticsProvider->FireDailyEvent(due->eventName);
    if (appsFlyerProvider)
        appsFlyerProvider->FireDailyEvent(due->eventName);
    // Without either provider the event stays unsent, so another start on the same day can still
    // send it.
    due->hasBeenSent = firebaseAnalyticsProvider || appsFlyerProvider;
}

// The switches.

void DOVStandardAnalyticsManager::HandleAdParamsReady()
{
    if (HasStopped())
        return;
    // Each switch defaults to true, so a param that is absent turns its provider on again, even if
    // an earlier run had saved it as off.
    appsFlyerEnabled = KESAdParams::GetBool("appsflyer", true);
    // Keeps the old value for the comparison below. If it was true and stays true, the switch is
    // not applied here, and HandleAdvertisingId still makes the provider once the id is there.
    const bool wasTreasureDataEnabled =
        std::exchange(treasureDataEnabled, KESAdParams::GetBool("treasuredata", true));
    flurryDataEnabled = KESAdParams::GetBool("flurryEnabled", true);
    firebaseAnalyticsEnabled = KESAdParams::GetBool("firebaseAnalytics", true);

    // A provider that starts here must not release the waiting events to those that are about to go.
    const Listener<> completion = std::exchange(onProvidersInitialized, {});
    ApplyAppsFlyerSwitch();
    if (treasureDataEnabled != wasTreasureDataEnabled) // else it may still be waiting for the advertising id
        ApplyTreasureDataSwitch();
    if (!treasureDataEnabled)
        KESTreasureDataAnalyticsProvider::AnalyticsDisabled();
    ApplyFlurrySwitch();
    ApplyFirebaseSwitch();
    if (!firebaseAnalyticsEnabled)
        KESFirebaseAnalyticsProvider::DisableAnalytics();
    // If AppsFlyer finished starting during the switches, its callback met an empty listener. The
    // check is therefore repeated once the listener is back, or the release would be lost.
    onProvidersInitialized = completion;
    CompleteInitializationIfReady();
}

void DOVStandardAnalyticsManager::Stop()
{
    KESAnalyticsManager::Stop();
    // A call on the object itself, so it must come before the pointer is cleared. The two calls
    // below are static and work even if their provider was never made.
    if (appsFlyerProvider)
        appsFlyerProvider->DisableAnalytics();
    KESFirebaseAnalyticsProvider::DisableAnalytics();
    KESTreasureDataAnalyticsProvider::AnalyticsDisabled();
    // Each may still hold events, a session, or a start that is pending.
    appsFlyerProvider = nullptr;
    firebaseAnalyticsProvider = nullptr;
    flurryDataProvider = nullptr;
    treasureDataProvider = nullptr;
}

void DOVStandardAnalyticsManager::ApplyFlurrySwitch()
{
    if (flurryDataEnabled && !flurryDataProvider)
        flurryDataProvider =
            std::make_unique<KESFlurryAnalyticsProvider>(Settings::Shared().Text("analytics.flurryKey"));
    SetProviderActive(flurryDataProvider.get(), flurryDataEnabled);
}

void DOVStandardAnalyticsManager::ApplyFirebaseSwitch()
{
    if (firebaseAnalyticsEnabled && !firebaseAnalyticsProvider)
        firebaseAnalyticsProvider = std::make_unique<KESFirebaseAnalyticsProvider>();
    SetProviderActive(firebaseAnalyticsProvider.get(), firebaseAnalyticsEnabled);
}

void DOVStandardAnalyticsManager::ApplyAppsFlyerSwitch()
{
    if (appsFlyerEnabled && !appsFlyerProvider) {
        // wasVQIDEventSent comes from the save, so the provider must be made after loading to
        // learn what an earlier run has sent.
        const KESAppsFlyerProvider::Options options{
            .developerKey = Settings::Shared().Text("analytics.appsFlyerKey"),
            .minSecondsBetweenSessions = appsFlyerMinTimeBetweenSessions,
            .wasVQIDEventSent = wasVQIDEventSent};
        appsFlyerProvider = std::make_unique<KESAppsFlyerProvider>(
            options, Bind<&DOVStandardAnalyticsManager::CompleteInitializationIfReady>(*this));
    }
    if (!appsFlyerEnabled && appsFlyerProvider)
        appsFlyerProvider->DisableAnalytics();
    SetProviderActive(appsFlyerProvider.get(), appsFlyerEnabled);
}

void DOVStandardAnalyticsManager::ApplyTreasureDataSwitch()
{
    if (treasureDataEnabled && !treasureDataProvider) {
        const Settings& settings = Settings::Shared();
        treasureDataProvider =
            std::make_unique<KESTreasureDataAnalyticsProvider>(KESTreasureDataAnalyticsProvider::Options{
                .writeKey = settings.Text("analytics.treasureDataKey"),
                .database = settings.Text("analytics.treasureDataDatabase"),
                .table = settings.Text("analytics.treasureDataTable"),
                .sendQueueDelay = uploadEventsEverySecs,
                .alwaysAddParameters = IdentityColumns()});
    }
    SetProviderActive(treasureDataProvider.get(), treasureDataEnabled);
}

// The list holds plain pointers; the unique_ptr members own the providers. As the switches run
// more than once, the Contains check keeps a provider from being listed twice. A switched-off
// provider that was never made arrives as null, which is never in the list, so erasing it changes
// nothing.
void DOVStandardAnalyticsManager::SetProviderActive(KESIAnalyticsProvider* provider, bool isActive)
{
    if (!isActive)
        std::erase(activeProviders, provider);
    else if (!Contains(activeProviders, provider))
        activeProviders.push_back(provider);
}

// The event-data service.

const std::string& DOVStandardAnalyticsManager::treasureDataUdid()
{
    return KESTreasureDataAnalyticsProvider::GetTreasureDataUdid();
}

std::string DOVStandardAnalyticsManager::treasureDataSessionId() const
{
    return treasureDataProvider ? treasureDataProvider->GetCurentTreasureDataSession() : "";
}

void DOVStandardAnalyticsManager::OnAppPause()
{
    if (treasureDataProvider)
        treasureDataProvider->OnAppPause();
}

void DOVStandardAnalyticsManager::OnAppResume()
{
    if (treasureDataProvider)
        treasureDataProvider->OnAppResume();
}

void DOVStandardAnalyticsManager::PopulateAllTreasureDataParameters(JsonObject& params)
{
    // Numbers the events 0, 1, 2 and so on. The counter is not saved, so it begins at 0 again with
    // each new manager.
    params["eventsequence"] = eventSequence++;
    params["td_locale_country"] = KESUtil::GetCountryCode(false);
    params["td_locale_lang"] = AndroidServices::Current().LocaleLanguage();
}

// The save.

void DOVStandardAnalyticsManager::ListSaved(Saved& save)
{
    save(TREASURE_DATA_ENABLED_KEY, treasureDataEnabled, true);
    save(FLURRY_DATA_ENABLED_KEY, flurryDataEnabled, true);
    for (std::size_t i = 0; i < dailyEvents.size(); ++i) {
        // The copy lets a load fill in its value without overwriting the member. If "FirstDay"
        // went out in this run and the save still says false, true combined with false stays true.
        // On saving, the copy comes back as it was.
        bool hasBeenSent = dailyEvents[i].hasBeenSent;
        save(Format(DAILY_EVENT_FIRED_SAVE_FORMAT_KEY, i), hasBeenSent);
        // When the first update is tried again, what it has sent stays sent.
        dailyEvents[i].hasBeenSent |= hasBeenSent;
    }
    save(FIREBASE_ANALYTICS_ENABLED_KEY, firebaseAnalyticsEnabled, true);
    save(APPSFLYER_ENABLED_KEY, appsFlyerEnabled, true);
    save(APPSFLYER_VQID_EVENT_SENT_KEY, wasVQIDEventSent);
    save(*_conversionAnalytics);
}

void DOVStandardAnalyticsManager::SaveMyData(KESIStorageWriter& writer)
{
    // Both steps must come before the base call, which writes the values of ListSaved. Without an
    // AppsFlyer provider, wasVQIDEventSent keeps its loaded value, so the flag is not lost while
    // the service is off.
    if (treasureDataProvider)
        treasureDataProvider->SerializeTreasureDataToPrefs();
    if (appsFlyerProvider)
        wasVQIDEventSent = appsFlyerProvider->appsFlyerVQIDEventSent();
    KESISaveable::SaveMyData(writer);
}

void DOVStandardAnalyticsManager::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, uploadEventsEverySecs, appsFlyerMinTimeBetweenSessions);
}

} // namespace vorpex

// The parameters that every event of the event-data service carries.
#include "game/analytics/BubbleAnalyticsManager.h"

#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/device/KESUtilDevice.h"
#include "core/remote/FirebaseRemoteConfig.h"
#include "core/time/KESDateTime.h"
#include "framework/goals/DOVGoalsManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/base/Culture.h"
#include "services/abtests/KESABTestManager.h"
#include "services/ads/KESAdManager.h"
#include "services/analytics/providers/KESAppsFlyerProvider.h"
#include "services/analytics/providers/KESTreasureDataAnalyticsProvider.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"

namespace vorpex
{

// Whether a value is a number or its text is a contract with the reports, key by key.
namespace
{

// The id and date of the previous session go in together or not at all. A default DateTime means
// that no first session is known, and first_time_played is then left out.
void AddSessionHistory(JsonObject& params, const KESTreasureDataAnalyticsProvider& provider)
{
    using DateTimeExtensions::SecondsSinceEpoch;
    if (!provider.previousTDSessionId().empty()) {
        params["previous_session_id"] = provider.previousTDSessionId();
        params["previous_session_date"] = ToText(SecondsSinceEpoch(provider.previousTDSessionDate()));
    }
    if (provider.firstTDSessionDate() != DateTime())
        params["first_time_played"] = SecondsSinceEpoch(provider.firstTDSessionDate());
}

void AddDevice(JsonObject& params)
{
    if (const auto screen = KESAppScreenManager::instance)
        params["device_orientation"] = screen->isPortrait() ? "portrait" : "landscape";
    params["device_width"] = ToText(KESScreen::width());
    params["device_height"] = ToText(KESScreen::height());
    params["device_ram"] = ToText(KESUtil::GetDeviceRAMSize());
    params["game_version"] = KESUtil::versionFull();
    // The invariant culture keeps the format the same whatever the device's language is, and HH is
    // the 24-hour clock: nine in the evening ends in 21:00:00. The text carries no time zone.
    params["parameter_localtime"] =
        Culture::Invariant().FormatDate(KESDateTime::Now(), "MM/dd/yyyy HH:mm:ss");
    params["device_isandroidgo"] = ToText(KESUtil::IsAndroidGoDevice());
    // An id already in params wins, for instance one that the base class put there before this
    // ran; this one only fills a gap.
    if (!KESUserDeviceInfo::GetAndroidID().empty() && !params.contains("device_id"))
        params["device_id"] = KESUserDeviceInfo::GetAndroidID();
}

void AddUserSettings(JsonObject& params)
{
    const BubbleUserSettings& settings = BubbleUserSettings::instance();
    params["setting_sounds"] = ToText(settings.areSoundsEnabled);
    params["setting_music"] = ToText(settings.isMusicEnabled);
    params["setting_symbol"] = ToText(settings.areBubbleSymbolsEnabled);
}

// An empty text leaves params as it was, so a value already under the key stays.
// AddRemoteTestBuckets relies on this.
void AddUnlessEmpty(JsonObject& params, std::string_view key, std::string text)
{
    if (!text.empty())
        params[key] = std::move(text);
}

// The tracking flag needs only the device's ad info and goes out even without an ad manager; the
// authorization status needs both, and the rest needs the manager alone. The flag is turned round:
// a device that limits tracking reports false.
void AddAdvertising(JsonObject& params)
{
    // Despite its name, the reports read this as "may be tracked".
    if (KESUserDeviceInfo::adInfoReady())
        params["limit_ad_tracking"] = ToText(!KESUserDeviceInfo::deviceLatEnabled());
    const Ref<KESAdManager> ads = KESAdManager::instance;
    if (!ads)
        return;
    if (KESUserDeviceInfo::adInfoReady())
        params["ad_user_tracking_status"] = ads->GetTrackingAuthorizationStatus();
    params["ads_shown_today"] = ToText(ads->adsShownToday);
    params["ads_shown_this_session"] = ToText(ads->adsShownInSession);
    params["setting_adversion"] = ads->GetAdControlVersion();
    AddUnlessEmpty(params, "setting_adnet", ads->GetLastAdNets().value_or(""));
    AddUnlessEmpty(params, "demo_gender_2", ads->GetDemographicGender());
    AddUnlessEmpty(params, "demo_age_range_2", ads->GetDemographicAgeRange());
}

// The opt-out is looked up only for players under CCPA. Everyone else is reported as GDPRConsent,
// whatever they may have answered.
const char* DataRights()
{
    const KESUserDataRightsFlagHandler& rights = KESUserDataRightsFlagHandler::instance();
    if (!rights.IsCCPA())
        return "GDPRConsent";
    return rights.CCPA_HasUserOptedOut() ? "CCPAOptOut" : "CCPAOptIn";
}

// Every value here goes out as text, the counts included.
void AddGoals(JsonObject& params, const DOVGoalsManager& goals)
{
    params["progression_goalscompletedeasy"] = ToText(goals.numEasyGoalsWon);
    params["progression_goalscompletedmedium"] = ToText(goals.numMediumGoalsWon);
    params["progression_goalscompletedhard"] = ToText(goals.numHardGoalsWon);
    params["progression_goalsreplaced"] = ToText(goals.numTotalGoalsSkipped());
    params["progression_goalscompletedtotal"] = ToText(goals.numTotalGoalsWon());
    params["setting_goalnotifications"] = ToText(goals.goalNotificationsEnabled);
    params["progression_goalscompletedbonus"] = ToText(goals.numTimesBonusEarned);
}

void AddProgress(JsonObject& params, const BubbleGameLogic& session)
{
    const BubbleLevelSagaData& saga = session.LevelSagaData();
    // The session counts levels from 0 and the reports from 1: a highest index of 12 is reported
    // as 13.
    params["stat_highestlevel"] = session.HighestUnlockedLevelIndex() + 1;
    // Both averages are per completed game. With none completed they are left out, which also
    // avoids a division by zero. The casts keep the fraction: 25 stars in 10 games give 2.5.
    if (saga.GetTotalCompletedGames() > 0) {
        const auto games = static_cast<float>(saga.GetTotalCompletedGames());
        params["stat_avg_stars"] = static_cast<float>(saga.GetTotalStarCountForAllLevels()) / games;
        params["stat_average_shots_left"] = static_cast<float>(saga.GetTotalShotsLeft()) / games;
    }
    params["parameter_currentlevel"] = session.LevelIndex() + 1;
}

void AddInventory(JsonObject& params, BubbleInventoryManager& inventory)
{
    // The empty prefix leaves the names bare. With no unlimited booster running, the key is still
    // there, with an empty text.
    params["parameter_unlimited_booster_type"] = BubbleAnalyticsManager::GetItemTypesClaimedJoinedString(
        inventory.GetCurrentInfinitePreLevelBoosters(), "");
    params["stat_powerup_used"] = inventory.lifetimePowerupsUsed;
    params["stat_powerup_claimed"] = inventory.lifetimePowerupsClaimed;
    params["stat_booster_used"] = inventory.lifetimePreLevelBoostersUsed;
    params["stat_booster_claimed"] = inventory.lifetimePreLevelBoostersClaimed;
    BubbleAnalyticsManager::PopulateUnlimitedBoosterParameters(params);

    using Booster = BubblePreLevelBoosterType;
    // Boosters and coins are reported as text, but the power-up charges below as numbers.
    const auto owned = [&](Booster type) { return ToText(inventory.GetCountForPreLevelBoosterType(type)); };
    params["inv_currency"] = ToText(inventory.GetCurrentCoinCount());
    params["inv_third_bubble_swap"] = owned(Booster::ThirdBubbleSwap);
    params["inv_populate_bomb"] = owned(Booster::PopulateBombs);
    params["inv_populate_fireflies"] = owned(Booster::FireFlies);
    params["inv_extra_shots"] = owned(Booster::ExtraShots);
    params["inv_sideways"] = inventory.GetCurrentPowerUpChargeCount(BulletBubbleType::Sideways);
    params["inv_rainbow"] = inventory.GetCurrentPowerUpChargeCount(BulletBubbleType::Rainbow);
    params["inv_glitter"] = inventory.GetCurrentPowerUpChargeCount(BulletBubbleType::Glitter);
    params["inv_fireball"] = inventory.GetCurrentPowerUpChargeCount(BulletBubbleType::Fireball);
}

/// Tests that the remote configuration runs. The first takes the place of the A/B test manager's bucket.
void AddRemoteTestBuckets(JsonObject& params)
{
    // A key without a remote value yields the empty default and is skipped, so a bucket already in
    // params survives.
    for (const char* key : FirebaseRemoteConfig::ABTEST_BUCKET_KEYS)
        AddUnlessEmpty(params, key, FirebaseRemoteConfig::Shared().GetRemoteConfigValueString(key, ""));
}

} // namespace

// The order matters where two steps write the same key. The base class comes first, because
// AddDevice keeps a device_id that it finds. The remote test buckets come after KESABTestManager,
// because the later value wins. The optional managers are tested one by one, so a missing one
// costs only its own keys.
void BubbleAnalyticsManager::PopulateAllTreasureDataParameters(JsonObject& params)
{
    DOVStandardAnalyticsManager::PopulateAllTreasureDataParameters(params);
    if (treasureDataProvider)
        AddSessionHistory(params, *treasureDataProvider);
    AddDevice(params);
    if (appsFlyerProvider)
        params["AppsFlyerId"] = appsFlyerProvider->GetAppsFlyerId();
    AddUserSettings(params);
    AddAdvertising(params);
    params["parameter_data_rights"] = DataRights();
    if (DOVGoalsManager::instance)
        AddGoals(params, *DOVGoalsManager::instance);

    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    if (session)
        AddProgress(params, *session);
    if (BubbleInventoryManager::instance)
        AddInventory(params, *BubbleInventoryManager::instance);
    if (KESABTestManager::instance)
        KESABTestManager::instance->PopulateTreasureDataParameters(params);
    if (session)
        params["parameter_dynamic_difficulty_enabled"] = ToText(session->DynamicDifficultyEnabled());
    AddRemoteTestBuckets(params);
}

// Looks up the inventory itself, so it can also be called apart from AddInventory, for an event
// that needs only these keys.
void BubbleAnalyticsManager::PopulateUnlimitedBoosterParameters(JsonObject& params)
{
    const Ref<BubbleInventoryManager> inventory = BubbleInventoryManager::instance;
    if (!inventory)
        return;
    // The names become part of the keys: extra_shots gives
    // parameter_unlimited_extra_shots_duration and parameter_unlimited_extra_shots_time_left. A
    // booster that isn't in this table isn't reported by either loop.
    constexpr std::pair<BubblePreLevelBoosterType, std::string_view> BOOSTERS[] = {
        {BubblePreLevelBoosterType::ThirdBubbleSwap, "third_bubble_swap"},
        {BubblePreLevelBoosterType::ExtraShots, "extra_shots"},
        {BubblePreLevelBoosterType::PopulateBombs, "populate_bombs"},
        {BubblePreLevelBoosterType::FireFlies, "populate_fireflies"},
    };
    // A negative number leaves the key out, while zero is reported. The value goes out as text
    // with two decimals, so 30 minutes become 30.00.
    for (const auto& [type, name] : BOOSTERS)
        if (const int minutes = inventory->GetTotalMinutesDurationForUnlimitedBooster(type); minutes >= 0)
            params[Format("parameter_unlimited_{0}_duration", name)] = Format("{0:F2}", minutes);
    // The time left is tested apart from the duration, so one key can be there without the other.
    // Dividing by 60.0 turns seconds into minutes with a fraction: 90 seconds become 1.50, where a
    // whole-number division would lose the half.
    for (const auto& [type, name] : BOOSTERS)
        if (const int seconds = inventory->GetTotalSecondsRemainingForUnlimitedBooster(type); seconds >= 0)
            params[Format("parameter_unlimited_{0}_time_left", name)] = Format("{0:F2}", seconds / 60.0);
}

} // namespace vorpex

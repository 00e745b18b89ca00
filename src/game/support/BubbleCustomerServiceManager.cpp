/*
 * Collects what the support desk should know about the player and connects the desk with the
 * game's screens. On the first update the metadata is handed over in three lists, for the game,
 * the ads and the remote tests, and then the unread messages are asked for. An entry is a key with
 * a function that gives its text: some read the game's state whenever they are called, others hold
 * a text fixed when the list was built. The latter change only when UpdateMetaData runs again.
 */
#include "game/support/BubbleCustomerServiceManager.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/remote/FirebaseRemoteConfig.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/data/BubblePowerUpDefinitionData.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"
#include "game/ui/BubbleUIManager.h"
#include "services/ads/KESAdManager.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleCustomerServiceManager);

namespace
{

using MetaDataEntry = KESCustomerServiceManager::MetaDataEntry;
using MetaDataList = KESCustomerServiceManager::MetaDataList;

constexpr const char* POWER_UPS_FAQ = "3450";

template <class Type> struct SupportItem {
    const char* key;
    const char* abbreviation;
    Type type;
};

// A row's key names its own metadata entry and its abbreviation appears in the inventory line, so
// a new row shows up in both.
constexpr SupportItem<BulletBubbleType> SUPPORT_POWER_UPS[] = {
    {"Radius Power Up", "R", BulletBubbleType::Radius},
    {"Laser Power Up", "L", BulletBubbleType::Laser},
    {"Rainbow Power Up", "RBW", BulletBubbleType::Rainbow},
    {"Sideways Power Up", "SW", BulletBubbleType::Sideways},
    {"Glitter Power Up", "G", BulletBubbleType::Glitter},
    {"Fireball Power Up", "FB", BulletBubbleType::Fireball},
};

constexpr SupportItem<BubblePreLevelBoosterType> SUPPORT_BOOSTERS[] = {
    {"Pre Level Extra Shots Booster", "PLES", BubblePreLevelBoosterType::ExtraShots},
    {"Pre Level Third Bubble Swap Booster", "PLTBS", BubblePreLevelBoosterType::ThirdBubbleSwap},
    {"Pre Level Populate Bombs Booster", "PLPB", BubblePreLevelBoosterType::PopulateBombs},
    {"Pre Level Populate Fireflies Booster", "PLPF", BubblePreLevelBoosterType::FireFlies},
};

// The value is turned into text here and the function returns that copy, so later changes of the
// value don't show.
MetaDataEntry Snapshot(std::string key, const FormatArgument& value)
{
    return {std::move(key), [text = ToText(value)] { return text; }};
}

/// "2.5 / 40".
std::string ChargeText(BulletBubbleType type)
{
    const BubblePowerUpItemData* powerUp = BubbleInventoryManager::instance->GetPowerUpDataForType(type);
    // Without the power-up or its definition the text is empty. The needed charge is looked up for
    // the current level, so the second number can change between levels.
    if (!powerUp || !powerUp->powerUpDefinitionData())
        return {};
    return Format("{0} / {1}", powerUp->currentChargeProgress,
                  powerUp->powerUpDefinitionData()->chargeNeeded(BubbleGameLogic::instance->LevelIndex()));
}

/// "C: 200, R: 1, L: 0, …".
std::string InventoryLine()
{
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    std::string line = Format("C: {0}", inventory.GetCurrentCoinCount());
    for (const auto& powerUp : SUPPORT_POWER_UPS)
        line +=
            Format(", {0}: {1}", powerUp.abbreviation, inventory.GetCurrentPowerUpChargeCount(powerUp.type));
    for (const auto& booster : SUPPORT_BOOSTERS)
        line += Format(", {0}: {1}", booster.abbreviation,
                       inventory.GetCountForPreLevelBoosterType(booster.type));
    return line;
}

/// The player's buckets in the tests that the remote configuration runs.
MetaDataList RemoteTestMetaData()
{
    MetaDataList entries;
    for (const std::string key : FirebaseRemoteConfig::ABTEST_BUCKET_KEYS) {
        // An empty string is the default for a key without a value, so tests without a bucket are
        // left out.
        const std::string bucket = FirebaseRemoteConfig::Shared().GetRemoteConfigValueString(key, "");
        if (!bucket.empty())
            entries.push_back(Snapshot("Firebase " + key, bucket));
    }
    return entries;
}

} // namespace

void BubbleCustomerServiceManager::OnCreated()
{
    // The base class sets itself up before this object is registered as its event handler.
    KESCustomerServiceManager::OnCreated();
    SetEventHandler(*this);
}

void BubbleCustomerServiceManager::DoFirstUpdate()
{
    UpdateMetaData();
    RefreshBadge();
}

void BubbleCustomerServiceManager::UpdateMetaData()
{
    UpdateMetaData(GameMetaData());
    UpdateMetaData(KESAdManager::GetAdMetaData());
    UpdateMetaData(RemoteTestMetaData());
}

KESCustomerServiceManager::MetaDataList BubbleCustomerServiceManager::GameMetaData()
{
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    // Levels are counted from 0 in the game and from 1 for the desk, so index 11 is reported as
    // 12.
    MetaDataList entries = {
        {"Sounds Enabled", [] { return YesOrNo(BubbleUserSettings::instance().areSoundsEnabled); }},
        {"Music Enabled", [] { return YesOrNo(BubbleUserSettings::instance().isMusicEnabled); }},
        {"Last Level Played", [] { return ToText(BubbleGameLogic::instance->LevelIndex() + 1); }},
        {"Highest Level Unlocked",
         [] { return ToText(BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1); }},
        Snapshot("Coins", inventory.GetCurrentCoinCount()),
        {"Radius Power Up Charge", [] { return ChargeText(BulletBubbleType::Radius); }},
        {"Laser Power Up Charge", [] { return ChargeText(BulletBubbleType::Laser); }},
    };
    for (const auto& powerUp : SUPPORT_POWER_UPS)
        entries.push_back(Snapshot(powerUp.key, inventory.GetCurrentPowerUpChargeCount(powerUp.type)));
    for (const auto& booster : SUPPORT_BOOSTERS)
        entries.push_back(Snapshot(booster.key, inventory.GetCountForPreLevelBoosterType(booster.type)));
    // Passed as a function, this line is put together when it is read. Its counts can therefore be
    // newer than the fixed ones above.
    entries.emplace_back("Player Inventory", &InventoryLine);
    entries.emplace_back("Environment",
                         [] { return ToText(KESAppManager::ENV) + (KESAppManager::DEBUG ? " Debug" : ""); });
    return entries;
}

void BubbleCustomerServiceManager::ShowPowerupsFAQ()
{
    // With that option Android would end the game as soon as the desk's screen covers it.
    if (KESUtil::IsDontKeepActivitiesEnabled())
        return BubbleUIManager::gameInstance()->ShowDisableDontKeepActivitiesPrompt();
    ShowFaqPage(POWER_UPS_FAQ);
    BubbleAudioHooks::instance().windowInSound.Play();
}

void BubbleCustomerServiceManager::RefreshBadge()
{
    // The count isn't returned here; it goes to the bound handler.
    GetUnreadMessagesCount(
        Bind<&BubbleCustomerServiceManager::HandleOnCustomerServiceResponseReceived>(*this));
}

void BubbleCustomerServiceManager::UpdateBadging(bool show)
{
    // Without a game UI the call has no effect, and the wanted state isn't kept for later.
    if (const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance())
        ui->UpdateCustomerServiceBadging(show);
}

} // namespace vorpex

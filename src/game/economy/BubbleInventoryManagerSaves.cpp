// The inventory's part of the save, and what older versions stored elsewhere.
#include "game/economy/BubbleInventoryManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/device/KESUtilDevice.h"
#include "core/time/KESDateTime.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/data/BubbleDefinitions.h"
#include "game/economy/BubbleUtility.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace vorpex
{

// Writes item records, limited-time dates, usage and lifetime counters and the state of a running
// level to the save, and reads them back. Both directions build their keys from the same
// templates, so changing one cuts players off from what they have stored. Loading depends on its
// order: records come first, then coins and records from older keys are moved in, then the counts
// are limited, and the level state follows. Gifts for players of older versions are separate calls
// that need the loaded records and flags.
constexpr std::string_view KEY_ITEM = "ITEM_{0}";
constexpr std::string_view KEY_END_DATE = "ITEM_LIMITED_TIME_DATE_{0}";
constexpr std::string_view KEY_TOTAL_DURATION = "ITEM_LIMITED_TIME_TOTAL_DURATION_{0}";
constexpr std::string_view KEY_POWER_UPS_USED = "PowerupAnalytics";
constexpr std::string_view KEY_PURCHASE_LEVEL = "BOOSTER_PURCHASE_LEVEL_INDEX_{0}";
constexpr std::string_view KEY_UNLIMITED_IN_GAME = "UNLIMITED_BOOSTER_ACTIVE_IN_GAME_{0}";
constexpr std::string_view KEY_CLAIMED_IN_GAME = "POWERUP_CLAIMED_IN_GAME_{0}";
// The legacy keys are only read here and never written. They let a save from an older version be
// carried over.
constexpr std::string_view LEGACY_KEY_COINS = "SoftCurrencyAmount";
constexpr std::string_view LEGACY_KEY_POWER_UPS = "PlayerPowerups";
constexpr std::string_view LEGACY_KEY_BOOSTERS = "PlayerBoosters";

// Purchase levels are saved and loaded by this list, not by the records. A new booster type
// missing here would lose its purchase level on the next load.
constexpr BubblePreLevelBoosterType ALL_BOOSTERS[] = {
    BubblePreLevelBoosterType::ThirdBubbleSwap, BubblePreLevelBoosterType::ExtraShots,
    BubblePreLevelBoosterType::PopulateBombs, BubblePreLevelBoosterType::FireFlies};

// Pairs each key with a pointer to a member, so saving and loading run over the same rows. A new
// lifetime counter needs only a row here.
constexpr struct {
    std::string_view key;
    int BubbleInventoryManager::* counter;
} LIFETIME_COUNTERS[] = {
    {"LIFETIME_POWERUPS_USED", &BubbleInventoryManager::lifetimePowerupsUsed},
    {"LIFETIME_POWERUPS_CLAIMED", &BubbleInventoryManager::lifetimePowerupsClaimed},
    {"LIFETIME_PRE_LEVEL_BOOSTERS_USED", &BubbleInventoryManager::lifetimePreLevelBoostersUsed},
    {"LIFETIME_PRE_LEVEL_BOOSTERS_CLAIMED", &BubbleInventoryManager::lifetimePreLevelBoostersClaimed},
};

void BubbleInventoryManager::SaveMyData(KESIStorageWriter& writer)
{
    for (const int itemID : GetAllItemIDs()) {
        // Loading skips negative IDs too, so no key is ever built from one.
        if (itemID < 0)
            continue;
        if (BubbleInventoryItemDataBase* record = FindRecord(itemID))
            writer.SaveMyDataWithPrefix(*record, Format(KEY_ITEM, itemID));
        // Dates and durations are written only where an entry exists. Loading fills the gaps with
        // a default DateTime and -1.
        if (const auto end = inventoryItemLimitedTimeDateDict.find(itemID);
            end != inventoryItemLimitedTimeDateDict.end())
            writer.SetDateTime(Format(KEY_END_DATE, itemID), end->second);
        if (const auto total = currentUnlimitedItemTotalDurationDict.find(itemID);
            total != currentUnlimitedItemTotalDurationDict.end())
            writer.SetInt(Format(KEY_TOTAL_DURATION, itemID), total->second);
    }

    writer.SetString(KEY_POWER_UPS_USED, BubbleUtility::SerializeObject(powerUpUsageCountDict));
    for (const BubblePreLevelBoosterType type : ALL_BOOSTERS) {
        const auto purchase = boosterLastPurchaseLevelIndex.find(type);
        // The -1 means never bought and is also the default when loading, so a missing key and an
        // unbought booster read the same.
        writer.SetInt(Format(KEY_PURCHASE_LEVEL, type),
                      purchase == boosterLastPurchaseLevelIndex.end() ? -1 : purchase->second);
    }
    // This state belongs to a running level, so a save made between levels does not write it.
    if (BubbleGameLogic::instance && BubbleGameLogic::instance->IsGameInProgress()) {
        ForEachPreLevelBoosterType([&](BubblePreLevelBoosterType type) {
            // Writes false as well as true, because MigrateLimitedTime looks at whether the key is
            // present, not at its value.
            writer.SetBool(Format(KEY_UNLIMITED_IN_GAME, type),
                           currentUnlimitedBoostersForGameInProgress.contains(type));
        });
        for (const auto& [type, amount] : powerUpsClaimedThisLevel)
            writer.SetInt(Format(KEY_CLAIMED_IN_GAME, type), amount);
    }
    for (const auto& [key, counter] : LIFETIME_COUNTERS)
        writer.SetInt(key, this->*counter);
}

void BubbleInventoryManager::LoadMyData(KESIStorageReader& reader)
{
    // Drops the current records before reading, so a record pointer fetched before a load must not
    // be used as the inventory's record afterwards.
    inventoryItemDataDict.clear();
    currentUnlimitedItemTotalDurationDict.clear();
    for (const int itemID : GetAllItemIDs()) {
        if (itemID < 0)
            continue;
        reader.LoadMyDataWithPrefix(RecordOf(itemID), Format(KEY_ITEM, itemID));
        inventoryItemLimitedTimeDateDict[itemID] =
            reader.GetDateTime(Format(KEY_END_DATE, itemID), DateTime());
        // Every item gets an entry, -1 when nothing was saved, so a later lookup finds that value
        // instead of no entry.
        currentUnlimitedItemTotalDurationDict[itemID] =
            reader.GetCount(Format(KEY_TOTAL_DURATION, itemID), -1);
        // Needs this item's record and date in place already: it rewrites the date and may clear
        // isCurrentlyActive, which reading the record afterwards would overwrite.
        MigrateLimitedTime(itemID, reader);
    }
    // Both migrations can change counts, so they have to run before the limits below are applied.
    MigrateCurrencyData(reader);
    MigrateLegacyRecords(reader);
    // Older versions allowed more than an item's maximum, and nobody loses those; but never this many.
    constexpr int MOST_EVER_OWNED = 100'000;
    // The upper limit is the larger of the two values. With an item maximum of 99, a stored 250
    // stays 250, 2,000,000 becomes 100,000 and -3 becomes 0.
    for (const auto& [itemID, record] : inventoryItemDataDict)
        record->itemCount =
            std::clamp(record->itemCount, 0, std::max(GetMaxCountForItemID(itemID), MOST_EVER_OWNED));

    // If the text cannot be read as a dictionary, the counts in memory stay as they are.
    if (const auto used =
            BubbleUtility::DeserializeObject<BulletBubbleType>(reader.GetString(KEY_POWER_UPS_USED))) {
        powerUpUsageCountDict.clear();
        for (const auto& [type, count] : *used)
            powerUpUsageCountDict[type] = std::clamp(count.IntOr(0), 0, KESIStorageReader::MAX_COUNT);
    }
    // The bare index has an effect: it creates the entry if it is missing and leaves an existing
    // count alone.
    ForEachPowerUpType([this](BulletBubbleType type) { powerUpUsageCountDict[type]; });

    boosterLastPurchaseLevelIndex.clear();
    for (const BubblePreLevelBoosterType type : ALL_BOOSTERS)
        boosterLastPurchaseLevelIndex[type] = reader.GetCount(Format(KEY_PURCHASE_LEVEL, type), -1);
    currentUnlimitedBoostersForGameInProgress.clear();
    // Brings back what was unlimited when the level began, so a booster whose time ran out while
    // the app was closed stays free for that level.
    ForEachPreLevelBoosterType([&](BubblePreLevelBoosterType type) {
        if (reader.GetBool(Format(KEY_UNLIMITED_IN_GAME, type), false))
            currentUnlimitedBoostersForGameInProgress.insert(type);
    });
    ForEachPowerUpType([&](BulletBubbleType type) {
        // A count of 0 makes no entry, which reads the same, since the getter returns 0 for a
        // missing one.
        if (const int amount = reader.GetCount(Format(KEY_CLAIMED_IN_GAME, type)); amount > 0)
            powerUpsClaimedThisLevel[type] = amount;
    });
    for (const auto& [key, counter] : LIFETIME_COUNTERS)
        this->*counter = reader.GetCount(key);
}

void BubbleInventoryManager::MigrateLimitedTime(int itemID, KESIStorageReader& reader)
{
    // A reference into the dictionary, so assigning to it below changes the stored date.
    DateTime& end = inventoryItemLimitedTimeDateDict[itemID];
    // Only dates stored in local time are converted. An end at 15:00 with the clock last read at
    // 14:00 becomes one hour from now in UTC. If no clock reading was saved, the current local
    // time stands in for it.
    if (end.GetKind() != DateTime::Kind::Local)
        return;
    // The player may have changed the time zone since. So what was left at the last save is left now.
    end = KESDateTime::UtcNow() + (end - reader.GetDateTime("ClockLastRead", KESDateTime::Now()));
    // What was unlimited also counted as chosen, and would take one of the stock now.
    const BubblePreLevelBoosterType type = GetPreLevelBoosterTypeForItemID(itemID);
    // With the key present, the save already tells unlimited from chosen, and the choice is left
    // alone.
    if (!reader.HasKey(Format(KEY_UNLIMITED_IN_GAME, type)))
        if (BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type))
            booster->isCurrentlyActive = false;
}

void BubbleInventoryManager::MigrateCurrencyData(KESIStorageReader& reader)
{
    // The presence of the count decides, not its value: a player who has spent everything keeps 0
    // coins and is not given the starting amount again. The key joins prefix and field name
    // directly, as in ITEM_1ITEM_COUNT for ID 1.
    if (reader.HasKey(Format(KEY_ITEM, CoinItemId()) + "ITEM_COUNT"))
        return;
    if (reader.HasKey(LEGACY_KEY_COINS)) {
        SetCoinCount(reader.GetInt(LEGACY_KEY_COINS, DEFAULT_STARTING_COIN_COUNT));
        return;
    }
    // Reached only when neither the new nor the old key exists, so the starting coins are logged
    // as earned here and not for carried-over balances.
    SetCoinCount(DEFAULT_STARTING_COIN_COUNT);
    LogAnalyticsEvent(BubbleAnalyticEvents::CurrencyEarned(
        DEFAULT_STARTING_COIN_COUNT, KESAppSessionInfo::isFreshInstall ? "NewUserRewards" : "UserMigration"));
}

/// `{ "Radius": "{ … an older record … }", … }`.
template <class Type> static void ForEachLegacyRecord(const std::string& text, const auto& visit)
{
    const auto records = BubbleUtility::DeserializeObject<Type>(text);
    if (!records)
        return;
    // Each value is text that itself holds a record. A value of another kind is skipped, and the
    // remaining ones are still visited.
    for (const auto& [type, record] : *records)
        if (record.AsText())
            visit(type, *record.AsText());
}

void BubbleInventoryManager::MigrateLegacyRecords(KESIStorageReader& reader)
{
    ForEachLegacyRecord<BulletBubbleType>(
        reader.GetString(LEGACY_KEY_POWER_UPS), [this](auto type, auto& text) {
            // The lookup finds only records that exist, so this has to run after the loop that
            // creates them. Old entries for types without a record are dropped.
            if (BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type))
                powerUp->MigrateLoadFromJSON(text);
        });
    ForEachLegacyRecord<BubblePreLevelBoosterType>(
        reader.GetString(LEGACY_KEY_BOOSTERS), [this](auto type, auto& text) {
            if (BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type))
                booster->MigrateLoadFromJSON(text);
        });
}

// Gifts for players who come from a version without power-ups or boosters.

constexpr std::string_view POWERUP_RELEASE_VERSION = "1.5.0";
constexpr std::string_view BOOSTER_RELEASE_VERSION = "1.5.0";

// Compares part by part as numbers, so 1.9.0 is older than 1.10.0, which a plain text comparison
// would get wrong. Missing or unreadable parts count as 0, which makes 1.5 equal to 1.5.0, and
// equal versions are not older.
static bool IsOlder(std::string_view version, std::string_view than)
{
    const std::vector<std::string> parts = Split(version, '.');
    const std::vector<std::string> otherParts = Split(than, '.');
    for (std::size_t i = 0; i < std::max(parts.size(), otherParts.size()); ++i) {
        const int part = i < parts.size() ? ParseInt(parts[i]).value_or(0) : 0;
        const int otherPart = i < otherParts.size() ? ParseInt(otherParts[i]).value_or(0) : 0;
        if (part != otherPart)
            return part < otherPart;
    }
    return false;
}

bool BubbleInventoryManager::WasUpdatedFromBefore(std::string_view version) const
{
    const std::string& previous = KESAppSessionInfo::lastAppVersionRan;
    // For 1.5.0, a move from 1.4.2 to 1.6.0 gives true and one from 1.5.0 to 1.6.0 gives false.
    // The check for an empty previous version is needed because IsOlder would read it as 0 and
    // treat a first run as an update.
    return !IsOlder(KESUtil::versionFull(), version) && !previous.empty() && IsOlder(previous, version);
}

void BubbleInventoryManager::AwardPowerUpsForMigratedUsers()
{
    if (!WasUpdatedFromBefore(POWERUP_RELEASE_VERSION) || !BubbleGameLogic::instance)
        return;
    ForEachPowerUpType([this](BulletBubbleType type) {
        const auto* definition = GetPowerUpDataForType(type)->powerUpDefinitionData();
        // levelUnlocked is one higher than the level index, so a value of 10 qualifies from index
        // 9 on. Repeated runs give nothing more, because HandlePowerUpUnlocked checks its own
        // flag.
        if (definition &&
            definition->levelUnlocked - 1 <= BubbleGameLogic::instance->HighestUnlockedLevelIndex())
            HandlePowerUpUnlocked(type);
    });
}

void BubbleInventoryManager::AwardBoostersForMigratedUsers()
{
    if (!WasUpdatedFromBefore(BOOSTER_RELEASE_VERSION))
        return;
    ForEachPreLevelBooster([this](BubblePreLevelBoosterItemData& booster) {
        // Everyone gets each gift once: here, or with the introduction that is still to come.
        const BubblePreLevelBoosterType type = booster.boosterType;
        // With levelToEnable 10, a player at index 9 is left to the introduction, one at index 12
        // has passed it and gets the gift here, and one at index 5 will meet it later.
        if (booster.hasSeenFTUE || !IsPreLevelBoosterUnlocked(type) ||
            ShouldShowPreLevelBoosterFTUEForType(type))
            return;
        // Marks the introduction as seen together with the gift, so the next call skips this
        // booster.
        OnPreLevelBoosterFTUEShown(type);
        AwardPreLevelBoosterFTUEItemsForType(type);
    });
}

} // namespace vorpex

/*
 * Works out what each day of the daily bonus gives, from the designers' rewards and Firebase
 * Remote Config. A refresh puts a row back to its defaults, asks for a count and perhaps a type
 * for each category in the key table, and keeps the items with a count above zero. The defaults
 * themselves stay unchanged, so one refresh never builds on the last. Rows are handed an index
 * from 0, but the remote keys use day numbers from 1.
 */
#include "game/economy/BubbleDailyBonusDefinition.h"

#include "core/containers/KESLogger.h"
#include "core/remote/FirebaseRemoteConfig.h"
#include "engine/bubbles/BulletBubble.h"
#include "platform/base/Ranges.h"

#include <algorithm>
#include <span>
#include <stdexcept>

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleDailyBonusDefinition);

namespace
{

constexpr int VALID_BOOSTER_TYPES[] = {0, 1, 2, 3};
constexpr int VALID_POWERUP_TYPES[] = {3, 5, 6, 7}; // those that don't charge by play

// A null typeKey marks a category that has only a count; validTypes is then not consulted.
struct DailyRewardKeys {
    DailyBonusItemCategory category;
    const char* countKey; // {0} is the day's number
    const char* typeKey = nullptr;
    std::span<const int> validTypes = {};
};
constexpr DailyRewardKeys DAILY_REWARD_KEYS[] = {
    {DailyBonusItemCategory::Coins, "daily_bonus_coin_reward_day{0}"},
    {DailyBonusItemCategory::PreLevelBooster, "daily_bonus_booster_reward_num_day{0}",
     "daily_bonus_booster_reward_type_day{0}", VALID_BOOSTER_TYPES},
    {DailyBonusItemCategory::Powerup, "daily_bonus_powerup_reward_num_day{0}",
     "daily_bonus_powerup_reward_type_day{0}", VALID_POWERUP_TYPES},
};

// Visits the number as a value of the enum. The copy starts with the current number and is written
// back afterwards, so the same code serves a visitor that reads the field and one that changes it.
template <class Enum> void DescribeItemTypeAs(FieldVisitor& fields, int& itemType)
{
    Enum named = static_cast<Enum>(itemType);
    fields("itemType", named);
    itemType = static_cast<int>(named);
}

} // namespace

void BubbleDailyBonusItemDefinition::LoadFirebaseRemoteConfigDataForDailyBonusShown(int dayNumber)
{
    const auto keys = std::ranges::find(DAILY_REWARD_KEYS, itemCategory, &DailyRewardKeys::category);
    if (keys == std::end(DAILY_REWARD_KEYS)) {
        KESLogger::LogError(
            "Daily bonus item has an unexpected DailyBonusItemCategory. Cannot load Firebase data for it");
        return;
    }
    auto& remote = FirebaseRemoteConfig::Shared();
    // For day 3 the coin key becomes "daily_bonus_coin_reward_day3".
    itemCount = remote.GetRemoteConfigValueIntClamped(Format(keys->countKey, dayNumber), itemCount, 0, 999);
    // A reward that was dropped needs no type, and coins have none.
    if (itemCount == 0 || !keys->typeKey)
        return;
    const std::string typeKey = Format(keys->typeKey, dayNumber);
    const int type = remote.GetRemoteConfigValueInt(typeKey, itemType);
    // A number outside the list leaves the earlier type in place, but the new count stays.
    if (Contains(keys->validTypes, type))
        itemType = type;
    else
        KESLogger::LogException(std::runtime_error(
            Format("Firebase: Remote Config parameter \"{0} : {1}\" is not a valid value.", typeKey, type)));
}

void BubbleDailyBonusItemDefinition::Describe(FieldVisitor& fields)
{
    // The category has to be visited first, because it decides below which enum the type belongs
    // to.
    VORPEX_FIELDS(fields, itemCategory, itemCount, isTimed);
    if (itemCategory == DailyBonusItemCategory::PreLevelBooster)
        DescribeItemTypeAs<BubblePreLevelBoosterType>(fields, itemType);
    else if (itemCategory == DailyBonusItemCategory::Powerup)
        DescribeItemTypeAs<BulletBubbleType>(fields, itemType);
}

const BubbleDailyBonusItemDefinition*
BubbleDailyBonusRowDefinition::GetPrizeOfCategoryIfAny(DailyBonusItemCategory category) const
{
    // The first match wins. The pointer leads into itemDefinitions and is void once that vector is
    // replaced, as a refresh does.
    const auto found =
        std::ranges::find(itemDefinitions, category, &BubbleDailyBonusItemDefinition::itemCategory);
    return found != itemDefinitions.end() ? &*found : nullptr;
}

void BubbleDailyBonusRowDefinition::LoadRemoteConfigDataForDailyBonusShown(int dayIndex)
{
    // The lookup in the loop searches itemDefinitions, so this makes it find the authored rewards
    // and not the results of an earlier refresh.
    itemDefinitions = defaultItemDefinitions;
    std::vector<BubbleDailyBonusItemDefinition> refreshed;
    for (const DailyRewardKeys& keys : DAILY_REWARD_KEYS) {
        const BubbleDailyBonusItemDefinition* authored = GetPrizeOfCategoryIfAny(keys.category);
        // A category that the designers left out starts with count 0, so it appears only if the
        // remote value raises that.
        auto item = authored ? *authored : BubbleDailyBonusItemDefinition{.itemCategory = keys.category};
        item.LoadFirebaseRemoteConfigDataForDailyBonusShown(dayIndex + 1);
        if (item.itemCount > 0)
            refreshed.push_back(item);
    }
    if (refreshed.empty())
        KESLogger::LogException(
            std::runtime_error(Format("Firebase: Daily bonus day {0} has no items.", dayIndex + 1)));
    else
        itemDefinitions = std::move(refreshed);
}

void BubbleDailyBonusRowDefinition::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, defaultItemDefinitions);
}

void BubbleDailyBonusRowDefinition::OnLoaded()
{
    itemDefinitions = defaultItemDefinitions;
}

std::vector<std::string> BubbleDailyBonusDefinition::FindMistakes() const
{
    // Extra rows are no mistake, only too few.
    if (std::ssize(rowDefinitions) >= DAYS_IN_CYCLE)
        return {};
    return {Format("has rewards for {0} days, but needs {1}", rowDefinitions.size(), DAYS_IN_CYCLE)};
}

} // namespace vorpex

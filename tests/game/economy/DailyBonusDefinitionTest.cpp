/*
 * Checks how the rewards of a daily bonus day are put together from the designers' list and the
 * remote values that override it. A week is loaded from a file written by the test, one day of it
 * is rebuilt under different remote values, and the resulting items are compared as text. The same
 * week serves all rows, so a row also shows that nothing sticks from the one before.
 */
#include "game/economy/BubbleDailyBonusDefinition.h"

#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "support/AssetFolder.h"
#include "support/RemoteValues.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

/// Each day: 10 coins, two bomb boosters, and a second reward of coins.
std::shared_ptr<BubbleDailyBonusDefinition> WeekOf(int days, AssetFolder& assets)
{
    // The booster stands before the coins and there are two coin rewards, so the results show both
    // the reordering and that one reward per category is kept.
    const std::string day = R"({ "defaultItemDefinitions": [
        { "itemCategory": "PreLevelBooster", "itemType": "PopulateBombs", "itemCount": 2 },
        { "itemCategory": "Coins", "itemCount": 10 }, { "itemCategory": "Coins", "itemCount": 99 }] })";
    assets.Write("data/Week.json", R"({ "type": "BubbleDailyBonusDefinition", "rowDefinitions": [)" +
                                       Join(std::vector(days, day), ",") + "] }");
    return AssetLibrary::Shared().Load<BubbleDailyBonusDefinition>("Week");
}

TEST(DailyBonusDefinition, NeedsSevenDays)
{
    AssetFolder assets;
    const LogCapture log;
    WeekOf(6, assets);
    EXPECT_TRUE(log.Contains("has rewards for 6 days, but needs 7"));
}

TEST(DailyBonusDefinition, FollowsValidRemoteValuesAndIsNeverLeftEmpty)
{
    // When the remote values remove everything, the day falls back to the designers' full list as
    // written, which is why that row has the booster first and both coin rewards, 10 and 99.
    const struct {
        const char* why;
        JsonObject remote;   // without "daily_bonus_" and "_day3"
        const char* rewards; // category/type:count
        const char* error = "";
    } examples[] = {
        {"one of each category, coins first", {}, "0/0:10 1/2:2"},
        {"0 drops a reward", {{"coin_reward", 0}}, "1/2:2"},
        {"a new reward", {{"powerup_reward_num", 1}, {"powerup_reward_type", 6}}, "0/0:10 1/2:2 2/6:1"},
        {"no such booster",
         {{"booster_reward_type", 4}},
         "0/0:10 1/2:2",
         "\"daily_bonus_booster_reward_type_day3 : 4\" is not a valid value"},
        {"nothing is left",
         {{"coin_reward", 0}, {"booster_reward_num", 0}},
         "1/2:2 0/0:10 0/0:99",
         "Daily bonus day 3 has no items"},
        {"the designers' values return", {}, "0/0:10 1/2:2"},
    };
    AssetFolder assets;
    const auto week = WeekOf(7, assets);
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // Made anew for each row, so the last row, which sets nothing, sees no remote values and
        // has to give the first result again.
        GivenRemoteValues remote;
        for (const auto& [key, value] : example.remote)
            remote.Set("daily_bonus_" + key + "_day3", value);
        const LogCapture log;
        // Days are counted from 0 here and from 1 in the remote keys, so index 2 goes with
        // "_day3".
        week->rowDefinitions[2].LoadRemoteConfigDataForDailyBonusShown(2);
        std::vector<std::string> rewards;
        for (const BubbleDailyBonusItemDefinition& item : week->rowDefinitions[2].itemDefinitions)
            rewards.push_back(
                Format("{0}/{1}:{2}", static_cast<int>(item.itemCategory), item.itemType, item.itemCount));
        EXPECT_EQ(Join(rewards, " "), example.rewards);
        EXPECT_TRUE(*example.error ? log.Contains(example.error) : log.Text().empty());
    }
}

} // namespace
} // namespace vorpex

/*
 * Drives a player's progression through awards, titles, saving and restore links, against small
 * made-up tables. An award changes level and points at once; if its second argument is true, it
 * also joins a queue of deltas that is played back one by one, and a new title is selected during
 * that playback. The fixture sets the clock, since the bonuses depend on the day.
 */
#include "core/save/KESDictionaryStorage.h"
#include "core/util/KESUtilData.h"
#include "framework/progression/DOVProgressionManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using BonusType = DOVGameWonExpResult::BonusType;

/// Levels cost 200. Titles 1, 2 and 3 come at levels 1, 10 and 20; only the second has two wordings.
struct Progression : testing::Test, ChangeableDevice {
    World world;
    DOVProgressionManager& player = SceneObject::Create("Progression").AddComponent<DOVProgressionManager>();

    Progression()
    {
        // An hour before local midnight, so that moving the clock on by 3600 seconds begins a new
        // day.
        Clock::Set(DateTime(2024, 5, 17, 23).ToUniversalTime());
        player.levelData = std::make_shared<DOVProgressionLevelData>();
        // A player at level 1 already counts 0 + 100 points in total. Leaving level 1 costs the
        // third entry, and this last entry also serves for the levels beyond the table.
        player.levelData->experiencePointThresholds = {0, 100, 200};
        player.levelData->expEarnedOnGameWon = 30;
        player.titles = std::make_shared<DOVProgressionTitleData>();
        player.titles->AddNewTitle(1, 1, "DOV_GOALS", "DOV_GOALS");
        player.titles->AddNewTitle(2, 10, "DOV_PROGRESSION_FEMALE", "DOV_PROGRESSION_MALE");
        player.titles->AddNewTitle(3, 20, "DOV_YES", "");
    }
    static std::string Link(const std::string& level, const std::string& salt)
    {
        return "game://launch?prgrst=" + level + "&prgrsth=" + KESUtil::CalcMD5(level + salt);
    }
};

TEST_F(Progression, AnAwardCrossesLevelsAtOnceAndIsPlayedBackLater)
{
    // 250 pays for one level of 200 and leaves 50. The total is the 100 of the start + 200 + 50 =
    // 350.
    EXPECT_EQ(player.AddExpToPlayer(250, true), (DOVProgressionDelta{250, 1, 0, 2, 50}));
    EXPECT_TRUE(player.newLevelGained());
    EXPECT_EQ(player.GetTotalPlayerExp(), 350u);
    // 50 + 550 = 600 pays for three levels, from 2 to 5. Passing false keeps this delta out of the
    // queue, so the playback below goes straight from the first award to the third.
    EXPECT_EQ(player.AddExpToPlayer(550, false), (DOVProgressionDelta{550, 2, 50, 5, 0}));
    player.AddExpToPlayer(30, true);
    EXPECT_FALSE(player.newLevelGained());
    // At level 5 with 30 points, 170 are missing to level 6 and 200 for each of the two after it,
    // so 570. At 30 a win, the 170 take 5.67 games, rounded up to 6.
    EXPECT_EQ(player.GetRemainingExpThresholdForPlayerLevel(8), 570u);
    EXPECT_EQ(player.GetNumStandardGamesToWinBeforeNextLevel(), 6u);
    EXPECT_EQ(player.GetNumStandardGamesToWinBeforeReachingLevel(5), 0u);

    const auto shown = [this] {
        return Format("{0} {1} {2} {3}", player.GetDeltaCurrentLevel(), player.GetDeltaExpSinceLevel(),
                      player.GetDeltaNextLevel(), player.GetDeltaWillLevel());
    };
    EXPECT_EQ(shown(), "1 0 2 True");
    player.DequeueProgressionDeltaQueue();
    EXPECT_EQ(shown(), "5 0 5 False");
    player.DequeueProgressionDeltaQueue();
    // With the queue empty the getters fall back on the player's present state, and the next level
    // is then one higher instead of the level a delta ends at.
    EXPECT_EQ(shown(), "5 30 6 False");
    EXPECT_FALSE(player.DequeueProgressionDeltaQueue());
}

TEST_F(Progression, TheFirstFifthAndTenthWinOfADayBringABonus)
{
    std::vector<int> winsWithBonus;
    for (int win = 1; win <= 11; ++win)
        if (player.AddExpForGameWon(false).HasExtraBonus())
            winsWithBonus.push_back(win);
    EXPECT_THAT(winsWithBonus, testing::ElementsAre(1, 5, 10));
    EXPECT_EQ(player.GetTotalPlayerExp(), 100u + 11 * 30 + 300);

    Clock::Advance(TimeSpan::FromSeconds(3600));
    const DOVGameWonExpResult result = player.AddExpForGameWon(true);
    EXPECT_EQ(result.GetPriorityBonusType(), BonusType::FirstWinOfTheDay);
    EXPECT_TRUE(result.HasBonusType(BonusType::PerfectGame));
    // 30 for the win, 100 for the first of the day and 25 for the perfect game.
    EXPECT_EQ(result.GetTotalExpApplied(), 155u);
}

TEST_F(Progression, TitlesComeAgainWithANumeral)
{
    // The titles repeat every 20 levels, the level of the last one: title 1 returns at 21 and 41,
    // title 2 at 30, title 3 at 40. Level 45 has thus passed seven, and the numeral counts the
    // round.
    const struct {
        std::uint32_t level;
        const char* newest;
        std::uint32_t nextAt;
        std::uint32_t earned;
    } examples[] = {
        {9, "Goals", 10, 1},     {15, "Male", 20, 2},   {20, "Yes", 21, 3},
        {21, "Goals II", 30, 4}, {40, "Yes II", 41, 6}, {45, "Goals III", 50, 7},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.level);
        player.playerLevel = example.level;
        EXPECT_EQ(player.GetPlayerTitleForData(*player.titles->GetNewestTitleForLevel(example.level)),
                  example.newest);
        EXPECT_EQ(player.titles->GetNextTitleUnlocked(example.level).level, example.nextAt);
        EXPECT_EQ(player.CountUnlockedTitles(true), example.earned);
    }
}

TEST_F(Progression, ANewTitleIsSelectedWhenItIsShownUnlessThePlayerChoseAnother)
{
    player.AddExpToPlayer(9 * 200, true);
    EXPECT_TRUE(player.IsTitleNew(2));
    EXPECT_EQ(player.GetPlayerTitleWithLevel(false), "Goals");
    // Playing back the award selects the title, not earning it.
    player.DequeueProgressionDeltaQueue();
    player.SetTitleGender(KESGender::Female);
    EXPECT_EQ(player.GetPlayerTitleWithLevel(false), "Female");
    // A title picked by hand outlasts the next award, which lifts the player from level 10 to 20
    // and brings the title of that level.
    player.SetSelectedTitleID(1);
    player.AddExpToPlayer(10 * 200, false);
    EXPECT_EQ(player.titleId, 1);
    EXPECT_EQ(player.GetNumNewTitles(), 2);
}

TEST_F(Progression, TheRewardNamesBothWordingsUntilThePlayerHasChosen)
{
    EXPECT_EQ(player.GetRewardTextForPlayerLevel(1), "You're now Goals!");
    EXPECT_EQ(player.GetRewardTextForPlayerLevel(2), "");
    EXPECT_EQ(player.GetRewardTextForPlayerLevel(10), "You're now Female or Male!");
    player.SetTitleGender(KESGender::Female);
    EXPECT_EQ(player.GetRewardTextForPlayerLevel(10), "You're now Female!");
}

TEST_F(Progression, OddTablesAndHugeAwardsEnd)
{
    player.titles->titles.resize(1);
    EXPECT_FALSE(player.titles->GetNextTitleUnlocked(3).title);
    player.titles->titles[0].levelEarned = 0;
    EXPECT_EQ(player.GetTitleLevel(), 1u);
    player.levelData->significantLevelUpInterval = 0;
    EXPECT_FALSE(player.GetIsOnSignificantLevel(50));
    // Wins worth nothing can't reach the next level, so the answer is the largest number instead
    // of a division by zero.
    player.levelData->expEarnedOnGameWon = 0;
    EXPECT_EQ(player.GetNumStandardGamesToWinBeforeNextLevel(), UINT32_MAX);

    // The last entry is the cost from level 2 on. 300 pays 200 to get there and leaves 100; a cost
    // of 0 then stops the climb, and the points stay at the largest value instead of wrapping
    // round.
    player.levelData->experiencePointThresholds = {0, 100, 200, 0};
    EXPECT_THAT(player.levelData->FindMistakes(), testing::SizeIs(1));
    player.AddExpToPlayer(300, false);
    EXPECT_EQ(player.AddExpToPlayer(UINT32_MAX, false),
              (DOVProgressionDelta{UINT32_MAX, 2, 100, 2, UINT32_MAX}));
    EXPECT_EQ(player.GetTotalPlayerExp(), UINT32_MAX);
    // At a cost of 1 the hoarded points would pay for billions of levels, so the climb ends at the
    // highest level allowed, even when the award itself is 0.
    player.levelData->AddNewLevel(3, 1);
    EXPECT_EQ(player.AddExpToPlayer(0, false).endingLevel, DOVProgressionManager::MAX_PLAYER_LEVEL);
}

TEST_F(Progression, IsSavedWithTheWinsOfTheDay)
{
    // With the 100 for the first win this makes 4100: twenty levels of 200, from 1 to 21, and 100
    // over. Title 1 is among the new ones because it comes round again at 21.
    player.AddExpForGameWon(4000, false);
    player.SetTitleGender(KESGender::Male);
    KESDictionaryStorage save;
    player.SaveMyData(save);
    EXPECT_EQ(save.GetString("PROGRESSION_NEW_TITLES"), "1,2,3,");
    // Empty parts and parts that aren't numbers are skipped, which leaves 5 alone.
    save.SetString("PROGRESSION_NEW_TITLES", ",,5,x,");
    player.ResetAllProgression();
    player.LoadMyData(save);
    EXPECT_EQ(player.playerLevel, 21u);
    EXPECT_EQ(player.exp, 100u);
    EXPECT_EQ(player.titleGender, KESGender::Male);
    EXPECT_EQ(player.numWinsForCurrentDay, 1);
    EXPECT_EQ(player.GetNumNewTitles(), 1);
    EXPECT_TRUE(player.IsTitleNew(5));
    Clock::Advance(TimeSpan::FromSeconds(3600));
    player.LoadMyData(save);
    EXPECT_EQ(player.numWinsForCurrentDay, 0);

    // The clock was a month ahead: the next day begins at the device's midnight.
    Clock::Advance(TimeSpan::FromDays(-30));
    // The day of the saved win now lies ahead of the clock, so that win still counts and the next
    // one isn't the first.
    player.LoadMyData(save);
    EXPECT_FALSE(player.AddExpForGameWon(false).HasExtraBonus());
    Clock::Advance(TimeSpan::FromDays(1));
    EXPECT_TRUE(player.AddExpForGameWon(false).HasExtraBonus());
}

TEST_F(Progression, IsRestoredOnlyByGenuineLinks)
{
    const std::string salt = "0123456789abcdef";
    settings->Set("restore", JsonObject{{"levelSalt", salt}});
    player.AddExpToPlayer(440, false);
    DOVProgressionManager::AttemptRestoreFromUrl(Link("12", salt));
    EXPECT_EQ(player.playerLevel, 3u) << "it waits for the first update";
    // The level from the link is applied here. It replaces level 3 and its 40 points, selects the
    // title of level 10, and leaves no new titles and nothing to play back.
    player.DoFirstUpdate();
    EXPECT_EQ(player.playerLevel, 12u);
    EXPECT_EQ(player.exp, 0u);
    EXPECT_EQ(player.titleId, 2);
    EXPECT_EQ(player.GetNumNewTitles(), 0);
    EXPECT_FALSE(player.PeekProgressionDeltaQueue());

    // The link for level 5 has no message here: it lies below level 12 and is passed over
    // silently. The message for level 21 belongs to the link tried last, when the settings hold no
    // salt.
    ExpectError("Progression restore hash code does not match. Restore level = 20");
    ExpectError("Progression restore hash code does not match. Restore level = 21");
    ExpectError("Progression restore level is out of range. Restore level = 2000000000.");
    ExpectError("Progression restore level is out of range. Restore level = x.");
    for (const std::string& link :
         {Link("5", salt), Link("20", "wrong"), Link("2000000000", salt), Link("x", salt)})
        DOVProgressionManager::AttemptRestoreFromUrl(link);
    settings->Set("restore", JsonObject());
    DOVProgressionManager::AttemptRestoreFromUrl(Link("21", ""));
    EXPECT_EQ(player.playerLevel, 12u);
}

} // namespace
} // namespace vorpex

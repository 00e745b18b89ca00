/*
 * Checks how a level's star thresholds are chosen and how the difficulty manager turns recorded
 * results into a handicap. The score test is a table of pure calls. The difficulty test drives one
 * manager through load, reset, wins and losses in sequence, so each check depends on the history
 * left by the steps before it.
 */
#include "core/save/KESDictionaryStorage.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleScore.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(Score, StarsDependOnTheLevelsSizeUnlessItHasItsOwnThresholds)
{
    const struct {
        int bubbles;
        BubbleScore::StarThresholds overrides;
        BubbleScore::StarThresholds expected;
    } examples[] = {
        {100, {-1, -1, -1}, {1100, 1600, 1600}},
        {7, {-1, -1, -1}, {72, 112, 112}},
        {100, {1, 0, 5000}, {1, 1600, 5000}},
    };
    for (const auto& example : examples)
        EXPECT_EQ(BubbleScore::GetStarThresholds(example.bubbles, {}, example.overrides), example.expected);
}

TEST(DynamicDifficulty, FollowsTheMedianOfTheLastResults)
{
    BubbleDynamicDifficultyManager difficulty;
    difficulty.DoFirstUpdate();
    KESDictionaryStorage empty;
    difficulty.LoadMyData(empty);
    EXPECT_EQ(difficulty.GetPlayerHandicap(), 0);

    difficulty.ClearHistory();
    // Less the average of 25, these are 2, -1, 5, 0, 3 and 4. The middle two are 2 and 3, hence
    // 2.5, and 25 + 2.5 gives 27.5 moves.
    for (const float moves : {27, 24, 30, 25, 28, 29}) // 25 is the average of an unlisted level
        difficulty.RecordMovesNeeded(1, moves);
    EXPECT_FLOAT_EQ(difficulty.GetPlayerHandicap(), 2.5f);
    EXPECT_EQ(difficulty.GetMovesForLevel(1), 28) << "27.5 goes to the even neighbour";

    const int size = difficulty.GetPlayerHandicapHistorySize();
    difficulty.RecordLoss(1, 10, 0.4f);
    difficulty.RecordLoss(1, 4, 0.9f);
    EXPECT_EQ(difficulty.GetPlayerHandicapHistorySize(), size) << "too short to tell anything";
    // 10 / 0.8 is 12.5, which is 12.5 below the average of 25.
    difficulty.RecordLoss(1, 10, 0.8f);
    EXPECT_TRUE(difficulty.GetPlayerHandicapHistoryString().ends_with("-12.5"));
}

} // namespace
} // namespace vorpex

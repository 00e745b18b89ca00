// What each statistic counts, told in pictures of boards (see support/BoardPicture.h).
#include "engine/level/BoardPicture.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/goals/stats/GoalStatCompleteLevel.h"
#include "game/goals/stats/GoalStatPerformActionOnBubbles.h"
#include "game/goals/stats/GoalStatShootBullets.h"
#include "game/session/GoalTriggers.h"
#include "game/session/SessionFixture.h"
#include "support/ExpectedErrors.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// Stat builds a statistic from a scrap of JSON, and CountAfterShot plays one shot on a drawn board
// and feeds the result to it. The statistic keeps its count between calls, so a test that passes
// the same one again sees shots add up, while a new one starts from nothing. The pictured board is
// not the session's: such a shot does not advance the level that the session is playing.
struct GoalStats : testing::Test, SessionFixture {
    /// Its drawn requirements are given as saved values; every colour is red.
    static std::shared_ptr<DOVGoalStatInt> Stat(const std::string& type, const std::string& fields = "",
                                                BubbleType special = BubbleType::Invalid)
    {
        const auto report = [](const std::string& place, const std::string& problem) {
            LogError(place + problem);
        };
        // Doubled braces come out of Format as single ones. The comma is added only when fields
        // follow: "PopBubbles" without fields gives {"type": "GoalStatPopBubbles" }, and a comma
        // there would spoil the JSON.
        const std::string record =
            Format(R"({{"type": "GoalStat{0}"{1}{2} }})", type, fields.empty() ? "" : ",", fields);
        // The cast is unchecked, so the type must name a statistic that derives from
        // DOVGoalStatInt.
        const auto stat =
            std::static_pointer_cast<DOVGoalStatInt>(DataAssetTypes::Read(Json::Parse(record), type, report));
        // Loading saved values takes the place of a random draw, which would make the expected
        // counts uncertain. The same keys are written whatever the type, so a caller need not know
        // which of them its statistic reads.
        KESDictionaryStorage drawn;
        for (const char* key : {"requiredBubbleColor", "requiredBulletColor", "requiredHitBubbleColor"})
            drawn.SetInt(key, static_cast<int>(BubbleColorNameID::Red));
        for (const char* key :
             {"requiredSpecialBubbleType", "requiredHitBubbleType", "requiredShotTriggerBubbleType"})
            drawn.SetInt(key, static_cast<int>(special));
        for (const char* key : {"requiredPowerUpType", "finalShotRequiredBulletType"})
            drawn.SetInt(key, static_cast<int>(BulletBubbleType::Laser));
        // Matches the examples with a set replay level: a win on level 7 must not count, one on 12
        // must.
        drawn.SetInt("requiredReplayLevelNum", 12);
        // Level 13 is reached by winning level 12; winning 11 is not enough.
        drawn.SetInt("requiredLevelNumToReach", 13);
        stat->LoadMyData(drawn);
        return stat;
    }

    /// The shot lands where the picture says; with an angle, it flies. Answers the statistic's count.
    int CountAfterShot(DOVGoalStatInt& stat, std::string_view text,
                       BulletBubbleType type = BulletBubbleType::Basic, std::optional<float> angle = {})
    {
        BoardPicture picture = ParsePicture(text);
        BubbleBoard& board = picture.board;
        board.shouldUseOriginalColors = true;
        session().ColorDefinitions().LoadColorSchemeForBoard(board, 0);
        board.ForEachBubble([&](const BubblePtr& bubble) { bubble->UpdateHasBeenSeen(board); });
        // Only a basic bullet takes its colour from the small letter in the picture. A power-up is
        // made from its type alone, and its picture marks just the landing place with a plus.
        const BulletBubblePtr bullet = type == BulletBubbleType::Basic
                                           ? std::make_shared<BulletBubbleBasic>(picture.shotColor)
                                           : BulletBubble::NewBulletOfBulletType(type);
        // Needed even when nothing flies, because the trigger below wants the launch along with
        // the actions. Without an angle it claims a shot straight up.
        const auto launch = std::make_shared<BoardActionBubbleLaunch>(bullet, angle.value_or(-90));
        // Landing directly puts the bullet where the picture shows it, whatever the aim. Only a
        // launch follows a path, so bounces can be tested only with an angle.
        const BoardActionList actions = board.ExecuteBoardAction(
            angle ? BoardActionPtr(launch)
                  : std::make_shared<BoardActionBubbleLand>(bullet, picture.landing, -90.0f),
            MoveMode::Fire);
        const BubbleScoreData score = BubbleScore::GetScoreDataDeltasForShot(actions);
        const BubbleShotMadeTrigger trigger(score, actions, *launch);
        stat.Evaluate(&trigger);
        // The total so far, not the share of this shot alone.
        return stat.GetTotalTrackedValues();
    }
};

TEST_F(GoalStats, CountWhatAShotDoes)
{
    using enum BubbleType;
    const char* red = R"("bubbleTypeRequirementMode": "BasicColor")";
    const char* special = R"("bubbleTypeRequirementMode": "Special")";
    const char* trigger = R"("requireSpecialTriggerShot": true)";
    const char* redShot = R"("bulletTypeRequirementMode": "RandomBasicColor")";
    const char* anyPowerUp = R"("bulletTypeRequirementMode": "AnyPowerUp")";
    const char* laser = R"("bulletTypeRequirementMode": "RandomPowerUp")";
    const char* hitRed = R"("hitBubbleTypeRequirementMode": "BasicColor")";
    const char* hitSpecial = R"("hitBubbleTypeRequirementMode": "Special")";
    const char* bridge = R"("requireBridgeGroupsShot": true)";
    const struct {
        const char* why;
        const char* stat;
        const char* fields;
        // In "R R r B" with G below, the shot and two reds pop, which makes 3, and G loses its
        // hold and drops, which makes 1. In "B B b Y" over "R G" over "R", three bubbles drop but
        // only the two reds count.
        const char* board;
        // Hits count neighbours of the landing place, not the group: "R R r R B" gives 2, as the
        // outer red does not touch the shot. A bridge needs a group on both sides, so the same
        // board gives 0 there, and "R R r R R B" gives 1.
        int count;
        // The kind drawn for a hit, a pop or a trigger alike. With the bomb as trigger, the three
        // yellows below it give only 2 drops, since a bubble that the blast takes is popped and
        // not dropped.
        BubbleType drawn = Invalid;
        // The type matters apart from what the shot clears: a sideways shot adds nothing to the
        // pops by power-ups, yet it counts as one power-up shot.
        BulletBubbleType shot = BulletBubbleType::Basic;
    } examples[] = {
        {"pops, with the shot", "PopBubbles", "", "R R r B \n G", 3},
        {"drops", "DropBubbles", "", "R R r B \n G", 1},
        {"pops of the colour", "PopBubbles", red, "R R r B", 3},
        {"not of another", "PopBubbles", red, "B B b R", 0},
        {"drops of the colour", "DropBubbles", red, "B B b Y \n R G \n R", 2},
        {"a popped bomb", "PopBubbles", special, "B * g R", 1, SpecialRadius},
        {"a firefly on a popped bubble", "PopBubbles", special, "Rf R r B", 1, SpecialFirefly},
        {"dropped iron only", "DropBubbles", special, "R R r B \n I D", 1, ObstacleIron},
        {"heavy armour drops as armour", "DropBubbles", special, "R R r B \n Ga Yh \n G", 2, ObstacleArmor},
        {"each layer of armour is a chain", "BreakChains", "", "Ra Rh r B", 2, ObstacleArmor},
        {"a cage is none", "BreakChains", "", "Ro R r B", 0, ObstacleArmor},
        {"drops by a bomb", "DropBubbles", trigger, "B * g . . R \n Y \n Y \n Y", 2, SpecialRadius},
        {"no bomb went off", "PopBubbles", trigger, "R R r B B *", 0, SpecialRadius},
        {"pops by a shot of another colour", "PopBubbles", redShot, "B B b R", 0},
        {"pops by the bomb", "PopBubbles", anyPowerUp, "R B + . . . G", 2, Invalid, BulletBubbleType::Radius},
        {"not by other power-ups", "PopBubbles", anyPowerUp, "R B + G", 0, Invalid,
         BulletBubbleType::Sideways},
        {"which do count as shots", "ShootBullets", anyPowerUp, "R B + G", 1, Invalid,
         BulletBubbleType::Sideways},
        {"a plain shot is no power-up", "ShootBullets", anyPowerUp, "R B g", 0},
        {"the drawn power-up", "ShootBullets", laser, "R B +", 1, Invalid, BulletBubbleType::Laser},
        {"not the other", "ShootBullets", laser, "R B +", 0, Invalid, BulletBubbleType::Radius},
        {"a red shot, even a miss", "ShootBullets", redShot, "R B r", 1},
        {"a blue one", "ShootBullets", redShot, "R B b", 0},
        {"hits are beside the shot", "ShootBullets", hitRed, "R R r R B", 2},
        {"a bomb that is hit, not one that it sets off", "ShootBullets", hitSpecial, "* * g . . R", 1,
         SpecialRadius},
        {"two pairs joined", "ShootBullets", bridge, "R R r R R B", 1},
        {"one group extended", "ShootBullets", bridge, "R R R R r B", 0},
        {"a single bubble is no group", "ShootBullets", bridge, "R R r R B", 0},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // Each example gets a new statistic, so no count carries over from the one before.
        EXPECT_EQ(
            CountAfterShot(*Stat(example.stat, example.fields, example.drawn), example.board, example.shot),
            example.count);
    }
}

TEST_F(GoalStats, TellBouncesApart)
{
    // Closes off the roof: a shot at this row ends at a bubble, so it can touch a wall at most.
    const char* fullRow = "B B B B B B B B B B B";
    const struct {
        const char* board;
        float angle;
        int wall;
        int roof;
    } examples[] = {{fullRow, -90, 0, 0}, {fullRow, -150, 1, 0}, {"B", -88, 0, 1}};
    // Straight up at -90 meets neither wall nor roof, and the flat -150 meets a wall first. With a
    // single bubble in the row, -88 goes past it to the roof. Each path is flown twice, once for
    // each statistic, so that neither count can hide the other.
    for (const auto& [board, angle, wall, roof] : examples) {
        SCOPED_TRACE(angle);
        const auto basic = BulletBubbleType::Basic;
        EXPECT_EQ(CountAfterShot(*Stat("ShootBullets", R"("requireWallBounce": true)"), board, basic, angle),
                  wall);
        EXPECT_EQ(CountAfterShot(*Stat("ShootBullets", R"("requireRoofBounce": true)"), board, basic, angle),
                  roof);
    }
}

TEST_F(GoalStats, SingleShotsDontAddUpButASuccessStays)
{
    // Adding up would give 7 after the second shot; the count is 4, that shot's own. The third
    // reaches the target of 5, and from then on a shot that pops nothing must not take it back to
    // 0.
    const auto stat = Stat("PopBubbles", R"("requireSingleShot": true, "target": 5)");
    EXPECT_EQ(CountAfterShot(*stat, "R R r B"), 3);
    EXPECT_EQ(CountAfterShot(*stat, "R R R r B"), 4);
    EXPECT_EQ(CountAfterShot(*stat, "R R R R r B"), 5);
    EXPECT_EQ(CountAfterShot(*stat, "R b"), 5);
}

TEST_F(GoalStats, OnlyTheFirstShotsOfALevelCountWhenAsked)
{
    const auto stat = Stat("PopBubbles", R"("maxShotCount": 2)");
    for (const int count : {3, 6, 6}) {
        // The limit looks at the shots used in the session's level, which the pictured shot leaves
        // as they are, so a real one is fired first. After one and two shots the three pops count,
        // for 3 and then 6; the third is past the limit of 2 and the count stays at 6.
        Shoot(-20);
        EXPECT_EQ(CountAfterShot(*stat, "R R r B"), count);
    }
}

TEST_F(GoalStats, CountWinsThatMeetTheirConditions)
{
    const char* replay = R"("requireLevelCompletedPreviously": true)";
    const char* replay12 =
        R"("requireLevelCompletedPreviously": true, "requireSpecificLevelCompletedPreviously": true)";
    const char* endsIn0 = R"("requireLevelNumEndingInSpecificDigit": true)";
    const char* reach13 = R"("requireSpecificLevelNumToReach": true)";
    // Each is won with 2 stars, 5,000 points and 4 shots left, by a shot that pops 3 and drops 1.
    const struct {
        const char* stat;
        const char* fields;
        // The minimums are inclusive: 5,000 points, 2 stars and 4 shots left are enough, and one
        // more of each is refused.
        int count;
        // Only level 20 gets a board marked as a challenge, and of the levels used for the last
        // digit only 30 ends in 0.
        int levelNum = 12;
        // Only stars beyond the earlier best are earned: 2 after 1 gives 1, and 2 after 3 gives 0,
        // not a negative count. With no earlier stars the level does not pass for completed, so a
        // replay is refused.
        int earlierStars = 0;
        // The winning attempt is itself among these, so a level never played before has 1 here,
        // and 2 means that it was tried earlier.
        int attempts = 1;
    } examples[] = {
        {"EarnStars", "", 2},
        {"EarnStars", "", 1, 12, 1},
        {"EarnStars", "", 0, 12, 3},
        {"CompleteLevel", R"("requireChallengeLevel": true)", 0},
        {"CompleteLevel", R"("requireChallengeLevel": true)", 1, 20},
        {"CompleteLevel", endsIn0, 0},
        {"CompleteLevel", endsIn0, 1, 30},
        {"CompleteLevel", R"("requiredMinimumScore": 5000, "requiredMinimumStarsEarned": 2)", 1},
        {"CompleteLevel", R"("requiredMinimumScore": 5001)", 0},
        {"CompleteLevel", R"("requiredMinimumStarsEarned": 3)", 0},
        {"CompleteLevel", R"("requiredMinimumShotsRemaining": 4)", 1},
        {"CompleteLevel", R"("requiredMinimumShotsRemaining": 5)", 0},
        {"CompleteLevel", replay, 0},
        {"CompleteLevel", replay, 1, 7, 1},
        {"CompleteLevel", replay12, 0, 7, 1},
        {"CompleteLevel", replay12, 1, 12, 1},
        {"CompleteLevel", R"("requireLevelNeverPlayed": true)", 1},
        {"CompleteLevel", R"("requireLevelNeverPlayed": true)", 0, 12, 0, 2},
        {"CompleteLevel", reach13, 0, 11},
        {"CompleteLevel", reach13, 1, 12},
        {"CompleteLevel", R"("finalShotRequirement": "PopXBubbles", "requiredQuantityForFinalShot": 3)", 1},
        {"CompleteLevel", R"("finalShotRequirement": "DropXBubbles", "requiredQuantityForFinalShot": 2)", 0},
        {"CompleteLevel", R"("finalShotRequirement": "UsePowerup")", 0},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(Format("{0} on level {1}", example.fields, example.levelNum));
        const auto stat = Stat(example.stat, example.fields);
        // It pops five and drops the three yellows, so a goal that asks for two drops would be met
        // if any shot of the level would do. Only the last one may count, and that drops one.
        CountAfterShot(*stat, "B B B B b R \n Y Y Y"); // an earlier, better shot
        // Shots alone must leave the count at 0, whatever they clear; these statistics move only
        // with the win below.
        EXPECT_EQ(CountAfterShot(*stat, "R R r \n G"), 0);
        BubbleBoard board;
        board.isChallengeLevel = example.levelNum == 20;
        BubbleLevelPlayData earlier;
        earlier.numAttemptsPlayed = example.attempts;
        // Points follow the stars, so zero stars also means zero points, as for a level that was
        // never won.
        earlier.bestPlayResults = {.scoreEarned = 1000 * example.earlierStars,
                                   .starsEarned = example.earlierStars};
        const BubbleGameWonTrigger win(example.levelNum, board, earlier,
                                       {.scoreEarned = 5000, .starsEarned = 2}, 4);
        stat->Evaluate(&win);
        EXPECT_EQ(stat->GetTotalTrackedValues(), example.count);
    }
}

TEST_F(GoalStats, TheWayToALevelBeginsWhereTheGoalIsDrawn)
{
    // DealGame takes an index that starts at 0, so this is level 10, and an offset of 3 leads to
    // level 13.
    session().DealGame(9);
    GoalStatCompleteLevel stat;
    stat.requireSpecificLevelNumToReach = true;
    stat.requireSpecificLevelNumToReachOffset = 3;
    stat.DetermineDynamicGoalInfo();
    EXPECT_EQ(stat.requiredLevelNumToReach, 13);
    EXPECT_EQ(stat.GetGoalStatCurrentProgress(), 0);
    // One level further is one step of three. The start was fixed when the goal was drawn;
    // measured from the current level, progress would stay at 0.
    session().DealGame(10);
    EXPECT_EQ(stat.GetGoalStatCurrentProgress(), 1);
    EXPECT_EQ(stat.GetGoalStatMaxProgress(), 3);
}

TEST_F(GoalStats, ALevelToImproveIsARecentOneWithOneStar)
{
    GoalStatCompleteLevel stat;
    stat.requireSpecificLevelCompletedPreviously = true;
    // Without a single win there is nothing to improve.
    EXPECT_FALSE(stat.RequirementsForAllowingGoalMet());
    BubbleLevelSagaData saga;
    // The session learns of a win only by loading it. The saga is kept outside and grows with each
    // call, so each load carries the earlier wins too.
    const auto win = [&](int levelNum, int stars) {
        saga.UpdateWithNewLevelPlayed(levelNum, {.scoreEarned = 100, .starsEarned = stars});
        const auto save = Save();
        saga.SaveMyData(*save);
        session().LoadMyData(*save);
    };
    win(2, 1);
    win(3, 1);
    win(4, 2);
    stat.DetermineDynamicGoalInfo();
    // Levels 2 and 3 both have one star and the later one is taken. Level 4 is later still, but
    // its two stars rule it out.
    EXPECT_EQ(stat.requiredReplayLevelNum, 3);
    // The three stars here offer nothing to improve, so the answer still hangs on level 3. It is
    // near enough after a win on level 22 and too far behind after one on 23.
    win(22, 3);
    EXPECT_TRUE(stat.RequirementsForAllowingGoalMet());
    win(23, 3);
    EXPECT_FALSE(stat.RequirementsForAllowingGoalMet());
}

TEST_F(GoalStats, AskOnlyForPowerUpsThatThePlayerKnows)
{
    GoalStatShootBullets stat;
    stat.bulletTypeRequirementMode = BulletTypeRequirementMode::RandomPowerUp;
    // With the laser as the only choice, the outcome depends on the player's level and not on
    // chance.
    stat.possibleRequiredPowerUps = PowerUpRequirementFlags::Laser;
    session().DealGame(7);
    EXPECT_FALSE(stat.RequirementsForAllowingGoalMet());
    session().DealGame(12);
    // Must come before the draw that logs it. The laser is still unknown at index 12, so the draw
    // has no candidate and falls back to the bomb, which the goal did not list.
    ExpectError("no valid powerup type. Defaulting to bomb.");
    stat.DetermineDynamicGoalInfo();
    EXPECT_EQ(stat.requiredPowerUpType, BulletBubbleType::Radius);
    // One level later the laser is known, and drawing again replaces the bomb.
    session().DealGame(13);
    stat.DetermineDynamicGoalInfo();
    EXPECT_EQ(stat.requiredPowerUpType, BulletBubbleType::Laser);
}

} // namespace
} // namespace vorpex

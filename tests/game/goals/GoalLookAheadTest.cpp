/*
 * Lays out the coming levels as small pictures, deals one of them, and checks which bubble kinds
 * and colours a goal may then ask for, both from the look-ahead itself and through the statistics
 * that depend on it.
 */
#include "game/goals/GoalLookAhead.h"

#include "game/data/BubbleColorDefinitions.h"
#include "game/goals/LevelsAhead.h"
#include "game/goals/stats/GoalStatPerformActionOnBubbles.h"
#include "game/session/SessionFixture.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

TEST(GoalLookAhead, FindsKnownKindsInSixOfTheNextTenLevels)
{
    using enum BubbleType;
    std::vector<std::string> levels(11, "R I Rf !"); // the first is behind the player
    for (const int index : {1, 2, 3, 4, 5})
        levels[index] = index < 3 ? "R Ra Rf ! *" : "R Rh Rf ! *";
    levels[0] = "R *";
    levels[10] = "R I Ra !";
    const LevelsAhead files(levels, R"({"SpecialLightning": 1})");
    SessionFixture game;
    // From index 1 the next ten levels are 1 to 10. Bombs are in 1 to 5 and iron in 6 to 10, five
    // each and so one short; counting the bomb at index 0 would make six. Armour gets its six only
    // because heavy armour counts too: 1, 2 and 10, then 3, 4 and 5.
    game.session().DealGame(1);
    const BubbleType candidates[] = {SpecialRadius,      ObstacleIron,   ObstacleArmor,
                                     ObstacleHeavyArmor, SpecialFirefly, SpecialLightning};
    // Lightning is in all ten levels and is still refused, so the count alone does not admit a
    // kind.
    EXPECT_THAT(GoalLookAhead::GetCurrentValidSpecialBubbleTypesRequirements(candidates),
                ElementsAre(ObstacleArmor, SpecialFirefly));

    GoalStatDropBubbles drops;
    drops.requireSpecialTriggerShot = true;
    EXPECT_TRUE(drops.RequirementsForAllowingGoalMet());
    drops.DetermineDynamicGoalInfo();
    EXPECT_EQ(drops.requiredShotTriggerBubbleType, SpecialFirefly);
}

TEST(GoalLookAhead, FallsBackToTheColoursOfTheNextLevelAndThenRefuses)
{
    using enum BubbleColorNameID;
    const struct {
        std::vector<std::string> levels; // they repeat
        std::vector<BubbleColorNameID> colors;
    } examples[] = {
        {{"R B", "B G"}, {Blue}},
        {{"R Y", "B G"}, {Red, Yellow}},
        {{"I", "B G"}, {}},
    };
    // Blue is in both levels. Red and yellow have no match in the level after, so the nearer
    // level's own colours are taken. Iron has no colour to fall back on, so the result is empty
    // and the goal is refused.
    for (const auto& example : examples) {
        const LevelsAhead files(example.levels);
        SessionFixture game;
        EXPECT_EQ(GoalLookAhead::GetCurrentValidBubbleColorRequirements(), example.colors);
        GoalStatPopBubbles pops;
        pops.bubbles.mode = BubbleTypeRequirementMode::BasicColor;
        EXPECT_EQ(pops.RequirementsForAllowingGoalMet(), !example.colors.empty());
        EXPECT_FALSE(GoalStatBreakChains().RequirementsForAllowingGoalMet());
    }
}

} // namespace
} // namespace vorpex

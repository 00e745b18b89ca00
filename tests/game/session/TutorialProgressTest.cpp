/*
 * Checks when the arrow to a power-up is due and how tutorial flags come out of a save. The first
 * test advances one object by selections and shots; the second loads into one object twice, so the
 * later load has to overwrite what the earlier one set.
 */
#include "game/session/TutorialProgress.h"
#include "core/save/KESDictionaryStorage.h"
#include "engine/actions/BoardActions.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(TutorialProgress, PointsToThePowerUpAgainWhenItIsForgotten)
{
    constexpr int LEVEL = TutorialProgress::RAINBOW_POWERUP_FTUE_LEVEL_INDEX;
    constexpr auto RAINBOW = BulletBubbleType::Rainbow;
    TutorialProgress tutorials;
    EXPECT_TRUE(tutorials.IsArrowDue(LEVEL, RAINBOW));
    EXPECT_FALSE(tutorials.IsArrowDue(LEVEL + 1, RAINBOW));
    tutorials.OnPowerUpSelected(LEVEL, RAINBOW);
    // Checks after zero, one, two and three shots that the arrow stays away. The fourth shot,
    // started at the end of the last round, brings it back.
    for (int shot = 1; shot <= 4; ++shot) {
        EXPECT_FALSE(tutorials.IsArrowDue(LEVEL, RAINBOW)) << shot;
        tutorials.OnShotStarted(LEVEL, {});
    }
    EXPECT_TRUE(tutorials.IsArrowDue(LEVEL, RAINBOW));
}

TEST(TutorialProgress, CountsWhatLiesBehindAPlayerFromBeforeTheTutorialsAsDone)
{
    KESDictionaryStorage save;
    TutorialProgress tutorials;
    tutorials.LoadMyData(save, 20);
    EXPECT_TRUE(tutorials.hasCompletedBounceFTUE);
    EXPECT_TRUE(tutorials.hasCompletedRainbowPowerupFTUE);
    EXPECT_FALSE(tutorials.hasCompletedSidewaysPowerupFTUE);

    // Stores the flags of a fresh object, all unset. Now that the save has them, level 20 no
    // longer decides.
    TutorialProgress().SaveMyData(save);
    tutorials.LoadMyData(save, 20);
    EXPECT_FALSE(tutorials.hasCompletedBounceFTUE) << "a newer save tells by itself";
}

} // namespace
} // namespace vorpex

/*
 * Runs a one-second count of awarded experience in steps of a millisecond and checks, case by
 * case, when the level rises, that the points otherwise climb by one at most, and where the count
 * ends.
 */
#include "framework/progression/ExpCountUp.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

TEST(ExpCountUp, GivesEachLevelItsShareOfTheTime)
{
    const struct {
        const char* why;
        std::uint32_t threshold, startingXp, award;
        // The moments follow from the share of the award needed: from 80 with 250 to give, 100 is
        // reached after 20 / 250 = 0.08 s, the next levels after 120 / 250 and 220 / 250.
        std::vector<float> risesAt; // seconds
        std::uint32_t endingXp;
    } examples[] = {
        {"within a level", 100, 10, 50, {}, 60},
        {"over several levels", 100, 80, 250, {0.08f, 0.48f, 0.88f}, 30},
        {"exactly to a threshold", 100, 80, 20, {1}, 0},
        {"from beyond a threshold", 100, 130, 40, {0}, 40},
        {"a level that costs nothing", 0, 0, 40, {}, 40},
        {"nothing", 100, 10, 0, {}, 10},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        ExpCountUp count({3, example.startingXp, example.award, 1},
                         [&](std::uint32_t) { return example.threshold; });
        constexpr float STEP = 0.001f;
        std::vector<float> rises;
        float seconds = 0;
        for (; !count.IsOver() && seconds < 2; seconds += STEP) {
            // Unsigned, so a step backwards wraps to a huge difference and fails the same check as
            // a jump.
            const std::uint32_t before = count.Xp();
            if (count.Advance(STEP))
                rises.push_back(seconds);
            else
                ASSERT_THAT(count.Xp() - before, testing::Le(1u)) << "it jumps, or runs backwards";
        }
        EXPECT_THAT(rises, testing::Pointwise(testing::FloatNear(0.01f), example.risesAt));
        EXPECT_NEAR(seconds, 1, 0.01f);
        EXPECT_EQ(count.Level(), 3 + rises.size());
        EXPECT_EQ(count.Xp(), example.endingXp);
    }
}

} // namespace
} // namespace vorpex

// The plain arithmetic behind falling and wobbling bubbles.
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleFall.h"
#include "game/board/BubbleSpring.h"

#include <gtest/gtest.h>

#include <cmath>

namespace vorpex
{
namespace
{

using Ranges = std::vector<std::pair<float, float>>;

TEST(BubbleFall, CutsDeadZonesOutOfRanges)
{
    // Each case cuts one dead zone out of the single range from 0 to 5. A zone from 2 to 3 leaves
    // two pieces, and a zone equal to the range leaves no piece at all, not one of zero width.
    const struct {
        const char* why;
        float deadMin, deadMax;
        Ranges left;
    } examples[] = {
        {"beside it", 7, 9, {{0, 5}}},      {"a middle piece", 2, 3, {{0, 2}, {3, 5}}},
        {"the lower end", -1, 2, {{2, 5}}}, {"the upper end", 4, 6, {{0, 4}}},
        {"everything", -1, 6, {}},          {"exactly everything", 0, 5, {}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Ranges left;
        for (const auto& [min, max] :
             BubbleFall::SplitRangesForDeadZone({{0, 5}}, example.deadMin, example.deadMax))
            left.emplace_back(min, max);
        EXPECT_EQ(left, example.left);
    }
}

TEST(BubbleFall, LandsOnTheFloorWithinTheBoardBesideTheShooter)
{
    const BubbleAnimationParameters parameters;
    // Eleven columns and seven heights share no factor, so the first 77 rounds meet every pair of
    // x from -5 to 5 and y from 0 to 6, x = 0 right above the shooter included.
    for (int i = 0; i < 500; ++i) {
        const Vector2 start{static_cast<float>(i % 11) - 5, static_cast<float>(i % 7)};
        const BubbleFall fall = BubbleFall::Plan(start, -6, 5, parameters);
        SCOPED_TRACE(testing::Message() << "from " << start.x << ", " << start.y << " to " << fall.end.x);
        EXPECT_EQ(fall.end.y, -6);
        EXPECT_LE(std::abs(fall.end.x), 5);
        EXPECT_GE(std::abs(fall.end.x), 1);
        EXPECT_GT(fall.duration, 0);
        EXPECT_LE(fall.duration, parameters.maxDropDuration);
        EXPECT_NEAR(fall.PlaceAt(0, start).y, start.y, 1e-4f);
        EXPECT_NEAR(fall.PlaceAt(fall.duration, start).y, fall.end.y, 1e-4f);
        // The arc is one of free fall: half the gravity is what it sags between its ends.
        const float sag = fall.PlaceAt(fall.duration / 2, start).y - (start.y + fall.end.y) / 2;
        // With y = y0 + vt + at²/2 the middle holds aT²/8 and the mean of the ends aT²/4, so v
        // cancels out and -aT²/8 remains: 0.2 for a = -10 and T = 0.4 s.
        EXPECT_NEAR(sag, -parameters.dropGravity * fall.duration * fall.duration / 8, 1e-3f);
    }
}

TEST(BubbleFall, GoesStraightDownWhereNoOtherPlaceIsInReach)
{
    BubbleAnimationParameters parameters;
    // At 0.1 units a second it would take 8 s to get from 0.2 to 1, the nearest x allowed in the
    // test above.
    parameters.dropInitialVelocityXRange = {0, 0.1f};
    EXPECT_EQ(BubbleFall::Plan({0.2f, 0}, -6, 5, parameters).end.x, 0.2f);
}

TEST(BubbleFall, OfABubbleBelowTheFloorIsShort)
{
    const BubbleFall fall = BubbleFall::Plan({3, -8}, -6, 5, BubbleAnimationParameters());
    EXPECT_GT(fall.duration, 0);
    EXPECT_LT(fall.duration, 0.1f);
    // The floor at -6 lies above this bubble, and the fall must not lift it there.
    EXPECT_EQ(fall.end.y, -8);
    EXPECT_FALSE(std::isnan(fall.end.x));
}

TEST(BubbleSpring, SwingsBackAndRests)
{
    const BubbleAnimationParameters parameters;
    BubbleSpring spring;
    spring.Start();
    spring.Push({0, 25}, parameters);
    EXPECT_EQ(spring.velocity, Vector2(0, parameters.maxSpringVelocity));
    float highest = 0;
    float lowest = 0;
    int steps = 0;
    // The bound ends the loop should the spring never rest. The offset is also zero on a pass
    // through the middle, so only together with a zero velocity does it mean rest.
    for (; spring.IsMoving() && steps < 500; ++steps) {
        spring.Step(0.02f, parameters);
        highest = std::max(highest, spring.Offset().y);
        lowest = std::min(lowest, spring.Offset().y);
    }
    EXPECT_GT(highest, 0.1f);
    EXPECT_LT(highest, 0.3f);
    EXPECT_LT(lowest, 0);
    EXPECT_GT(lowest, -highest);
    EXPECT_LT(steps, 100);
    EXPECT_EQ(spring.Offset(), Vector2());
    EXPECT_EQ(spring.velocity, Vector2());
}

} // namespace
} // namespace vorpex

/*
 * Feeds StickyAim a cell and an angle frame by frame and checks the angle it gives back last, then
 * checks which points GetGuidePath makes of an aimed and a fired path. Both tests run through a
 * table. The rows don't influence each other, because each one gets a new StickyAim or a single
 * call, and its text goes into the trace to name the case that failed.
 */
#include "game/shooter/ShotAim.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

constexpr float FRAME = 1.0f / 60;

// At 60 frames a second, a slip of 3 frames lasts 0.05 s and is ignored, while 5 frames on the new
// cell, about 0.083 s, are enough to move the aim there.
TEST(StickyAim, HoldsTheCellWhereTheFingerRested)
{
    struct Rest {
        RowCol cell;
        float angle;
        int frames;
    };
    constexpr RowCol LEFT(5, 2);
    constexpr RowCol RIGHT(5, 7);
    const struct {
        const char* why;
        std::vector<Rest> way;
        float fired;
    } examples[] = {
        {"the finger's last angle within the cell counts", {{LEFT, -120, 8}, {LEFT, -118, 8}}, -118},
        {"a slip while lifting doesn't count", {{LEFT, -120, 12}, {RIGHT, -60, 3}}, -120},
        {"a slip over several cells neither", {{LEFT, -120, 12}, {{6, 4}, -100, 1}, {RIGHT, -60, 2}}, -120},
        {"resting on the new cell does", {{LEFT, -120, 12}, {RIGHT, -60, 5}}, -60},
        {"nothing has been held yet", {{LEFT, -120, 2}}, -120},
        {"an aim that lands nowhere holds nothing", {{LEFT, -120, 12}, {RowCol::INVALID, -20, 6}}, -20},
        {"what was held long ago has faded", {{LEFT, -120, 12}, {RIGHT, -60, 12}, {{6, 4}, -100, 2}}, -60},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        StickyAim aim;
        double now = 0;
        float fired = 0;
        for (const Rest& rest : example.way)
            for (int i = 0; i < rest.frames; ++i)
                fired = aim.Aim(rest.cell, rest.angle, FRAME, now += FRAME);
        EXPECT_EQ(fired, example.fired);
    }
}

TEST(GuidePath, FollowsTheFingerWithTheEndOfTheRoundedShot)
{
    using Path = std::vector<Vector2>;
    // In the second row the shot's last piece, from {0, 6} to {6, 6}, is 6 long. The finger's last
    // piece runs in the direction {0.6, -0.8}, so the path shown ends at {0, 5} + 6 * {0.6, -0.8}
    // = {3.6, 0.2}.
    const struct {
        const char* why;
        Path aimed, fired, shown;
    } examples[] = {
        {"as long as the shot", {{5, 9}, {5, 4}}, {{5, 9}, {5, 6}}, {{5, 9}, {5, 6}}},
        {"the finger's bounce, the shot's last piece",
         {{5, 9}, {0, 5}, {3, 1}},
         {{5, 9}, {0, 6}, {6, 6}},
         {{5, 9}, {0, 5}, {3.6f, 0.2f}}},
        {"a bounce that only the finger's angle has",
         {{5, 9}, {0, 9}, {4, 3}},
         {{5, 9}, {2, 5}},
         {{5, 9}, {0, 9}}},
        {"a bounce that only the shot has",
         {{5, 9}, {1, 4}},
         {{5, 9}, {0, 5}, {2, 3}},
         {{5, 9}, {0, 5}, {2, 3}}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const Path shown = GetGuidePath(example.aimed, example.fired);
        ASSERT_EQ(shown.size(), example.shown.size());
        for (std::size_t i = 0; i < shown.size(); ++i)
            EXPECT_LT(Distance(shown[i], example.shown[i]), 0.001f) << "point " << i;
    }
}

} // namespace
} // namespace vorpex

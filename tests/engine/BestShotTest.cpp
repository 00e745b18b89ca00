/*
 * Runs the shot finder on four small boards and checks that its best score passes 100 just where
 * some shot clears something.
 */
#include "engine/solver/BestShot.h"

#include "engine/level/BoardPicture.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(BestShot, TakesNoLostShotForASuccess)
{
    const struct {
        const char* why;
        const char* picture;
        bool clears;
    } examples[] = {
        {"a match", "G G G G R R R G G G G", true},
        {"a match that only breaks armour", "G G G G Ra Ra Ra G G G G", true},
        {"black holes swallow the shot", "O O O O O G O O O O O", false},
        {"flat shots stop in mid-air", "G", false},
    };
    for (const auto& example : examples) {
        const BestShot best =
            BestShot::Find(BoardFrom(example.picture), std::make_shared<BulletBubbleBasic>(0));
        // The comparison itself is compared with the flag, so a best score of exactly 100 counts
        // as clearing nothing.
        EXPECT_EQ(best.score > 100, example.clears) << example.why;
    }
}

} // namespace
} // namespace vorpex

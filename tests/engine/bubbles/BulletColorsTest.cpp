/*
 * Draws shot colours from a chooser that is fed by a script, by a forced colour and by three
 * random modes. Each test makes its own chooser and calls it repeatedly, because script index,
 * weights, bag and repeat count carry over from call to call. The colours on the board are passed
 * in anew each time and limit what may be drawn.
 */
#include "engine/bubbles/BulletColors.h"
#include "engine/EngineHost.h"
#include "engine/bubbles/BulletBubble.h"

#include <gmock/gmock.h>

#include <set>

namespace vorpex
{
namespace
{

std::vector<BulletBubblePtr> Script(std::initializer_list<int> colors)
{
    std::vector<BulletBubblePtr> bullets;
    for (const int color : colors)
        bullets.push_back(std::make_shared<BulletBubbleBasic>(color));
    return bullets;
}

} // namespace

TEST(BulletColors, FollowTheScriptAsFarAsItsColoursAreThere)
{
    BulletColors colors;
    EXPECT_EQ(colors.GetNext({}, Script({0})), -1);
    EXPECT_EQ(colors.currentBulletIndex, 0);
    // The 0 isn't on the board and is skipped, the 2 is taken, and the index stops behind it at 2.
    // The next call skips the last 0 as well and reaches the end, 3.
    EXPECT_EQ(colors.GetNext({2, 1}, Script({0, 2, 0})), 2);
    EXPECT_EQ(colors.currentBulletIndex, 2);
    colors.GetNext({2, 1}, Script({0, 2, 0}));
    EXPECT_EQ(colors.currentBulletIndex, 3);

    BulletColors withOtherShots;
    const auto bullets = std::vector<BulletBubblePtr>{std::make_shared<BulletBubbleLaser>(), Script({1})[0]};
    EXPECT_EQ(withOtherShots.GetNext({2, 1}, bullets), 1);
}

TEST(BulletColors, AForcedColourWaitsUntilItIsOnTheBoard)
{
    BulletColors colors;
    colors.nextBulletColorOverride = 5;
    // The 5 has to wait here, so the script supplies its first colour.
    EXPECT_EQ(colors.GetNext({1, 2}, Script({1, 2, 1})), 1);
    // Using the forced colour clears it but leaves the script index alone, which is why the next
    // call gives 2.
    EXPECT_EQ(colors.GetNext({1, 5}, Script({1, 2, 1})), 5);
    EXPECT_EQ(colors.nextBulletColorOverride, -1);
    EXPECT_EQ(colors.GetNext({1, 2}, Script({1, 2, 1})), 2) << "the script goes on where it was";
}

TEST(BulletColors, NeverDrawOneThreeTimesInARow)
{
    for (const auto mode :
         {BulletRandomization::Bagged, BulletRandomization::Weighted, BulletRandomization::Random}) {
        EngineHost::Current().random.Seed(7);
        BulletColors colors;
        colors.bulletRandomizationMode = mode;
        std::vector<int> drawn;
        std::vector<int> onBoard = {1, 4};
        for (int i = 0; i < 3000; ++i) {
            // Colour 4 is in both sets, so a run of it could span a change.
            if (i % 50 == 0) // colours come and go, also while the bag is half empty
                onBoard = i % 100 == 0 ? std::vector{1, 4} : std::vector{4, 6, 2};
            drawn.push_back(colors.GetNext(onBoard, {}));
            ASSERT_THAT(onBoard, testing::Contains(drawn.back()));
            ASSERT_FALSE(i >= 2 && drawn[i] == drawn[i - 1] && drawn[i] == drawn[i - 2]) << i;
        }
        EXPECT_THAT(std::set<int>(drawn.begin(), drawn.end()), testing::ElementsAre(1, 2, 4, 6));
    }
}

TEST(BulletColors, KeepWeightsAndBagInEveryMode)
{
    BulletColors colors;
    colors.GetNext({1, 4}, Script({4, 4}));
    // Two of each colour, less the 4 that the script has just used, although the default mode was
    // never changed.
    EXPECT_EQ(colors.GetBulletColorBag(), (std::vector{1, 1, 4}));
    EXPECT_EQ(colors.GetColorWeights()[4], (std::pair{4, 70}));
    EXPECT_EQ(colors.GetColorWeights()[1], (std::pair{1, 100}));
    colors.GetNext({1, 4}, Script({4, 4}));
    EXPECT_EQ(colors.GetColorWeights()[4], (std::pair{4, 40}));
    // Each use costs a colour 30 of its weight: 100, 70, 40, 10. With a single colour left, a
    // third 4 in a row is allowed.
    colors.GetNext({4}, {}); // the last colour there is
    EXPECT_EQ(colors.GetColorWeights()[4], (std::pair{4, 10}));
    EXPECT_EQ(colors.repeatedBulletColorCount, 3);
}

} // namespace vorpex

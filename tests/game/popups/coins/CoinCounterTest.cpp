/*
 * Follows coins on their way to the counter: the curve they fly, the share each sprite carries and
 * the number shown while flights overlap or are cut short. The inventory has the new sum at once
 * and the counter catches up as shares land, so the tests compare the two. A flight must also
 * leave nothing behind, neither a sprite outside its pool nor the foreground camera switched on.
 */
#include "core/tween/KESTweenSequencer.h"
#include "game/popups/coins/BubbleCollectEffects.h"
#include "game/popups/coins/CoinGame.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/popups/level/LevelStartController.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// A straight path from (0, 0) to (8, 10) would be at (4, 5) halfway. The expected (6, 2) lies to
// the right of it and below, and with curvature -1 the point (2, 7) lies to the left and above.
// Swapping the ends must not change the curve.
TEST(CollectPath, BendsThroughTheCornerBelowItsHigherEnd)
{
    const struct {
        const char* why;
        Vector3 start, end;
        float curvature;
        Vector2 halfWay;
    } examples[] = {
        {"level ends: straight", {0, 2}, {8, 2}, 1, {4, 2}},
        {"upright: straight", {3, 0}, {3, 10}, 1, {3, 5}},
        {"rising", {0, 0}, {8, 10}, 1, {6, 2}},
        {"falling takes the same way", {8, 10}, {0, 0}, 1, {6, 2}},
        {"a negative curvature bulges the other way", {0, 0}, {8, 10}, -1, {2, 7}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const Vector3 point = CalculatePathCurve(example.start, example.end, example.curvature)[0.5f];
        EXPECT_NEAR(point.x, example.halfWay.x, 1e-4);
        EXPECT_NEAR(point.y, example.halfWay.y, 1e-4);
    }
}

TEST(CollectEffect, SplitsTheAmountOverAtMostTenSpritesAndGivesThemBack)
{
    // With 25 coins each of ten sprites carries 25 / 10 = 2, and the last adds the remaining 5 to
    // make 7. Below ten there is one sprite for each coin. Zero and negative amounts send none,
    // yet must still report completion once, or whoever waits for it would hang.
    const std::pair<int, std::vector<int>> examples[] = {
        {25, {2, 2, 2, 2, 2, 2, 2, 2, 2, 7}}, {3, {1, 1, 1}}, {0, {}}, {-4, {}}};
    CoinGame game(0);
    for (const auto& [amount, expected] : examples) {
        SCOPED_TRACE(amount);
        std::vector<int> shares;
        int completions = 0;
        BubbleCollectCoinEffect::GetEffectInstance()
            ->GetEffectTweener(
                amount, {{0, 0}, 1}, {{3, 4}, 1}, [&shares](int share) { shares.push_back(share); },
                [&completions] { ++completions; })
            ->Start();
        EXPECT_EQ(game.FlyingSprites(), std::ssize(expected));
        game.Frames(40, 0.05f);
        EXPECT_EQ(shares, expected);
        EXPECT_EQ(completions, 1);
        EXPECT_EQ(game.FlyingSprites(), 0);
        EXPECT_FALSE(game.screen().ForegroundGameCamera()->IsEnabled());
    }
}

TEST(CoinCounter, EndsOnTheTrueSumWhateverHappensToTwoFlights)
{
    const struct {
        const char* why;
        // The second flight waits 0.3 seconds, so two frames, 0.1 seconds, fall into its delay,
        // while 24 frames are 1.2 seconds.
        int framesBefore; // of 50 ms
        std::function<void(KESTweenSequencer& second)> disturb;
    } examples[] = {
        {"both land", 0, [](auto&) {}},
        {"one is cancelled during its delay", 2, [](auto& second) { second.CancelSequence(); }},
        {"one is cancelled in the air", 24, [](auto& second) { second.CancelSequence(); }},
        {"the first is cut short", 18,
         [](auto&) { CoinGame::counter().CancelCurrentCollectCoinsAnimation(); }},
        {"the count is synced", 18, [](auto&) { CoinGame::counter().SyncCoinCount(); }},
    };
    CoinGame game(0);
    game.ui().SetInventoryHeaderShown(true, Animate::No);
    const Image& source = game.counter().GetCollectCoinAnimationTargetImage();
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        game.SetCoins(1'234'500);
        // The inventory gets both amounts before any coin flies: 1,234,500 + 25 + 42 = 1,234,567.
        // The animations bring no coins themselves, so cancelling one must not change the sum.
        game.inventory().AddCoins(25 + 42);
        game.counter().PlayCollectCoinsAnimation(25, source);
        const auto second = std::make_shared<KESTweenSequencer>();
        const TweenerPtr flight = game.counter().GetCollectCoinsTween(42, source, 0.2f);
        flight->delay = 0.3f;
        second->AddTweener(flight);
        second->StartSequence();
        EXPECT_EQ(game.ShownCoins(), "1,234,500");

        std::vector<int> shown;
        for (int frame = 0; frame < 60; ++frame) {
            if (frame == example.framesBefore)
                example.disturb(*second);
            game.Frames(1, 0.05f);
            shown.push_back(game.counter().DisplayedCoinCount());
        }
        // The number may pause or jump ahead, but never fall, not even in the frame of the
        // disturbance.
        EXPECT_TRUE(std::ranges::is_sorted(shown)) << testing::PrintToString(shown);
        EXPECT_EQ(game.ShownCoins(), "1,234,567");
        EXPECT_EQ(source.GetTransform().LocalScale().x, 1);
        EXPECT_EQ(game.FlyingSprites(), 0);
        EXPECT_FALSE(game.screen().ForegroundGameCamera()->IsEnabled());
    }
}

TEST(CoinCounter, TakesInALevelsCoinsAboveTheResultsStaysForTheMapAndLeavesForTheNextLevel)
{
    CoinGame game(0);
    const SceneObject& counter = game.counter().Object();
    EXPECT_FALSE(counter.IsActiveInScene());
    game.Win();
    const Ref results = game.UntilShown<BubbleResultsScreenController>();
    EXPECT_TRUE(game.IsCounterAboveDimmer());
    // The level's coins are not shown yet; 200 is what the player had before.
    EXPECT_EQ(game.ShownCoins(), "200");
    game.Until([&results] { return !results->IsResultsAnimationRunning(); });
    EXPECT_GT(game.Coins(), 200);
    EXPECT_EQ(game.ShownCoins(), std::to_string(game.Coins()));

    game.TapOn("Next");
    // The reference turns empty when the results are gone. Waiting for that and for the end of the
    // transition makes sure that the next checks see the map.
    game.Until([&results] {
        return !results && !BubbleScreenController::instance()->IsAnimatingScreenTransition();
    });
    game.UntilShown<LevelStartController>();
    EXPECT_TRUE(counter.IsActiveInScene());
    // Being active isn't enough, as a counter that has faded out would be active too.
    EXPECT_EQ(CanvasGroup::AlphaAt(counter), 1);
    EXPECT_FALSE(game.IsCounterAboveDimmer());

    game.TapOn("Play");
    game.Frames(30);
    game.UntilPlayable();
    EXPECT_FALSE(counter.IsActiveInScene());
}

} // namespace
} // namespace vorpex

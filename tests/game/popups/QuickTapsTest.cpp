// Whoever shoots by quick taps, or hammers on a button, taps on for a moment when a popup comes.
#include "game/popups/coins/CoinGame.h"
#include "game/popups/level/BubbleResultsScreenController.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// The session gets the difference to three, which is negative when more bullets are left: with 20
// it is -17. The place returned lies in the field, so the taps to come are shots.
Vector2 BeginWithThreeShots(CoinGame& game)
{
    game.session().ContinueGameWithMoreBullets(3 - game.session().CurrentNumOfBullets());
    return CoinGame::Towards(-100);
}

Vector2 BeginAtNext(CoinGame& game)
{
    game.Win();
    game.UntilShown<BubbleResultsScreenController>();
    // Each round reads the number of views before it presses Escape, so a round that closes a
    // prompt answers false and the next one looks again. Next may be looked up when the results
    // stand alone and take input.
    game.Until([&game] {
        const std::size_t views = game.ui().DisplayedViews().size();
        if (views > 1 && !game.ui().IsViewAnimating())
            game.Key("Escape"); // a prompt
        return views == 1 && !game.ui().IsResultsScreenInputBlocked();
    });
    return game.MiddleOf(game.Part("Next"));
}

TEST(QuickTaps, NeitherPayNorGiveUpNorClaimUntilTheFingerHasRested)
{
    const struct {
        std::string button; // of the popup that comes
        int levelIndex;
        Vector2 (*begin)(CoinGame&); // returns where the taps go
    } cases[] = {{"Coins", 13, &BeginWithThreeShots},
                 {"CloseButton", 13, &BeginWithThreeShots},
                 {"Claim", 9, &BeginAtNext}};
    for (const auto& [button, levelIndex, begin] : cases) {
        for (const float secondsBetween : {0.35f, 0.6f}) {
            SCOPED_TRACE(Format("{0}, every {1:0.00} seconds", button, secondsBetween));
            CoinGame game(levelIndex);
            const Vector2 place = begin(game);
            // In the Next case the results are already a view, and must not pass for the popup
            // that is to come.
            const Ref<KESIPresentableUIView> before = KESUIManager::instance->GetTopDisplayedView();
            const auto isOffered = [&] {
                const auto* top = KESUIManager::instance->GetTopDisplayedView();
                return top && top != before.Get() && FindShown(TopView(), button);
            };
            std::optional<Ref<KESIPresentableUIView>> offer; // the first popup with that button
            int coins = 0;
            for (int tap = 0; tap < 30; ++tap) {
                // The coins are noted before the first tap that aims at the button. From then on
                // the taps follow the button, for 10.5 seconds in all at 0.35 between them.
                if (!offer && isOffered()) {
                    offer = KESUIManager::instance->GetTopDisplayedView();
                    coins = CoinGame::Coins();
                }
                game.Tap(isOffered() ? game.MiddleOf(game.Part(button)) : place);
                game.Seconds(secondsBetween);
            }
            // The popup first seen must still be up, not closed and replaced by a second one.
            // After a second without taps, one tap has to close it.
            ASSERT_TRUE(offer && *offer && KESUIManager::instance->IsViewDisplayed(**offer));
            EXPECT_EQ(CoinGame::Coins(), coins);
            game.Seconds(1);
            game.TapOn(button);
            game.Until([&offer] { return !*offer || !KESUIManager::instance->IsViewDisplayed(**offer); });
        }
    }
}

} // namespace
} // namespace vorpex

/*
 * Plays a prize box through on the map and checks that its contents reach the inventory once for a
 * claim and twice after a whole video. OpenedBox builds the box, shows its popup and offers one
 * check of the amounts, scaled by how often the box was granted. The inventory changes at once,
 * while the shown counter follows when the flying items land, so the tests read both and wait for
 * the popup to go before they judge the end state. The last test uses no ready-made box but
 * reaches one through a won level.
 */
#include "game/ads/AdGame.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/popups/coins/CoinGame.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/popups/level/LevelStartController.h"
#include "game/popups/prizes/BubblePrizeBoxPopupController.h"
#include "game/popups/prizes/BubblePrizeBoxPopupItemView.h"
#include "platform/ui/CanvasGroup.h"
#include "support/LoggedEvents.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using PrizePopup = BubblePrizeBoxPopupController;

/// On the map, before a box of 50 coins, a rainbow shot, two boosters and fifteen unlimited minutes.
struct OpenedBox : CoinGame {
    static constexpr auto BOOSTER = BubblePreLevelBoosterType::ExtraShots;
    static constexpr auto TIMED_BOOSTER = BubblePreLevelBoosterType::FireFlies;

    OpenedBox() : CoinGame(3)
    {
        GoToMap();
        BubbleInventoryManager& inventory = CoinGame::inventory();
        // With no charges left, the rainbow count equals the number of grants, which ExpectGranted
        // relies on.
        inventory.ForcePowerUpChargeAmountForAll(0);
        BubblePrizeBoxData box;
        // The items are added in another order than they appear in: the popup shows coins,
        // power-up, booster and timed booster, as ShownAmounts and the logged events confirm.
        box.AddPrizeBoxItem(TIMED_BOOSTER, 15, true);
        box.AddPrizeBoxItem(BOOSTER, 2, false);
        box.AddPrizeBoxItem(inventory.CoinItemId(), 50, false);
        box.AddPrizeBoxItem(inventory.GetItemIDForPowerUpType(BulletBubbleType::Rainbow), 1, false);
        popup = ui().GetPrizeBoxPopupForData(box);
        popup->SetPrizeBoxPopupType(BubblePrizeBoxPopupType::SagaMapLevel);
        // The callback captures this, so an OpenedBox must stay where it was built.
        popup->SetOnDismissedCallback([this] { ++dismissals; });
        ui().ShowView(*popup);
    }
    void UntilButtonsWork()
    {
        Until([this] { return CanvasGroup::IsInteractableAt(Part("Claim")) && !ui().IsViewAnimating(); });
    }
    // With times = 2 this means 300 coins, 2 rainbow shots, 4 boosters and 30 minutes. With 0, the
    // unlimited booster reports -1 rather than 0 minutes.
    void ExpectGranted(int times) const
    {
        BubbleInventoryManager& inventory = CoinGame::inventory();
        EXPECT_EQ(Coins(), 200 + 50 * times);
        EXPECT_EQ(inventory.GetCurrentPowerUpChargeCount(BulletBubbleType::Rainbow), times);
        EXPECT_EQ(inventory.GetCountForPreLevelBoosterType(BOOSTER), 2 * times);
        EXPECT_EQ(inventory.GetTotalMinutesDurationForUnlimitedBooster(TIMED_BOOSTER),
                  times ? 15 * times : -1);
    }
    /// From right to left.
    std::vector<std::string> ShownAmounts() const
    {
        std::vector<std::string> amounts;
        // The search covers the whole UI, so the list is empty once no prize item is left in it.
        for (const auto* item :
             ui().GetUiRoot()->Object().GetComponentsInChildren<BubblePrizeBoxPopupItemView>())
            amounts.push_back(
                ShownText(item->Object(), FindShown(item->Object(), "Time") ? "Time" : "Count"));
        return amounts;
    }

    Ref<PrizePopup> popup;
    int dismissals = 0;
};

TEST(PrizeBoxPopup, GrantsOnceAtTheClaimAndLeavesNothingBehind)
{
    using Game = OpenedBox;
    const struct {
        const char* why;
        std::function<void(Game&)> claim;
    } ways[] = {
        {"two quick claims",
         [](Game& game) {
             game.UntilButtonsWork();
             game.TapOn("Claim");
             // Calling the handlers directly goes past whatever the UI blocks, so the popup itself
             // has to ignore the repeated claims.
             game.popup->HandleClaimButtonPressed();
             game.popup->HandleRewardButtonPressed();
             // The coins are in the inventory already, but the counter still waits for the flying
             // ones.
             EXPECT_EQ(game.ShownCoins(), "200");
         }},
        {"the back key before the box has opened",
         [](Game& game) {
             game.Until([&game] { return !game.ui().IsViewAnimating(); });
             game.Key("Escape");
             EXPECT_THAT(game.ShownAmounts(), ElementsAre("50", "1", "2", "15:00"));
         }},
        {"a new screen size while the items fly",
         [](Game& game) {
             game.UntilButtonsWork();
             game.TapOn("Claim");
             game.Frames(120);
             // The resize cuts the flight short: three frames later the popup is gone, yet the
             // player must have one full grant.
             Screen::Resize(Screen::Width(), Screen::Height() - 200);
             game.Frames(3);
             EXPECT_FALSE(game.popup);
         }},
    };
    for (const auto& way : ways) {
        SCOPED_TRACE(way.why);
        Game game;
        // Created after the game, so that the list begins with the claim and not with the opening
        // of the box.
        LoggedEvents events;
        way.claim(game);
        game.ExpectGranted(1);
        game.Until([&game] { return !game.popup; });
        game.Frames(20);
        // Checked again after the landing, since an arriving item may move the counter but must
        // not grant anything a second time.
        game.ExpectGranted(1);
        EXPECT_EQ(game.dismissals, 1);
        EXPECT_EQ(game.ShownCoins(), "250");
        EXPECT_THAT(game.ShownAmounts(), testing::IsEmpty());
        EXPECT_EQ(game.FlyingSprites(), 0);
        EXPECT_EQ(game.ui().SagaMapFooter()->GetCurrentLevelButtonRectTransform().LocalScale().x, 1);
        EXPECT_THAT(events.Names(), ElementsAre("PopupClicked", "CurrencyEarned", "PowerUpClaimed",
                                                "BoosterClaimed", "UnlimitedBoosterClaimed"));
    }
}

TEST(PrizeBoxPopup, IsDoubledByAWholeVideoOnly)
{
    const AdSettings ads({{"seconds", 0}, {"behaviour", "skips"}});
    OpenedBox game;
    game.UntilButtonsWork();
    game.TapOn("Double");
    game.Until([&game] { return game.ui().GetTopDisplayedView() != game.popup.Get(); });
    game.Until([&game] { return !game.ui().IsViewAnimating(); });
    // Leaves the view that the skipped video brought up. The box must come back unclaimed and
    // still offer its buttons.
    game.Key("Escape");
    game.UntilShown<PrizePopup>();
    game.ExpectGranted(0);

    AdSettings::Set("behaviour", "works");
    game.Frames(50, 0.2f); // videos keep a distance
    LoggedEvents events;
    game.TapOn("Double");
    game.Until([&game] { return game.Coins() > 200; });
    game.ExpectGranted(2);
    // The request names the doubled amounts: 50, 1, 2 and 15 become 100, 2, 4 and 30, which add up
    // to 136. A superset is enough, as other events may be logged in the meantime.
    EXPECT_THAT(events.Take(), testing::IsSupersetOf({"RVRequested: SagaMap, 0_100,5_2,12_4,14_30, 136, 0",
                                                      "CurrencyEarned: 100, RVDoubleSagaMap"}));
    game.Until([&game] { return !game.ui().IsViewDisplayed(); });
    EXPECT_THAT(game.ShownAmounts(), ElementsAre("100", "2", "4", "30:00"));
    game.Until([&game] { return !game.popup; });
    EXPECT_EQ(game.ShownCoins(), "300");
}

TEST(PrizeBoxPopup, IsDoubledAlsoWhenTheRewardComesAfterTheClaim)
{
    AdSettings ads({{"seconds", 0.5}});
    OpenedBox game;
    ads.settings->Set("services.answerSeconds", 30);
    game.UntilButtonsWork();
    game.TapOn("Double");
    game.Until([&game] { return game.ui().GetTopDisplayedView() != game.popup.Get(); }, 30);
    game.Until([&game] { return !game.ui().IsViewAnimating(); });
    game.Key("Escape"); // that there was no video
    game.UntilShown<PrizePopup>();
    game.UntilButtonsWork();
    game.TapOn("Claim");
    game.Until([&game] { return !game.popup; });
    game.ExpectGranted(1);
    // The popup is gone by now, so the late reward has to grant the second share without it: 250
    // coins become 300.
    game.Until([&game] { return game.Coins() > 250; }, 20);
    game.ExpectGranted(2);
    EXPECT_EQ(game.ShownCoins(), "300");
}

TEST(PrizeBoxPopup, ComesBetweenAWinAndTheNextLevelOnce)
{
    CoinGame game(19);
    game.inventory().ForEachPreLevelBooster([](auto& booster) { booster.hasSeenFTUE = true; });
    game.Win();
    const Ref results = game.UntilShown<BubbleResultsScreenController>();
    game.Until([&results] { return !results->IsResultsAnimationRunning(); });
    // Read only after the results animation, so that coins from the win are not mistaken for those
    // of the box.
    const int coins = game.Coins();
    game.ui().DismissAllViewsImmediately(); // with whatever prompt follows a win
    BubbleScreenController::instance()->PerformGameWonTransition();
    game.UntilShown<PrizePopup>();
    game.Key("Escape");
    EXPECT_EQ(game.UntilShown<LevelStartController>()->LevelIndex(), 20);
    EXPECT_GT(game.Coins(), coins);

    // The box for this level was given above, so the callback must run within the call itself: no
    // frame passes before the check.
    bool isOver = false;
    BubbleScreenController::instance()->AttemptToAwardPrizeBoxForSagaMapProgress(
        20, [&isOver] { isOver = true; });
    EXPECT_TRUE(isOver);
}

} // namespace
} // namespace vorpex

/*
 * Buys a power-up during a level and a booster before one, and checks coins, stock, events and
 * display along the way. RainbowOffer puts the player in front of the offer with a chosen number
 * of coins above or below the price. A purchase is booked at the tap, while the coin counter and
 * the shot follow their animations, so the tests compare inventory and view both before and after
 * the popup has gone. Two tests act in the moments when a view is just leaving.
 */
#include "core/tween/ValueTweeners.h"
#include "game/popups/coins/CoinGame.h"
#include "game/popups/level/LevelStartController.h"
#include "game/popups/shop/BubblePurchaseBoosterPopupController.h"
#include "game/popups/shop/BubblePurchasePowerUpPopupController.h"
#include "platform/ui/CanvasGroup.h"
#include "support/LoggedEvents.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

/// The player has tapped the rainbow shot and has none.
struct RainbowOffer : CoinGame {
    static constexpr BulletBubbleType TYPE = BulletBubbleType::Rainbow;

    explicit RainbowOffer(int coinsToSpare) : CoinGame(22)
    {
        BubbleInventoryManager& inventory = CoinGame::inventory();
        // The offer sells a whole pack, so its price is the unit price times the quantity. With
        // coinsToSpare 0 the player can pay exactly; with -1 one coin is missing.
        price = inventory.GetPowerUpPriceForType(TYPE) * inventory.GetPowerUpPurchaseQuantityForType(TYPE);
        SetCoins(price + coinsToSpare);
        inventory.ForceSetPowerUpChargeCountForType(TYPE, 0);
        // Brings the button's view in line with the forced count before it is tapped.
        footer().UpdatePowerUpViewCharge(false);
        TapButton();
        popup = UntilShown<BubblePurchasePowerUpPopupController>();
    }
    void TapButton() { Tap(PlaceOfPowerUp(TYPE)); }
    int Rainbows() const { return inventory().GetCurrentPowerUpChargeCount(TYPE); }
    bool IsLoaded() const { return session().CurrentBulletModel()->GetBulletType() == TYPE; }

    int price = 0;
    Ref<BubblePurchasePowerUpPopupController> popup;
};

TEST(PowerUpOffer, SellsOnceForTheLastCoinAndLoadsTheShotWhenItHasLanded)
{
    RainbowOffer game(0);
    EXPECT_EQ(game.TextOf("Title"), "Rainbow");
    EXPECT_EQ(game.TextOf("Price"), std::to_string(game.price));
    LoggedEvents events;
    game.TapOn("Buy");
    EXPECT_EQ(game.Coins(), 0);
    EXPECT_EQ(game.Rainbows(), 1);
    EXPECT_GT(game.counter().DisplayedCoinCount(), 0);

    // Neither the handlers nor the back key may do anything after the purchase: no second sale, no
    // further event, no early closing.
    game.popup->OnPurchaseButtonPressed();
    game.popup->OnExitButtonPressed();
    game.Key("Escape");
    EXPECT_THAT(events.Names(), ElementsAre("PopupClicked", "CurrencySpent", "PowerUpClaimed"));
    EXPECT_TRUE(game.ui().IsViewDisplayed(*game.popup));

    // The popup leaves before the shot lands. One sprite is still flying then, and shooting stays
    // blocked until it has arrived and the shot is loaded.
    game.Until([&game] { return !game.popup; });
    EXPECT_EQ(game.counter().DisplayedCoinCount(), 0);
    EXPECT_EQ(game.FlyingSprites(), 1);
    EXPECT_FALSE(game.session().CanShoot());
    EXPECT_FALSE(game.IsLoaded());
    game.Until([&game] { return game.session().CanShoot(); });
    EXPECT_TRUE(game.IsLoaded());
    EXPECT_FALSE(game.counter().Object().IsActiveInScene());
    game.TapButton();
    EXPECT_FALSE(game.IsLoaded()) << "its button knows that it is selected";
}

TEST(PowerUpOffer, StaysUsableWhenOneCoinIsMissing)
{
    RainbowOffer game(-1);
    LoggedEvents events;
    game.TapOn("Buy");
    game.Frames(30);
    // Closes the message about the missing coins, which is logged as Ok. The offer beneath must be
    // the same popup as before, not a new one.
    game.Key("Escape");
    EXPECT_EQ(game.UntilShown<BubblePurchasePowerUpPopupController>(), game.popup);
    EXPECT_TRUE(game.IsCounterAboveDimmer());
    game.TapOn("CloseButton");
    game.Until([&game] { return !game.popup; });
    EXPECT_THAT(events.Take(), ElementsAre("PopupClicked: PowerUp Purchase Popup: Rainbow, Coins",
                                           "PopupShown: NotEnoughCoins", "PopupClicked: NotEnoughCoins, Ok",
                                           "PopupClicked: PowerUp Purchase Popup: Rainbow, Close"));
    EXPECT_EQ(game.Coins(), game.price - 1);
    EXPECT_EQ(game.Rainbows(), 0);
    EXPECT_FALSE(game.IsLoaded());
}

TEST(PowerUpOffer, ATapWhileAViewLeavesLoadsNoUnpaidShot)
{
    RainbowOffer game(0);
    // Slower than its dimmer, as the goals screen is.
    game.ui().DismissView(*game.popup, {.tweener = KESGenericTweener::CreateDelay(2)});
    game.Frames(60);
    // Nothing was bought and the stock is empty, so the tap must leave the current bubble as it
    // is.
    game.TapButton();
    EXPECT_FALSE(game.IsLoaded());
}

TEST(PowerUpOffer, TakesTheCounterOverFromAPopupThatIsJustLeaving)
{
    RainbowOffer game(0);
    game.TapOn("CloseButton");
    // Both popups use the one coin counter, so the end of the first must not hide or fade it under
    // the second.
    game.ui().ShowPurchasePowerUpPopup(BulletBubbleType::Fireball, {});
    game.Frames(40);
    EXPECT_TRUE(game.counter().Object().IsActiveInScene());
    EXPECT_TRUE(game.IsCounterAboveDimmer());
    EXPECT_EQ(CanvasGroup::AlphaAt(game.counter().Object()), 1);
}

TEST(BoosterOffer, SwitchesTheBoosterOnOnlyWhenItIsBought)
{
    constexpr auto TYPE = BubblePreLevelBoosterType::ExtraShots;
    CoinGame game(22);
    BubbleInventoryManager& inventory = game.inventory();
    inventory.ForEachPreLevelBooster([](auto& booster) { booster.hasSeenFTUE = true; });
    const BubblePreLevelBoosterDefinition& offer = *inventory.GetPreLevelBoosterDefinitionDataForType(TYPE);
    game.GoToMap();
    game.ui().ShowLevelSelectPopup(21);
    // Closing comes first, so both passes start with 200 coins and no booster. The std::string
    // type makes the == below compare text, not pointers.
    for (const std::string button : {"CloseButton", "Buy"}) {
        SCOPED_TRACE(button);
        game.UntilShown<LevelStartController>();
        game.TapOn("ExtraShots");
        game.Frames(36);
        game.Tap(game.Part("Buy")); // the second of two taps on the "+"
        EXPECT_EQ(game.Coins(), 200);
        const Ref popup = game.UntilShown<BubblePurchaseBoosterPopupController>();
        EXPECT_EQ(popup->GetPopupNameForAnalytics(), "PreLevelBooster Purchase Popup: BoosterExtraShots");
        EXPECT_EQ(game.TextOf("Body"),
                  Format("Gives you {0} extra shots in this level.", offer.boosterExtraShots));
        EXPECT_TRUE(game.IsCounterAboveDimmer());
        game.TapOn(button);
        game.Until([&popup] { return !popup; });

        // The expected numbers come from the booster's definition. If it gave 3 at 20 coins each,
        // 140 of the 200 coins would be left; after closing, bought is 0 and the sum stays 200.
        const int bought = button == "Buy" ? offer.boosterAmountToGive : 0;
        EXPECT_EQ(inventory.GetCountForPreLevelBoosterType(TYPE), bought);
        EXPECT_EQ(inventory.GetAmountOfPreLevelBoosterClaimedForLevelIndex(TYPE, 21), bought);
        EXPECT_EQ(inventory.IsPreLevelBoosterActive(TYPE), bought > 0);
        EXPECT_EQ(game.ShownCoins(), std::to_string(200 - bought * offer.boosterCost));
    }
}

} // namespace
} // namespace vorpex

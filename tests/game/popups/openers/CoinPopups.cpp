/*
 * Registers the offers, the prize box and the daily bonus with the popup walk, under a name and
 * the key they are listed as. The constants are set up during static initialisation, so the
 * singletons are used only inside the lambdas, which run when a popup is opened.
 */
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/prizes/BubblePrizeBoxPopupController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "support/PopupWalk.h"

namespace vorpex
{
namespace
{

const PopupOpener powerUpOffer({
    .name = "PowerUpOffer",
    .listedAs = "powerUpPopupPath",
    .open =
        [](WatchableScene&) {
            BubbleUIManager::gameInstance()->ShowPurchasePowerUpPopup(BulletBubbleType::Fireball, {});
        },
});

const PopupOpener boosterOffer({
    .name = "BoosterOffer",
    .listedAs = "boosterBuyPopupPath",
    .open =
        [](WatchableScene&) {
            BubbleUIManager::gameInstance()->ShowBoosterPurchasePopup(BubblePreLevelBoosterType::ExtraShots,
                                                                      {});
        },
});

const PopupOpener prizeBox({
    .name = "PrizeBox",
    .listedAs = "prizeBoxPopup",
    .open =
        [](WatchableScene&) {
            BubblePrizeBoxData box;
            // Covers a four-digit sum, a plain count and a time of 90 minutes, which the items
            // display differently.
            box.AddPrizeBoxItem(BubbleInventoryManager::instance->CoinItemId(), 1250, false);
            box.AddPrizeBoxItem(BubblePreLevelBoosterType::ExtraShots, 2, false);
            box.AddPrizeBoxItem(BubblePreLevelBoosterType::FireFlies, 90, true);
            // The map has to be in place, without a transition, before the box is shown over it.
            BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
            BubbleUIManager& ui = *BubbleUIManager::gameInstance();
            ui.ShowView(*ui.GetPrizeBoxPopupForData(box));
        },
    .settleSeconds = 4.5f,
});

const PopupOpener dailyBonus({
    .name = "DailyBonus",
    .listedAs = "dailyBonusMenuControllerPath",
    .open = [](WatchableScene&) { BubbleUIManager::gameInstance()->ShowDailyBonusMenu(3, {}); },
});

} // namespace
} // namespace vorpex

#include "game/economy/BubbleInventoryManager.h"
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

const PopupOpener dailyBonus({
    .name = "DailyBonus",
    .listedAs = "dailyBonusMenuControllerPath",
    .open = [](WatchableScene&) { BubbleUIManager::gameInstance()->ShowDailyBonusMenu(3, {}); },
});

} // namespace
} // namespace vorpex

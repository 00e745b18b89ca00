/*
 * Registers the booster instruction with the popup walk; the lambda runs only when the popup is to
 * be opened, not while the constant is initialised.
 */
#include "game/economy/PreLevelBoosters.h"
#include "game/ui/BubbleUIManager.h"
#include "support/PopupWalk.h"

namespace vorpex
{
namespace
{

const PopupOpener boosterInstruction({
    .name = "BoosterInstruction",
    .listedAs = "boosterFTUEPopupPath",
    .open =
        [](WatchableScene&) {
            // The one with the longest text.
            BubbleUIManager::gameInstance()->AttemptToShowFTUEBoosterPopup(
                BubblePreLevelBoosterType::FireFlies);
        },
});

} // namespace
} // namespace vorpex

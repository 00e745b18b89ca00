// The part of the game's view stack that opens its popups.
#include "game/ui/BubbleUIManager.h"

#include "game/data/BubbleLazyLoadingDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/boosters/BubbleBoosterInstructionPopupController.h"

namespace vorpex
{

bool BubbleUIManager::AttemptToShowFTUEBoosterPopup(BubblePreLevelBoosterType argType)
{
    auto* popup =
        InstantiateMultiLayoutUI<BubbleBoosterInstructionPopupController>(prefabDefs->boosterFTUEPopupPath);
    if (!popup)
        return false;
    popup->SetupForBoosterFTUE(argType);
    ShowView(*popup);
    BubbleInventoryManager::instance->OnPreLevelBoosterFTUEShown(argType);
    return true;
}

} // namespace vorpex

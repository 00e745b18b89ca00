/*
 * Turns the general purchase popup into an offer for one booster. SetupForBoosterPurchase maps the
 * booster to its instruction popup type, takes header and body from the texts of that type, and
 * passes them with quantity and price to the base, which does the selling.
 */
#include "game/popups/shop/BubblePurchaseBoosterPopupController.h"

#include "game/data/BubbleInstructionPopupDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/boosters/BubbleBoosterInstructionPopupController.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex
{

VORPEX_COMPONENT(BubblePurchaseBoosterPopupController);

void BubblePurchaseBoosterPopupController::SetupForBoosterPurchase(BubblePreLevelBoosterType type,
                                                                   int quantity, int price)
{
    // Set first: both texts are looked up by it, and so is the name for analytics, which is built
    // from None until this has run.
    currentGamePopupType = GetInstructionPopupTypeWithBoosterType(type);
    const BubbleInstructionPopupDefinitions& texts = BubbleGameLogic::instance->InstructionPopupDefinitions();
    // May be null; the text is then formatted with 0 extra shots.
    const auto* definition = BubbleInventoryManager::instance->GetPreLevelBoosterDefinitionDataForType(type);
    // Only the text of the extra shots has a place for their number.
    SetOffer(texts.GetInstructionPopupHeaderText(currentGamePopupType),
             Format(texts.GetInstructionPopupBodyText(currentGamePopupType),
                    definition ? definition->boosterExtraShots : 0),
             quantity, price);
    ForEachLayout(&Elements::SetBoosterType, type);
}

std::string BubblePurchaseBoosterPopupController::GetPopupNameForAnalytics() const
{
    return Format("PreLevelBooster Purchase Popup: {0}", NameOf(currentGamePopupType));
}

} // namespace vorpex

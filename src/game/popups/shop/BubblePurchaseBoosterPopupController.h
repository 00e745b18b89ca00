#pragma once

#include "engine/level/InstructionPopupType.h"
#include "game/popups/shop/BubblePurchasePopup.h"

namespace vorpex
{

/// Sells a booster that the player switches on before a level and doesn't have.
class BubblePurchaseBoosterPopupController : public BubblePurchasePopup
{
public:
    using Elements = BubblePurchaseBoosterPopupElements;

    /// Call it before the popup is shown. The price is for the whole quantity.
    void SetupForBoosterPurchase(BubblePreLevelBoosterType type, int quantity, int price);
    std::string GetPopupNameForAnalytics() const override;

private:
    InstructionPopupType currentGamePopupType = InstructionPopupType::None;
};

} // namespace vorpex

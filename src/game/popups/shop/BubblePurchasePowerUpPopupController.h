#pragma once

#include "engine/bubbles/BulletBubble.h"
#include "game/popups/shop/BubblePurchasePopup.h"

namespace vorpex
{

/// Sells a power-up of which none is left. What is bought flies to its button and is loaded at once.
class BubblePurchasePowerUpPopupController : public BubblePurchasePopup
{
public:
    using Elements = BubblePurchasePowerUpPopupElements;

    /// Call it before the popup is shown. The price is for the whole quantity.
    void SetupForPowerUpPurchase(BulletBubbleType type, int quantity, int price);
    std::string GetPopupNameForAnalytics() const override;

protected:
    void OnPurchaseSuccessful() override;

private:
    void FlyToButton() const;

    BulletBubbleType bulletBubbleType = BulletBubbleType::Invalid;
    int purchaseQuantity = 0;
};

} // namespace vorpex

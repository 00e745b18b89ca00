// The views of coins and of what they buy, as a level needs them.
#pragma once

#include "game/Forward.h"

namespace vorpex
{

class SessionShop
{
public:
    virtual ~SessionShop() = default;

    virtual void SyncInventoryHeaderCoinCount() = 0;
    /// The player tapped a power-up that costs coins and of which none is left.
    virtual void ShowPurchasePowerUpPopup(BulletBubbleType argType) = 0;
};

} // namespace vorpex

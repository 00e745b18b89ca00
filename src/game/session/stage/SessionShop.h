#pragma once

#include "game/Forward.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// The views of coins and of what they buy, as the rules need them.
class SessionShop
{
public:
    virtual ~SessionShop() = default;

    virtual void DoInventoryHeaderFirstUpdate() = 0;
    virtual void SyncInventoryHeaderCoinCount() = 0;
    /// The player tapped a power-up that costs coins and of which none is left.
    virtual void ShowPurchasePowerUpPopup(BulletBubbleType type, Listener<> onPurchaseComplete) = 0;

    /// The map is at rest, and no popup stands before it.
    virtual bool HasRoomForDailyBonus() const = 0;
    virtual bool IsDailyBonusUIShowing() const = 0;
    virtual void ShowDailyBonusMenu(int dayIndex, Listener<> onDismissed) = 0;
};

} // namespace vorpex

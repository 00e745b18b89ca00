// The views of coins and of what they buy, as a level needs them.
#pragma once

#include "game/Forward.h"

namespace vorpex
{

class SessionShop
{
public:
    struct BoosterIntro {
        TweenerPtr tweener; // unstarted; null when nothing is told
        float seconds = 0;  // after which the camera may leave
    };

    virtual ~SessionShop() = default;

    virtual void SyncInventoryHeaderCoinCount() = 0;
    /// The player tapped a power-up that costs coins and of which none is left.
    virtual void ShowPurchasePowerUpPopup(BulletBubbleType argType) = 0;
    /// Tells, over the top of a new level, which boosters change its bubbles.
    virtual BoosterIntro GetBoosterIntro(bool argHasBombs, bool argHasFireflies) = 0;
};

} // namespace vorpex

// What the level session asks of the power-up buttons (BubbleGameScreenFooterController).
#pragma once

#include "game/Forward.h"

namespace vorpex
{

class SessionFooter
{
public:
    virtual ~SessionFooter() = default;

    virtual void OnPowerUpToggled(bool argToggled, BulletBubbleType argPowerUpType) = 0;
    virtual void UpdatePowerUpViewCharge(bool argAnimate) = 0;
    virtual void RefreshPowerUpButtonsChargeState() = 0;
    virtual void TurnPowerUpsOff(bool argPlaySound) = 0;
    virtual void TryShowPowerupTutorialGuides(bool argAnimate) = 0;
};

} // namespace vorpex

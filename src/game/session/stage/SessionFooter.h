#pragma once

#include "game/Forward.h"

namespace vorpex
{

/// What the level session asks of the power-up buttons (BubbleGameScreenFooterController).
class SessionFooter
{
public:
    virtual ~SessionFooter() = default;

    virtual void OnPowerUpToggled(bool toggled, BulletBubbleType powerUpType) = 0;
    virtual void UpdatePowerUpViewCharge(bool animate) = 0;
    virtual void RefreshPowerUpButtonsChargeState() = 0;
    virtual void TurnPowerUpsOff(bool playSound) = 0;
    virtual void TryShowPowerupTutorialGuides(bool animate) = 0;
};

} // namespace vorpex

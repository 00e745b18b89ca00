#pragma once

#include "game/Forward.h"

namespace vorpex
{

/// What the level session asks of the screen on which a level is played (BubbleGameplayScreen).
class SessionGameplay
{
public:
    virtual ~SessionGameplay() = default;

    /// The board, the shooter, or a tween that blocks shots is moving.
    virtual bool IsAnimating() const = 0;
    /// All popups at the level's start are gone.
    virtual void HandleNewDealStarted() = 0;
    virtual void UpdateTutorialGuidesForShotStarted() = 0;
    virtual void UpdateTutorialGuidesForShotCompleted() = 0;
    virtual void UpdateTutorialGuidesForGameCompleted() = 0;
    virtual void UpdateTutorialGuidesForBulletSwap() = 0;
    virtual void UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType type) = 0;
    virtual void UpdateTutorialGuidesForPowerUpDeselected() = 0;
};

} // namespace vorpex

#pragma once

#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// What the level session asks of the shooter (ShootingWidgetView). A missing shot model changes nothing.
class SessionShooter
{
public:
    virtual ~SessionShooter() = default;

    /// Whether the player's finger asks for an angle that may be fired.
    virtual bool IsTrueShotAngleValid() const = 0;
    virtual float CurrentShootingAngle() const = 0;
    virtual void SetUpForNewBoard(int totalBullets, const BulletBubblePtr& current,
                                  const BulletBubblePtr& second, const BulletBubblePtr& third) = 0;
    virtual void LoadCurrentBulletModel(const BulletBubblePtr& bullet) = 0;
    virtual void LoadSecondBulletModel(const BulletBubblePtr& bullet) = 0;
    virtual void LoadThirdBulletModel(const BulletBubblePtr& bullet) = 0;
    virtual void SwapBullets(Listener<> onComplete) = 0;
    virtual void StartSwapCircleAnim() = 0;
    virtual void StopSwapCircleAnim() = 0;
    virtual void StartMovesLeftWarningAnimations() = 0;
    virtual bool IsScreenPointBlockedBySwapCircle(Vector2 point) const = 0;
    virtual void SyncLoadedBulletBubbleViews() = 0;
};

} // namespace vorpex

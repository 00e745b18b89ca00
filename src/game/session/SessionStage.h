// What the level session asks of everything around it. The screens implement these interfaces; without
// screens a level runs on stand-ins that answer in a later frame.
#pragma once

#include "engine/BoardAction.h"
#include "game/Forward.h"
#include "platform/base/Listener.h"

#include <string>

namespace vorpex
{

/// The board on the screen (BubbleBoardView).
class ISessionBoard
{
public:
    virtual ~ISessionBoard() = default;
    /// Plays what a shot did. Afterwards, never within this call and exactly once, it tells the session
    /// through OnBubbleShotAnimationCompleted, also when the animation was cancelled.
    virtual void PerformBubbleShotAnimationSequence(const BoardActionList& argActionList,
                                                    const BubbleBoard& argPrevBoardState) = 0;
    /// Drops what is left of a won board and counts the remaining shots. `argOnBoardCleared` comes when the
    /// score is settled; OnClearBoardAnimationCompleted of the session ends it, exactly once.
    virtual void PerformClearBoardAnimationSequence(Listener<> argOnBoardCleared) = 0;
    virtual void ClearBoardImmediately() = 0;
};

/// The shooter (ShootingWidgetView).
class ISessionShooter
{
public:
    virtual ~ISessionShooter() = default;
    /// Whether the player's finger asks for an angle that may be fired.
    virtual bool IsTrueShotAngleValid() const = 0;
    virtual float CurrentShootingAngle() const = 0;
    virtual void SetUpForNewBoard(int argTotalBullets, const BulletBubblePtr& argCurrent,
                                  const BulletBubblePtr& argSecond, const BulletBubblePtr& argThird) = 0;
    // A missing model changes nothing.
    virtual void LoadCurrentBulletModel(const BulletBubblePtr& argModel) = 0;
    virtual void LoadSecondBulletModel(const BulletBubblePtr& argModel) = 0;
    virtual void LoadThirdBulletModel(const BulletBubblePtr& argModel) = 0;
    virtual void SwapBullets(Listener<> argOnComplete) = 0;
    virtual void StartSwapCircleAnim() = 0;
    virtual void StopSwapCircleAnim() = 0;
    virtual void StartMovesLeftWarningAnimations() = 0;
    virtual bool IsScreenPointBlockedBySwapCircle(Vector2 argScreenPoint) const = 0;
};

/// The power-up buttons (BubbleGameScreenFooterController).
class ISessionFooter
{
public:
    virtual ~ISessionFooter() = default;
    virtual void OnPowerUpToggled(bool argToggled, BulletBubbleType argPowerUpType) = 0;
    virtual void UpdatePowerUpViewCharge(bool argAnimate) = 0;
    virtual void RefreshPowerUpButtonsChargeState() = 0;
    virtual void TurnPowerUpsOff(bool argPlaySound) = 0;
    virtual void TryShowPowerupTutorialGuides(bool argAnimate) = 0;
};

} // namespace vorpex

// The shooter: aims, shows the loaded shots, swaps and reloads them.
//
// Angles are degrees on the screen: 0 points right, -90 straight up, -180 left.
#pragma once

#include "core/foundation/KESTimeVals.h"
#include "game/Forward.h"
#include "game/session/SessionStage.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class ShootingWidgetView : public Component, public SessionShooter
{
public:
    static constexpr float SHOOTING_ANGLE_LIMIT = 75;
    static constexpr float UP_SHOOTING_ANGLE = -90;
    static constexpr float MIN_SHOOTING_ANGLE_UP = UP_SHOOTING_ANGLE - SHOOTING_ANGLE_LIMIT;
    static constexpr float MAX_SHOOTING_ANGLE_UP = UP_SHOOTING_ANGLE + SHOOTING_ANGLE_LIMIT;
    static constexpr float BULLET_SWAP_DURATION = 0.25f;
    static constexpr float SECONDARY_BULLET_SCALE = 0.75f;

    void DoFirstUpdate();
    void DoUpdate(const KESTimeVals& timeVals);

    /// A reload, a swap or the loading at a level's start runs.
    bool IsAnimating() const;
    bool IsTrueShotAngleValid() const override;
    float CurrentShootingAngle() const override;
    /// Where shots start on the screen.
    Vector3 GetCurrentOriginPos() const;
    BulletBubbleView* GetCurrentBulletView() const;

    void SetUpForNewBoard(int argTotalBullets, const BulletBubblePtr& argCurrent,
                          const BulletBubblePtr& argSecond, const BulletBubblePtr& argThird) override;
    void SetOriginHeight();
    void SetBulletCountText(int argCount);
    void LoadCurrentBulletModel(const BulletBubblePtr& argModel) override;
    void LoadSecondBulletModel(const BulletBubblePtr& argModel) override;
    void LoadThirdBulletModel(const BulletBubblePtr& argModel) override;
    void SyncLoadedBulletBubbleViews() override;
    void LoadNewBullet(const BulletBubblePtr& argCurrent, const BulletBubblePtr& argSecond,
                       const BulletBubblePtr& argThird, bool argWasPowerUp, Listener<> argOnComplete = {});
    void SwapBullets(Listener<> argOnComplete) override;

    void OnPowerUpToggled(bool argToggled);
    void PlayPowerUpToggledPulse(bool argToggled);

    void SetupForLoadFromEmptyAnimation();
    void PerformLoadFromEmptyAnimation();
    TweenerPtr GetLoadFromEmptyTweener(float argDelay);

    void StartMovesLeftWarningAnimations() override;
    void CancelMovesLeftTextPulseAnimation();
    TweenerPtr GetTextPulseTween(int argSetCountValue, float argScaleFactor, float argDelay,
                                 float argDuration);

    void StartSwapCircleAnim() override;
    void StopSwapCircleAnim() override;
    bool IsScreenPointBlockedBySwapCircle(Vector2 argScreenPoint) const override;
    void ShowSwapTutorialGuides(bool argAnimate);
    void HideSwapTutorialGuides(bool argAnimate);
    void TryShowFingerSwipeHint();
    void HideFingerSwipeHint();
    void CancelAllAnimations();
    void SetRenderLayer(int argLayer);

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex

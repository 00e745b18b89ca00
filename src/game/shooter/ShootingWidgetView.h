#pragma once

#include "core/managers/KESTimeVals.h"
#include "game/Forward.h"
#include "game/session/stage/SessionShooter.h"
#include "game/shooter/ShotAim.h"
#include "platform/base/EnumNames.h"
#include "platform/scene/Component.h"

#include <memory>
#include <vector>

namespace vorpex
{

class BoardActionBubbleLand;
class BoardActionBulletBubblePath;
class BubbleSwapTutorialController;
class ParticleSystem;
class SpriteRenderer;
class WorldText;

/// The shooter: aims, shows the loaded shots, swaps and reloads them.
///
/// Angles are degrees on the screen: 0 points right, -90 straight up, -180 left. Points and shots stand in
/// the widget's own space, on a wheel: the loaded shot on top, the next one at the bottom. With a third one
/// the two that wait share the lower half.
class ShootingWidgetView : public Component, public SessionShooter
{
public:
    static constexpr float SHOOTING_ANGLE_LIMIT = 75;
    static constexpr float UP_SHOOTING_ANGLE = -90;
    static constexpr float MIN_SHOOTING_ANGLE_UP = UP_SHOOTING_ANGLE - SHOOTING_ANGLE_LIMIT;
    static constexpr float MAX_SHOOTING_ANGLE_UP = UP_SHOOTING_ANGLE + SHOOTING_ANGLE_LIMIT;
    static constexpr float BULLET_SWAP_DURATION = 0.25f;
    static constexpr float SECONDARY_BULLET_SCALE = 0.75f;

    /// How the finger's angle is rounded.
    enum class ShotPrecisionMode { Regular, HalfDecimal, Rounding };
    ShotPrecisionMode precisionMode = ShotPrecisionMode::Rounding;
    int roundingDecimalLimit = 0; // decimals that Rounding keeps

    void DoFirstUpdate();
    void DoUpdate(const KESTimeVals& timeVals);

    /// A reload, a swap or the loading at a level's start runs.
    bool IsAnimating() const { return isAnimating; }
    /// Where shots start on the screen.
    Vector3 GetCurrentOriginPos() const;
    BulletBubbleView* GetCurrentBulletView() const { return currentBulletView.Get(); }
    GuideLineView& GuideLine() const { return *guideLineView; }
    BubbleFingerSwipeHintEffect* FingerSwipeHintEffect() const { return fingerSwipeHintEffect.Get(); }

    // Aiming (ShootingWidgetViewAim.cpp).

    static bool IsWithinAngleLimits(float angle);
    bool IsTrueShotAngleValid() const override { return IsWithinAngleLimits(trueShootingAngle); }
    float CurrentShootingAngle() const override { return currentShootingAngle; }
    /// From the shooter's origin to a point on the screen, whether or not one may shoot there.
    static float GetTrueShootingAngle(Vector2 screenPosition, Vector3 origin);
    float GetModifiedShootingAngle(float angle) const;
    /// Stops aiming. Called after each touch.
    void ResetInputData();

    // The loaded shots.

    void SetUpForNewBoard(int totalBullets, const BulletBubblePtr& current, const BulletBubblePtr& second,
                          const BulletBubblePtr& third) override;
    /// Puts the widget where the board's shots start.
    void SetOriginHeight();
    void SetBulletCountText(int count);
    void LoadCurrentBulletModel(const BulletBubblePtr& model) override;
    void LoadSecondBulletModel(const BulletBubblePtr& model) override;
    void LoadThirdBulletModel(const BulletBubblePtr& model) override;
    void SyncLoadedBulletBubbleViews() override;
    void ClearBullets();

    void OnPowerUpToggled(bool toggled);
    void PlayPowerUpToggledPulse(bool toggled);

    // Reloads and swaps (ShootingWidgetViewMoves.cpp).

    /// Reloads after a shot.
    void LoadNewBullet(const BulletBubblePtr& current, const BulletBubblePtr& second,
                       const BulletBubblePtr& third, bool wasPowerUp, Listener<> onComplete = {});
    void SwapBullets(Listener<> onComplete) override;
    void OnSwapCircleClicked(Vector2 screenPosition);

    /// At a level's start the shots grow in, and extra ones are counted.
    void SetupForLoadFromEmptyAnimation();
    void PerformLoadFromEmptyAnimation();
    TweenerPtr GetLoadFromEmptyTweener(float delay);

    // The number of shots.

    void CheckForMovesLeftWarningAnimation();
    void StartMovesLeftWarningAnimations() override { StartMovesLeftWarningTextPulse(); }
    void StartMovesLeftWarningTextPulse();
    void CancelMovesLeftTextPulseAnimation();
    /// The number grows, changes and shrinks back.
    TweenerPtr GetTextPulseTween(int setCountValue, float scaleFactor, float delay, float duration);

    /// "+5", for shots that the player has just got.
    void CelebrateExtraShots(int extraShots);

    void StartSwapCircleAnim() override;
    void StopSwapCircleAnim() override;
    bool IsScreenPointBlockedBySwapCircle(Vector2 screenPoint) const override;
    void ShowSwapTutorialGuides(bool animate);
    void HideSwapTutorialGuides(bool animate);
    /// Only before the first shot, and when no other tutorial is due.
    void TryShowFingerSwipeHint();
    void HideFingerSwipeHint();
    void CancelAllAnimations();
    void SetRenderLayer(int layer);

    void Describe(FieldVisitor& fields) override;

private:
    void HandleTouchEnded(Vector2);

    /// A shot as it would fly now; both empty without a board or a loaded shot.
    struct LandingPath {
        std::shared_ptr<BoardActionBubbleLand> land; // none when it falls back below the shooter
        std::shared_ptr<BoardActionBulletBubblePath> path;
    };
    static LandingPath GetGuideLineLandingPath(float angle);
    void ShowGuideLine(float aim, const LandingPath& fired);
    void UpdateCurrentShootingAngle(float angle, const LandingPath& fired, float frameSeconds);
    void UpdatePowerUpEffectArea(const std::shared_ptr<BoardActionBubbleLand>& land);
    void StopAimingAtCells();

    using BulletView = Ref<BulletBubbleView>;
    void UpdateLoadedBulletBubbleViews(const BulletBubblePtr& current, const BulletBubblePtr& second,
                                       const BulletBubblePtr& third);
    /// Two shots wait instead of one.
    static bool IsThirdBubbleActive();
    void PlaceSecondBulletPoint();
    void Load(BulletView& view, const BulletBubblePtr& model, const Ref<Transform>& point, float scale);
    static void DestroyBullet(BulletView& view);
    void SettlePowerUpSelection();
    void EndPowerUpPulse();

    /// `isLoading`: the shot moves up to be fired next. Otherwise it is being swapped.
    TweenerPtr GetBulletMoveTweener(BulletBubbleView& moving, Transform& target, float duration,
                                    bool isLoading, float delay = 0, Listener<> onComplete = {});
    static TweenerPtr GetGrowInTweener(BulletBubbleView& target, float duration, float delay);
    /// Starts a tweener that CancelAllAnimations can end.
    void Play(const TweenerPtr& tweener);
    void DropFinishedTweens();
    static constexpr float EXTRA_SHOTS_FADE_SECONDS = 0.15f;
    float CountExtraShots(KESTweenSequencer& sequence, int extraShots);
    void AddExtraShotsBadge(KESTweenSequencer& sequence, int extraShots, float start, float end);
    void HideExtraShotsBadge();
    void SetExtraShotsBadgeAlpha(float alpha);

    // Parts of the scene.
    Ref<Transform> currentBulletPoint;
    Ref<Transform> secondBulletPoint; // moves with the number of shots that wait
    Ref<Transform> thirdBulletPoint;
    Ref<WorldSpaceButton2D> swapCircleButton;
    Ref<SpriteRenderer> swapCircleSpriteRenderer;
    Ref<Transform> bulletCountTextContainer;
    Ref<WorldText> numOfBulletsText;
    Ref<GuideLineView> guideLineView;
    Ref<BubbleSwapTutorialController> swapTutorialController;
    Ref<ParticleSystem> thirdBubbleParticleSystem;
    Ref<SpriteRenderer> extraShotsEffectSpriteRenderer; // "+5" at a level's start
    Ref<WorldText> extraShotsNumberText;
    Ref<BubbleFingerSwipeHintEffect> fingerSwipeHintEffect;

    bool isAnimating = false;
    std::vector<TweenerPtr> currentTweens; // reloads and swaps
    BulletView currentBulletView;
    BulletView secondBulletView;
    BulletView thirdBulletView;
    TweenerPtr swapCircleAnim;
    TweenerPtr powerUpSelectPulseTween;
    TweenerPtr bulletCountPulseTween;

    // As the scene has them.
    Vector3 numOfBulletsTextScaleOrig{1, 1, 1};
    Vector3 extraShotsEffectStartPosition;
    Color startingBulletTextColor;

    StickyAim stickyAim;
    float trueShootingAngle = 0;    // the finger's own
    float currentShootingAngle = 0; // the one that fires
};
VORPEX_ENUM_NAMES(ShootingWidgetView::ShotPrecisionMode, Regular, HalfDecimal, Rounding);

} // namespace vorpex

// The screen on which a level is played: cameras, board, shooter, header, footer and background.
#pragma once

#include "core/tween/KESTweenTracker.h"
#include "game/screens/BubbleScreenBase.h"
#include "platform/base/Geometry.h"

namespace vorpex
{

class BubbleGameplayScreen : public BubbleScreenBase
{
public:
    static constexpr float FINISH_LINE_Z_DEPTH = 295;

    /// Null before the screens exist.
    static BubbleGameplayScreen* Instance();

    // The screen's parts; each may be missing.
    BubbleBoardView* GameBoardView() const;
    ShootingWidgetView* GetShootingWidgetView() const;
    BubbleGameScreenFooterController* GameScreenFooterController() const;
    BubbleGameScreenHeaderController* GameScreenHeaderController() const;
    Camera& ScreenCamera() const override;
    Camera* ForegroundGameCamera() const;
    Transform& CameraRig() const;
    /// For what moves along with the camera: falling bubbles, fireflies.
    Transform& CameraBoundBubbleContainer() const;

    /// The board, the shooter, or a tween that blocks shots is moving.
    bool IsAnimating() const;
    KESTweenTracker& InputBlockingTweenTracker();

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ShowImmediately() override;
    void HideImmediately() override;
    void UpdateLayout(const BubbleScreenLayoutValues& argValues) override;
    void SetCameraOrthographicSize(float argSize) override;
    void OnScreenTransitionStateChanged(bool) override {}

    void HandleDealNewGame();
    void HandleResumeGame();
    void HandleNewDealTransitionComplete();
    void HandleNewDealStarted();

    // The camera rig keeps the shooter at its height for the board's lowest row.
    void UpdateCameraRigPosition();
    Vector3 GetCurrentTargetCameraRigPosition() const;
    Vector3 GetCameraRigPositionForTargetLowestRow(int argRow) const;
    void SetCameraRigPositionForTargetRow(int argRow);
    TweenerPtr GetCameraRigScrollTween(int argStartRow, int argEndRow, float argDuration, float argDelay,
                                       TweenEasing argEasing);

    float GetHeaderHeightWorldSpace() const;
    /// Where falling bubbles burst, relative to the camera.
    float GetBubbleDropFloorPosY() const;
    float GetGameplayFooterHeight() const;
    void SetAllScreenElementsRenderLayer(int argLayer);
    void AddForegroundCameraUser();
    void RemoveForegroundCameraUser();

    void UpdateTutorialGuidesForShotStarted();
    void UpdateTutorialGuidesForShotCompleted();
    void UpdateTutorialGuidesForGameCompleted();
    void UpdateTutorialGuidesForBulletSwap();
    void UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType argType);
    void UpdateTutorialGuidesForPowerUpDeselected();

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex

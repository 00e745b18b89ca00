// The screen on which a level is played: cameras, board, shooter, header, footer and background.
#pragma once

#include "core/tween/KESTweenTracker.h"
#include "game/screens/BubbleScreenBase.h"
#include "platform/base/Geometry.h"

#include <memory>

namespace vorpex
{
class BubbleGuidedTutorialController;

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
    BubbleBackgroundGameplay* Background() const { return background.Get(); }
    Camera& ScreenCamera() const override { return *gameCamera; }
    Camera* ForegroundGameCamera() const { return foregroundGameCamera.Get(); }
    Transform& CameraRig() const { return *cameraRig; }
    /// For what moves along with the camera: falling bubbles, fireflies.
    Transform& CameraBoundBubbleContainer() const { return *cameraBoundBubbleContainer; }

    /// The board, the shooter, or a tween that blocks shots is moving.
    bool IsAnimating() const;
    KESTweenTracker& InputBlockingTweenTracker() { return inputBlockingTweenTracker; }

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ShowImmediately() override { Toggle(true); }
    void HideImmediately() override { Toggle(false); }
    void UpdateLayout(const BubbleScreenLayoutValues& argValues) override;
    void SetCameraOrthographicSize(float argSize) override;
    void OnScreenTransitionStateChanged(bool) override {}

    void HandleDealNewGame();
    void HandleResumeGame();
    void HandleNewDealTransitionComplete();
    void HandleNewDealStarted();
    void HandleExitTransitionStarted();
    void HandleExitTransitionCompleted();

    // The camera rig keeps the shooter at its height for the board's lowest row.
    void UpdateCameraRigPosition();
    Vector3 GetCurrentTargetCameraRigPosition() const;
    Vector3 GetCameraRigPositionForTargetLowestRow(int argRow) const;
    void SetCameraRigPositionForTargetRow(int argRow);
    TweenerPtr GetCameraRigScrollTween(int argStartRow, int argEndRow, float argDuration, float argDelay,
                                       TweenEasing argEasing);

    // How a level is shown before it is played, in BubbleGameplayScreenPreview.cpp.

    /// From the top of a new board down to the shooter, while boosters change its bubbles. A touch skips it.
    TweenerPtr GetLevelPreviewAnimation(const BubbleBoard& argFinalBoard, const BubbleBoard& argInitialBoard,
                                        float argDelay, const Listener<>& argOnSkip);
    /// The lowest rows alone, for the popup before a level.
    void LoadPreviewBoard(const BubbleBoard& argBoard, int argLevelIndex, int argRowCount);
    void LoadInGameReplayPreviewBoard(const BubbleBoard& argBoard, int argLevelIndex);
    void ShowPreviewBoard(bool argIsShown);

    // Measures and layers.

    float GetHeaderHeightWorldSpace() const;
    /// Where falling bubbles burst, relative to the camera.
    float GetBubbleDropFloorPosY() const;
    float GetGameplayFooterHeight() const; // canvas units
    void SetFinishLineSprite(std::shared_ptr<Sprite> argSprite);
    void SetAllScreenElementsRenderLayer(int argLayer);
    /// The camera of effects above the screen draws only while it has users.
    void AddForegroundCameraUser();
    void RemoveForegroundCameraUser();

    // Tutorials of some levels, in BubbleGameplayScreenGuides.cpp.

    void UpdateTutorialGuidesForShotStarted();
    void UpdateTutorialGuidesForShotCompleted();
    void UpdateTutorialGuidesForGameCompleted();
    void UpdateTutorialGuidesForBulletSwap();
    void UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType argType);
    void UpdateTutorialGuidesForPowerUpDeselected();

    void Describe(FieldVisitor& fields) override;

private:
    void Toggle(bool argIsShown);
    void SetupScreenForNewBoard();
    void SetFinishLinePositionAndSize();

    void CreateTutorialGuidesForCurrentLevel();
    bool ShouldShowTutorialGuides() const;
    void ShowTutorialGuidesForCurrentLevel();
    void UpdateTutorialGuides();
    void HideAllTutorialGuides(bool argAnimate);
    void RemoveAllTutorialGuides();

    // Set by the scene.
    Ref<Transform> cameraRig;
    Ref<Camera> gameCamera;
    Ref<Camera> backgroundGameCamera; // draws this screen into a cross-fade
    Ref<Camera> foregroundGameCamera;
    Ref<Transform> cameraBoundBubbleContainer;
    Ref<BubbleBackgroundGameplay> background;
    Ref<BubbleBoardView> gameBoardView;
    Ref<ShootingWidgetView> shootingWidgetView;
    Ref<SpriteRenderer> finishLineSpriteRenderer; // the ceiling that the board hangs from
    Ref<CanvasGroup> gameplayHeaderPanel;
    Ref<CanvasGroup> gameplayFooterPanel;
    std::shared_ptr<Template> bounceTutorial;
    std::shared_ptr<Template> radiusTutorial;
    std::shared_ptr<Template> laserTutorial;

    KESTweenTracker inputBlockingTweenTracker;
    Ref<BubbleGuidedTutorialController> guidedTutorialController; // of the current level, if it has one
    int currentForegroundCameraUserCount = 0;
};

} // namespace vorpex

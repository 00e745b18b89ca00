#pragma once

#include "core/tween/KESTweenTracker.h"
#include "game/screens/BubbleScreenBase.h"
#include "game/session/stage/SessionGameplay.h"
#include "platform/base/Geometry.h"

#include <memory>

namespace vorpex
{

class BubbleGuidedTutorialController;

/// The screen on which a level is played: cameras, board, shooter, header, footer and background.
class BubbleGameplayScreen : public BubbleScreenBase, public SessionGameplay
{
public:
    static constexpr float FINISH_LINE_Z_DEPTH = 295;

    /// Null before the screens exist.
    static Ref<BubbleGameplayScreen> instance();

    // The screen's parts. Header and footer are the interface manager's, and go with it.
    Ref<BubbleBoardView> GameBoardView() const { return gameBoardView; }
    Ref<ShootingWidgetView> GetShootingWidgetView() const { return shootingWidgetView; }
    Ref<BubbleGameScreenFooterController> GameScreenFooterController() const;
    Ref<BubbleGameScreenHeaderController> GameScreenHeaderController() const;
    Ref<BubbleBackgroundGameplay> Background() const { return background; }
    Camera& ScreenCamera() const override { return *gameCamera; }
    Camera& BackgroundGameCamera() const { return *backgroundGameCamera; }
    Camera* ForegroundGameCamera() const { return foregroundGameCamera.Get(); }
    Transform& CameraRig() const { return *cameraRig; }
    CanvasGroup& GameplayHeaderPanel() const { return *gameplayHeaderPanel; }
    CanvasGroup& GameplayFooterPanel() const { return *gameplayFooterPanel; }
    /// The parent of all that moves along with the camera: falling bubbles, fireflies.
    Transform& CameraBoundBubbleContainer() const { return *cameraBoundBubbleContainer; }

    bool IsAnimating() const override;
    KESTweenTracker& InputBlockingTweenTracker() { return inputBlockingTweenTracker; }

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ShowImmediately() override { Toggle(true); }
    void HideImmediately() override { Toggle(false); }
    void UpdateLayout(const BubbleScreenLayoutValues& values) override;
    void SetCameraOrthographicSize(float size) override;
    void OnScreenTransitionStateChanged(bool) override {}

    void HandleDealNewGame();
    void HandleResumeGame();
    void HandleNewDealTransitionComplete();
    void HandleNewDealStarted() override;
    void HandleExitTransitionStarted();
    void HandleExitTransitionCompleted();

    // The camera rig keeps the shooter at its height for the board's lowest row.
    void UpdateCameraRigPosition();
    Vector3 GetCurrentTargetCameraRigPosition() const;
    Vector3 GetCameraRigPositionForTargetLowestRow(int row) const;
    void SetCameraRigPositionForTargetRow(int row);
    TweenerPtr GetCameraRigScrollTween(int startRow, int endRow, float duration, float delay,
                                       TweenEasing easing);

    // How a level is shown before it is played, in BubbleGameplayScreenPreview.cpp.

    /// From the top of a new board down to the shooter, while boosters change its bubbles. A touch skips it.
    TweenerPtr GetLevelPreviewAnimation(const BubbleBoard& finalBoard, const BubbleBoard& initialBoard,
                                        float delay, const Listener<>& onSkip);

    // The popup before a level shows its lowest rows; when the level is in progress, the whole board.

    void LoadPreviewBoard(std::shared_ptr<const BubbleBoard> board, int levelIndex, int rowCount);
    void LoadInGameReplayPreviewBoard(std::shared_ptr<const BubbleBoard> board, int levelIndex);
    /// The last one that was loaded; null before.
    const BubbleBoard* PreviewBoardModel() const { return previewBoardModel.get(); }
    /// The copy is active. The caller destroys it.
    Camera& CloneBackgroundCamera() const;
    void ShowPreviewBoard();
    void HidePreviewBoard();

    // The banner below the footer.

    Ref<BubbleBannerAdController> BannerAdController() const { return bubbleBannerAdController; }
    void ShowBannerAd(bool isShown);
    void UpdateBannerSize(float height); // canvas units

    // Measures and layers.

    float GetHeaderHeightWorldSpace() const;
    /// Where falling bubbles burst, relative to the camera.
    float GetBubbleDropFloorPosY() const;
    float GetGameplayFooterHeight() const; // canvas units, with the banner's
    void SetFinishLineSprite(std::shared_ptr<Sprite> sprite);
    /// On the background's layer they lie behind the footer's buttons.
    void SetAllScreenElementsRenderLayer(int layer);
    /// The camera of effects above the screen draws only while it has users.
    void AddForegroundCameraUser();
    void RemoveForegroundCameraUser();

    // Tutorials of some levels, in BubbleGameplayScreenGuides.cpp.

    void UpdateTutorialGuidesForShotStarted() override;
    void UpdateTutorialGuidesForShotCompleted() override;
    void UpdateTutorialGuidesForGameCompleted() override;
    void UpdateTutorialGuidesForBulletSwap() override;
    void UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType type) override;
    void UpdateTutorialGuidesForPowerUpDeselected() override;

    void Describe(FieldVisitor& fields) override;

private:
    void Toggle(bool isShown);
    void SetupScreenForNewBoard();
    void SetFinishLinePositionAndSize();

    /// The level explains the shot that is loaded.
    bool IsTeaching() const;
    void CreateTutorialGuidesForCurrentLevel();
    void ShowTutorialGuidesForCurrentLevel();
    void UpdateTutorialGuides();
    void HideAllTutorialGuides(bool animate);
    void RemoveAllTutorialGuides();

    // Set by the scene.
    Ref<Transform> cameraRig;
    Ref<Camera> gameCamera;
    Ref<Camera> backgroundGameCamera; // draws the background's layer, while something is on it
    Ref<Camera> foregroundGameCamera;
    Ref<Transform> cameraBoundBubbleContainer;
    Ref<BubbleBackgroundGameplay> background;
    Ref<BubbleBoardView> gameBoardView;
    Ref<ShootingWidgetView> shootingWidgetView;
    Ref<SpriteRenderer> finishLineSpriteRenderer; // the ceiling that the board hangs from
    Ref<CanvasGroup> gameplayHeaderPanel;
    Ref<CanvasGroup> gameplayFooterPanel;
    Ref<BubbleBannerAdController> bubbleBannerAdController;
    std::shared_ptr<Template> bounceTutorial;
    std::shared_ptr<Template> radiusTutorial;
    std::shared_ptr<Template> laserTutorial;

    KESTweenTracker inputBlockingTweenTracker;
    std::shared_ptr<const BubbleBoard> previewBoardModel;
    Ref<BubbleGuidedTutorialController> guidedTutorialController; // of the current level, if it has one
    int currentForegroundCameraUserCount = 0;
};

} // namespace vorpex

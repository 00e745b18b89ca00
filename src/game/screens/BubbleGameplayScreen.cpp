#include "game/screens/BubbleGameplayScreen.h"

#include "core/foundation/EngineExtensions.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BubbleView.h"
#include "game/screens/BubbleBackground.h"
#include "game/screens/BubbleBannerAdController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/BubbleGameScreenFooterController.h"
#include "game/shooter/BubbleGuidedTutorialController.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleGameScreenHeaderController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/ScreenPoints.h"

#include <algorithm>

namespace vorpex
{
namespace
{
const RegisterComponent<BubbleGameplayScreen> registration("BubbleGameplayScreen");

template <class T> void SetObjectActive(const Ref<T>& component, bool isActive)
{
    if (component)
        component->Object().SetActive(isActive);
}

void TogglePanel(const Ref<CanvasGroup>& panel, bool isShown)
{
    if (!panel)
        return;
    panel->Object().SetActive(isShown);
    panel->alpha = isShown ? 1.0f : 0.0f;
}
} // namespace

BubbleGameplayScreen* BubbleGameplayScreen::Instance()
{
    const BubbleScreenController* controller = BubbleScreenController::Instance();
    return controller ? controller->GameplayScreen() : nullptr;
}

BubbleBoardView* BubbleGameplayScreen::GameBoardView() const
{
    return gameBoardView.Get();
}

ShootingWidgetView* BubbleGameplayScreen::GetShootingWidgetView() const
{
    return shootingWidgetView.Get();
}

BubbleGameScreenFooterController* BubbleGameplayScreen::GameScreenFooterController() const
{
    const BubbleUIManager* ui = BubbleUIManager::gameInstance();
    return ui ? ui->GameScreenFooter() : nullptr;
}

BubbleGameScreenHeaderController* BubbleGameplayScreen::GameScreenHeaderController() const
{
    const BubbleUIManager* ui = BubbleUIManager::gameInstance();
    return ui ? ui->GameScreenHeader() : nullptr;
}

bool BubbleGameplayScreen::IsAnimating() const
{
    return gameBoardView->IsAnimatingSequence() ||
           (shootingWidgetView && shootingWidgetView->IsAnimating()) ||
           inputBlockingTweenTracker.HasActiveTweeners();
}

void BubbleGameplayScreen::DoFirstUpdate()
{
    gameBoardView->DoFirstUpdate();
    if (shootingWidgetView)
        shootingWidgetView->DoFirstUpdate();
    if (BubbleGameScreenFooterController* footer = GameScreenFooterController())
        footer->DoFirstUpdate();
}

void BubbleGameplayScreen::DoUpdate(const KESTimeVals& timeVals)
{
    gameBoardView->DoUpdate(timeVals);
    if (shootingWidgetView)
        shootingWidgetView->DoUpdate(timeVals);
    if (BubbleGameScreenFooterController* footer = GameScreenFooterController())
        footer->DoUpdate(timeVals);
    if (guidedTutorialController)
        guidedTutorialController->DoUpdate(timeVals);
}

void BubbleGameplayScreen::Toggle(bool argIsShown)
{
    cameraRig->Object().SetActive(argIsShown);
    SetObjectActive(gameCamera, argIsShown);
    SetObjectActive(gameBoardView, argIsShown);
    SetObjectActive(shootingWidgetView, argIsShown);
    SetObjectActive(finishLineSpriteRenderer, argIsShown);
    background->BackgroundCamera()->Object().SetActive(argIsShown);
    TogglePanel(gameplayHeaderPanel, argIsShown);
    TogglePanel(gameplayFooterPanel, argIsShown);
    if (BubbleGameScreenFooterController* footer = GameScreenFooterController()) {
        footer->TogglePowerUpButtonBulletsVisibility(argIsShown);
        footer->SetPowerUpsAlpha(1);
        if (argIsShown)
            footer->ForceUpdateLayouts();
    }
}

// Deals.

void BubbleGameplayScreen::HandleDealNewGame()
{
    SetupScreenForNewBoard();
    if (BubbleGameScreenFooterController* footer = GameScreenFooterController())
        footer->SetupForNewBoard();
}

void BubbleGameplayScreen::HandleResumeGame()
{
    SetupScreenForNewBoard();
    if (BubbleGameScreenFooterController* footer = GameScreenFooterController())
        footer->SetupForResumedGame();
    ShowTutorialGuidesForCurrentLevel();
    HandleNewDealStarted();
}

void BubbleGameplayScreen::SetupScreenForNewBoard()
{
    gameBoardView->ClearBoardImmediately();
    gameBoardView->GenerateAllBubbleViewsFromModel();
    UpdateCameraRigPosition();
    if (shootingWidgetView) {
        const BubbleGameLogic& session = *BubbleGameLogic::instance;
        shootingWidgetView->HideFingerSwipeHint();
        shootingWidgetView->SetOriginHeight();
        shootingWidgetView->SetUpForNewBoard(session.CurrentNumOfBullets(), session.CurrentBulletModel(),
                                             session.SecondBulletModel(), session.ThirdBulletModel());
    }
    if (BubbleGameScreenHeaderController* header = GameScreenHeaderController())
        header->SetupForNewBoard();
    if (shootingWidgetView)
        shootingWidgetView->StartSwapCircleAnim();
    CreateTutorialGuidesForCurrentLevel();
}

void BubbleGameplayScreen::HandleNewDealTransitionComplete()
{
    ShowTutorialGuidesForCurrentLevel();
}

void BubbleGameplayScreen::HandleNewDealStarted()
{
    if (shootingWidgetView)
        shootingWidgetView->TryShowFingerSwipeHint();
}

void BubbleGameplayScreen::HandleExitTransitionStarted()
{
    HideAllTutorialGuides(true);
}

void BubbleGameplayScreen::HandleExitTransitionCompleted()
{
    RemoveAllTutorialGuides();
}

// Layout.

void BubbleGameplayScreen::UpdateLayout(const BubbleScreenLayoutValues& argValues)
{
    BubbleScreenBase::UpdateLayout(argValues);
    gameBoardView->CancelAllBoardAnimations(true);
    if (shootingWidgetView)
        shootingWidgetView->SyncLoadedBulletBubbleViews();
    if (BubbleUIManager* ui = BubbleUIManager::gameInstance())
        ui->SetHeaderHeight(argValues.headerHeight);
    SetFinishLinePositionAndSize();
    UpdateCameraRigPosition();
    if (shootingWidgetView) {
        shootingWidgetView->SetOriginHeight();
        if (BubbleGameLogic::instance->IsGameInProgress())
            shootingWidgetView->CheckForMovesLeftWarningAnimation();
    }
    if (BubbleGameScreenFooterController* footer = GameScreenFooterController())
        footer->HandleScreenSizeChanged();
}

void BubbleGameplayScreen::SetCameraOrthographicSize(float argSize)
{
    for (Camera* camera : {gameCamera.Get(), backgroundGameCamera.Get(), foregroundGameCamera.Get(),
                           background->BackgroundCamera()})
        if (camera)
            camera->size = argSize;
}

void BubbleGameplayScreen::SetFinishLinePositionAndSize()
{
    const float height = GetHeaderHeightWorldSpace();
    const float firstRow = BubbleBoardView::GetWorldPositionForGridCoordinates({0, 0}).y;
    finishLineSpriteRenderer->GetTransform().SetPosition(
        {0, firstRow + 0.625f + (height - 1) * 0.5f, FINISH_LINE_Z_DEPTH});
    finishLineSpriteRenderer->size = {static_cast<float>(BubbleGameLogic::instance->CurrentNumCols()),
                                      height};
}

void BubbleGameplayScreen::SetFinishLineSprite(std::shared_ptr<Sprite> argSprite)
{
    finishLineSpriteRenderer->sprite = std::move(argSprite);
}

float BubbleGameplayScreen::GetHeaderHeightWorldSpace() const
{
    return LayoutValues().headerHeight * CameraRect().height / KESUIManager::instance->GetCanvasSize().y;
}

float BubbleGameplayScreen::GetBubbleDropFloorPosY() const
{
    const BubbleGameScreenFooterController* footer = GameScreenFooterController();
    const RectTransform* container = footer ? footer->FooterContainer() : nullptr;
    if (!container)
        return CameraRect().y;
    const Camera& uiCamera = *BubbleUIManager::gameInstance()->UIBackgroundCamera();
    const Vector2 top = ScreenRectOf(*container, uiCamera).Max();
    const Vector3 floor = gameCamera->ScreenToWorld({top.x, top.y + LayoutValues().dropFloorOffset});
    return floor.y - gameCamera->GetTransform().Position().y + BubbleView::BUBBLE_RADIUS;
}

float BubbleGameplayScreen::GetGameplayFooterHeight() const
{
    const BubbleGameScreenFooterController* footer = GameScreenFooterController();
    const RectTransform* container = footer ? footer->FooterContainer() : nullptr;
    return (container ? container->Size().y : 0) + BubbleBannerAdController::GetUIAdjustedHeight();
}

// The banner.

void BubbleGameplayScreen::ShowBannerAd(bool argIsShown)
{
    if (bubbleBannerAdController->Object().IsActiveSelf() == argIsShown)
        return;
    if (argIsShown) {
        bubbleBannerAdController->ShowBannerAd();
        GameScreenFooterController()->ShowBannerAd();
    } else {
        bubbleBannerAdController->HideBannerAd();
        GameScreenFooterController()->HideBannerAd();
    }
    screenController->UpdateLayout();
}

void BubbleGameplayScreen::UpdateBannerSize(float argHeight)
{
    bubbleBannerAdController->UpdateBannerSize(argHeight);
    GameScreenFooterController()->UpdateBannerSize(argHeight);
}

// The camera rig.

Vector3 BubbleGameplayScreen::GetCameraRigPositionForTargetLowestRow(int argRow) const
{
    const float shooter = gameBoardView->GetVorpexOriginForRow(argRow).y;
    const float canvasHeight = KESUIManager::instance->GetCanvasSize().y;
    const float worldPerCanvasUnit = CameraRect().height / canvasHeight;
    return {0, shooter + (canvasHeight * 0.5f - LayoutValues().shooterHeight) * worldPerCanvasUnit, 0};
}

Vector3 BubbleGameplayScreen::GetCurrentTargetCameraRigPosition() const
{
    const BubbleBoard* board = BubbleGameLogic::instance->ActiveBoardModel();
    return GetCameraRigPositionForTargetLowestRow(board ? board->bubbleGrid.GetLowestRow() : 0);
}

void BubbleGameplayScreen::UpdateCameraRigPosition()
{
    cameraRig->SetPosition(GetCurrentTargetCameraRigPosition());
}

void BubbleGameplayScreen::SetCameraRigPositionForTargetRow(int argRow)
{
    cameraRig->SetPosition(GetCameraRigPositionForTargetLowestRow(argRow));
}

TweenerPtr BubbleGameplayScreen::GetCameraRigScrollTween(int argStartRow, int argEndRow, float argDuration,
                                                         float argDelay, TweenEasing argEasing)
{
    const Vector3 start = GetCameraRigPositionForTargetLowestRow(argStartRow);
    const Vector3 end = GetCameraRigPositionForTargetLowestRow(argEndRow);
    return KESGenericTweener::Create(
        Listener<float>(
            *this,
            [this, start, end](float factor) { cameraRig->SetPosition(LerpUnclamped(start, end, factor)); }),
        {.duration = argDuration, .delay = argDelay, .easing = argEasing});
}

// Render layers and cameras.

void BubbleGameplayScreen::SetAllScreenElementsRenderLayer(int argLayer)
{
    gameBoardView->SetAllBubblesRenderLayer(argLayer);
    if (shootingWidgetView)
        shootingWidgetView->SetRenderLayer(argLayer);
    finishLineSpriteRenderer->Object().SetLayerRecursively(argLayer);
    backgroundGameCamera->SetEnabled(argLayer == BubbleScreenController::BACKGROUND_LAYER_INDEX);
}

void BubbleGameplayScreen::AddForegroundCameraUser()
{
    ++currentForegroundCameraUserCount;
    foregroundGameCamera->SetEnabled(true);
}

void BubbleGameplayScreen::RemoveForegroundCameraUser()
{
    currentForegroundCameraUserCount = std::max(currentForegroundCameraUserCount - 1, 0);
    if (currentForegroundCameraUserCount == 0)
        foregroundGameCamera->SetEnabled(false);
}

void BubbleGameplayScreen::Describe(FieldVisitor& fields)
{
    BubbleScreenBase::Describe(fields);
    fields("cameraRig", cameraRig);
    fields("gameCamera", gameCamera);
    fields("backgroundGameCamera", backgroundGameCamera);
    fields("foregroundGameCamera", foregroundGameCamera);
    fields("cameraBoundBubbleContainer", cameraBoundBubbleContainer);
    fields("background", background);
    fields("gameBoardView", gameBoardView);
    fields("shootingWidgetView", shootingWidgetView);
    fields("finishLineSpriteRenderer", finishLineSpriteRenderer);
    fields("gameplayHeaderPanel", gameplayHeaderPanel);
    fields("gameplayFooterPanel", gameplayFooterPanel);
    fields("bubbleBannerAdController", bubbleBannerAdController);
    fields("bounceTutorial", bounceTutorial);
    fields("radiusTutorial", radiusTutorial);
    fields("laserTutorial", laserTutorial);
}

} // namespace vorpex

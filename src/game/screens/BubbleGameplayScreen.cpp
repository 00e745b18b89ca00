/*
 * Runs the gameplay screen: it passes updates on to the board, shooter, footer and banner, and
 * places them and the cameras. New and resumed games both go through SetupScreenForNewBoard, which
 * rebuilds the views from the session; the handlers for transitions then show or remove hints and
 * tutorial guides. UpdateLayout places everything again when the screen's measurements change. The
 * camera's height follows from the board's lowest row, so the shooter keeps its place on the
 * screen. Header and footer belong to the UI manager and are looked up on each use.
 */
#include "game/screens/BubbleGameplayScreen.h"

#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BubbleView.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/screens/BubbleBackground.h"
#include "game/screens/BubbleBannerAdController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/BubbleGuidedTutorialController.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/ScreenPoints.h"
#include "services/ads/KESAdManager.h"
#include "services/ads/views/KESBannerAd.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleGameplayScreen);

Ref<BubbleGameplayScreen> BubbleGameplayScreen::instance()
{
    const Ref<BubbleScreenController> controller = BubbleScreenController::instance();
    return controller ? controller->GameplayScreen() : nullptr;
}

Ref<BubbleGameScreenFooterController> BubbleGameplayScreen::GameScreenFooterController() const
{
    // Null without a UI manager. Most methods here dereference the result unchecked, so they may
    // be called only while the game's UI exists.
    const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance();
    return ui ? ui->GameScreenFooter() : nullptr;
}

Ref<BubbleGameScreenHeaderController> BubbleGameplayScreen::GameScreenHeaderController() const
{
    const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance();
    return ui ? ui->GameScreenHeader() : nullptr;
}

bool BubbleGameplayScreen::IsAnimating() const
{
    // The tracker also holds tweens from outside the screen, such as the flight of a bought
    // power-up to its button.
    return gameBoardView->IsAnimatingSequence() || shootingWidgetView->IsAnimating() ||
           inputBlockingTweenTracker.HasActiveTweeners();
}

void BubbleGameplayScreen::DoFirstUpdate()
{
    bubbleBannerAdController->DoFirstUpdate();
    gameBoardView->DoFirstUpdate();
    shootingWidgetView->DoFirstUpdate();
    GameScreenFooterController()->DoFirstUpdate();
}

void BubbleGameplayScreen::DoUpdate(const KESTimeVals& timeVals)
{
    bubbleBannerAdController->DoUpdate(timeVals);
    gameBoardView->DoUpdate(timeVals);
    shootingWidgetView->DoUpdate(timeVals);
    GameScreenFooterController()->DoUpdate(timeVals);
    // The tutorial controller is optional, unlike the parts above.
    if (guidedTutorialController)
        guidedTutorialController->DoUpdate(timeVals);
}

void BubbleGameplayScreen::Toggle(bool isShown)
{
    // The background is switched through its camera, so the background object itself keeps its
    // state.
    for (SceneObject* part : {&cameraRig->Object(), &gameCamera->Object(), &gameBoardView->Object(),
                              &shootingWidgetView->Object(), &finishLineSpriteRenderer->Object(),
                              &background->BackgroundCamera()->Object(), &gameplayHeaderPanel->Object(),
                              &gameplayFooterPanel->Object()})
        part->SetActive(isShown);
    gameplayHeaderPanel->alpha = gameplayFooterPanel->alpha = isShown ? 1.0f : 0.0f;
    BubbleGameScreenFooterController& footer = *GameScreenFooterController();
    footer.TogglePowerUpButtonBulletsVisibility(isShown);
    // Set to opaque when hiding as well, so a fade that was left unfinished can't carry over to
    // the next showing.
    footer.SetPowerUpsAlpha(1);
    // Layouts are refreshed only once the panels have been switched on above.
    if (isShown)
        footer.ForceUpdateLayouts();
}

// Deals.

void BubbleGameplayScreen::HandleDealNewGame()
{
    // Guides and the swipe hint are left to HandleNewDealTransitionComplete and
    // HandleNewDealStarted, which follow later in a new deal.
    SetupScreenForNewBoard();
    GameScreenFooterController()->SetupForNewBoard();
}

// Does at once what a new deal spreads over its transition: the board is built, then the guides
// and the swipe hint are shown.
void BubbleGameplayScreen::HandleResumeGame()
{
    SetupScreenForNewBoard();
    GameScreenFooterController()->SetupForResumedGame();
    ShowTutorialGuidesForCurrentLevel();
    HandleNewDealStarted();
}

void BubbleGameplayScreen::SetupScreenForNewBoard()
{
    // The old views go before new ones are generated from the model, so the two sets never mix.
    gameBoardView->ClearBoardImmediately();
    gameBoardView->GenerateAllBubbleViewsFromModel();
    // Works from the session's board model, which must therefore hold the new board already.
    UpdateCameraRigPosition();
    shootingWidgetView->HideFingerSwipeHint();
    shootingWidgetView->SetOriginHeight();
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    shootingWidgetView->SetUpForNewBoard(session.CurrentNumOfBullets(), session.CurrentBulletModel(),
                                         session.SecondBulletModel(), session.ThirdBulletModel());
    GameScreenHeaderController()->SetupForNewBoard();
    shootingWidgetView->StartSwapCircleAnim();
    // Only created here; ShowTutorialGuidesForCurrentLevel makes them visible later.
    CreateTutorialGuidesForCurrentLevel();
}

void BubbleGameplayScreen::HandleNewDealTransitionComplete()
{
    ShowTutorialGuidesForCurrentLevel();
}

void BubbleGameplayScreen::HandleNewDealStarted()
{
    shootingWidgetView->TryShowFingerSwipeHint();
}

void BubbleGameplayScreen::HandleExitTransitionStarted()
{
    // Guides are hidden when the exit starts but removed only when it is complete, so they still
    // exist during the transition.
    HideAllTutorialGuides(true);
}

void BubbleGameplayScreen::HandleExitTransitionCompleted()
{
    RemoveAllTutorialGuides();
}

// Layout.

void BubbleGameplayScreen::UpdateLayout(const BubbleScreenLayoutValues& values)
{
    // The base class takes the new values first, because the steps below read them through
    // LayoutValues.
    BubbleScreenBase::UpdateLayout(values);
    gameBoardView->CancelAllBoardAnimations(true);
    // On the map the colours may be those of another level's preview, which the last shots don't have.
    if (!screenController->IsSagaMapCurrent())
        shootingWidgetView->SyncLoadedBulletBubbleViews();
    BubbleUIManager::gameInstance()->SetHeaderHeight(values.headerHeight);
    SetFinishLinePositionAndSize();
    UpdateCameraRigPosition();
    shootingWidgetView->SetOriginHeight();
    // The warning about few moves left is considered only in a running game, as a layout can also
    // change outside one.
    if (BubbleGameLogic::instance->IsGameInProgress())
        shootingWidgetView->CheckForMovesLeftWarningAnimation();
    GameScreenFooterController()->HandleScreenSizeChanged();
}

void BubbleGameplayScreen::SetCameraOrthographicSize(float size)
{
    // All four cameras need the same size, or their layers would show the same world position at
    // different places on the screen.
    for (Camera* camera : {gameCamera.Get(), backgroundGameCamera.Get(), foregroundGameCamera.Get(),
                           background->BackgroundCamera()})
        camera->size = size;
}

void BubbleGameplayScreen::SetFinishLinePositionAndSize()
{
    const float height = GetHeaderHeightWorldSpace();
    const float firstRow = BubbleBoardView::GetWorldPositionForGridCoordinates({0, 0}).y;
    // For a centred sprite, the lower edge stays 0.125 above the first row's centre whatever the
    // height. A height of 3 puts the middle 0.625 + 1 = 1.625 above that row, and half of 3 below
    // it is 0.125. Extra height thus grows upwards only.
    finishLineSpriteRenderer->GetTransform().SetPosition(
        {0, firstRow + 0.625f + (height - 1) * 0.5f, FINISH_LINE_Z_DEPTH});
    // One world unit per column.
    finishLineSpriteRenderer->size = {static_cast<float>(BubbleGameLogic::instance->CurrentNumCols()),
                                      height};
}

void BubbleGameplayScreen::SetFinishLineSprite(std::shared_ptr<Sprite> sprite)
{
    finishLineSpriteRenderer->sprite = std::move(sprite);
}

float BubbleGameplayScreen::GetHeaderHeightWorldSpace() const
{
    // Converts canvas units to world units. A header of 200 on a canvas 2000 high, with a camera
    // rect 20 high, gives 2.
    return LayoutValues().headerHeight * CameraRect().height / KESUIManager::instance->GetCanvasSize().y;
}

float BubbleGameplayScreen::GetBubbleDropFloorPosY() const
{
    const Camera& uiCamera = *BubbleUIManager::gameInstance()->UIBackgroundCamera();
    // The footer is drawn by the UI camera and bubbles by the game camera, so its upper edge goes
    // through screen pixels to get from one to the other. The offset below is added in pixels,
    // before the conversion to world units.
    const Vector2 top = ScreenRectOf(*GameScreenFooterController()->FooterContainer(), uiCamera).Max();
    const Vector3 floor = gameCamera->ScreenToWorld({top.x, top.y + LayoutValues().dropFloorOffset});
    // Made relative to the camera, so the value stays valid when the rig scrolls. The radius is
    // added because a bubble's position is its centre, which lies that far above the floor it
    // rests on.
    return floor.y - gameCamera->GetTransform().Position().y + BubbleView::BUBBLE_RADIUS;
}

float BubbleGameplayScreen::GetGameplayFooterHeight() const
{
    // The banner's height is included, so the result covers everything below the playing area.
    return GameScreenFooterController()->FooterContainer()->Size().y +
           static_cast<float>(KESBannerAd::GetUIAdjustedHeight());
}

// The banner.

void BubbleGameplayScreen::ShowBannerAd(bool isShown)
{
    // Read before the switch below, to tell a real change from a repeated call.
    const bool wasShown = bubbleBannerAdController->Object().IsSwitchedOn();
    bubbleBannerAdController->Object().SetActive(isShown);
    if (isShown) {
        // Showing needs an advertising manager, while hiding works without one.
        KESAdManager& ads = *KESAdManager::instance;
        ads.ShowBannerAd(bubbleBannerAdController->GetBannerAdPosition());
        // The house banner fills the strip while the library's banner, requested on the line
        // above, is still on its way.
        bubbleBannerAdController->ShowBannerAd(ads.internalBannerAdDefinition());
        GameScreenFooterController()->ShowBannerAd();
    } else {
        bubbleBannerAdController->HideBannerAd();
        GameScreenFooterController()->HideBannerAd();
    }
    // Comes last, when banner and footer have their new state, and is skipped when nothing changed
    // because a layout cancels the board's animations.
    if (wasShown != isShown)
        screenController->UpdateLayout();
}

void BubbleGameplayScreen::UpdateBannerSize(float height)
{
    bubbleBannerAdController->UpdateBannerSize(height);
    GameScreenFooterController()->UpdateBannerSize(height);
}

// The camera rig.

Vector3 BubbleGameplayScreen::GetCameraRigPositionForTargetLowestRow(int row) const
{
    // Places the rig so that the shooter appears shooterHeight above the lower edge. With a canvas
    // 2000 high, a shooterHeight of 500 and a camera rect 20 high, a canvas unit is 0.01 and the
    // rig sits (1000 - 500) * 0.01 = 5 above the shooter. A camera centred on the rig sees 10
    // further down, so the shooter is 5 world units, or 500 canvas units, from the bottom.
    const float shooter = gameBoardView->GetVorpexOriginForRow(row).y;
    const float canvasHeight = KESUIManager::instance->GetCanvasSize().y;
    const float worldPerCanvasUnit = CameraRect().height / canvasHeight;
    return {0, shooter + (canvasHeight * 0.5f - LayoutValues().shooterHeight) * worldPerCanvasUnit, 0};
}

Vector3 BubbleGameplayScreen::GetCurrentTargetCameraRigPosition() const
{
    // Without an active board the camera is placed as for row 0.
    const BubbleBoard* board = BubbleGameLogic::instance->ActiveBoardModel();
    return GetCameraRigPositionForTargetLowestRow(board ? board->bubbleGrid.GetLowestRow() : 0);
}

void BubbleGameplayScreen::UpdateCameraRigPosition()
{
    cameraRig->SetPosition(GetCurrentTargetCameraRigPosition());
}

void BubbleGameplayScreen::SetCameraRigPositionForTargetRow(int row)
{
    cameraRig->SetPosition(GetCameraRigPositionForTargetLowestRow(row));
}

TweenerPtr BubbleGameplayScreen::GetCameraRigScrollTween(int startRow, int endRow, float duration,
                                                         float delay, TweenEasing easing)
{
    // Both ends are computed when the tween is made, from the layout of that moment. A later
    // layout change doesn't move them, so make a new tween after one.
    const Vector3 start = GetCameraRigPositionForTargetLowestRow(startRow);
    const Vector3 end = GetCameraRigPositionForTargetLowestRow(endRow);
    return KESGenericTweener::Create(
        Listener<float>(
            *this,
            [this, start, end](float factor) { cameraRig->SetPosition(LerpUnclamped(start, end, factor)); }),
        {.duration = duration, .delay = delay, .easing = easing});
}

// Render layers and cameras.

void BubbleGameplayScreen::SetAllScreenElementsRenderLayer(int layer)
{
    gameBoardView->SetAllBubblesRenderLayer(layer);
    shootingWidgetView->SetRenderLayer(layer);
    finishLineSpriteRenderer->Object().SetLayerRecursively(layer);
    // The extra camera is on only while the elements are on the background layer; moving them to
    // another layer switches it off.
    backgroundGameCamera->SetEnabled(layer == BubbleScreenController::BACKGROUND_LAYER_INDEX);
}

void BubbleGameplayScreen::AddForegroundCameraUser()
{
    // Users are counted so that several effects can share the camera. With two users, the first to
    // leave brings the count to 1 and the camera stays on; the second switches it off.
    ++currentForegroundCameraUserCount;
    foregroundGameCamera->SetEnabled(true);
}

void BubbleGameplayScreen::RemoveForegroundCameraUser()
{
    // The count stops at zero, so a surplus removal can't cancel out a later user's request.
    currentForegroundCameraUserCount = std::max(currentForegroundCameraUserCount - 1, 0);
    if (currentForegroundCameraUserCount == 0)
        foregroundGameCamera->SetEnabled(false);
}

void BubbleGameplayScreen::Describe(FieldVisitor& fields)
{
    BubbleScreenBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, cameraRig, gameCamera, backgroundGameCamera, foregroundGameCamera,
                           cameraBoundBubbleContainer, background, gameBoardView, shootingWidgetView,
                           finishLineSpriteRenderer);
    // The guided tutorial controller isn't among the required fields, which fits the null check in
    // DoUpdate.
    VORPEX_REQUIRED_FIELDS(fields, gameplayHeaderPanel, gameplayFooterPanel, bubbleBannerAdController,
                           bounceTutorial, radiusTutorial, laserTutorial);
}

} // namespace vorpex

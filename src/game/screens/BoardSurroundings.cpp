#include "game/board/BoardSurroundings.h"

#include "engine/level/BubbleBoard.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BulletBubbleView.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/device/Screen.h"

namespace vorpex
{
namespace
{

// Each is null where it is missing, and before the first layout.

Ref<BubbleGameplayScreen> Gameplay()
{
    const Ref<BubbleScreenController> screens = BubbleScreenController::Instance();
    return screens && screens->LayoutValuesExist() ? screens->GameplayScreen() : nullptr;
}

Ref<BubbleGameScreenFooterController> Footer()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return screen ? screen->GameScreenFooterController() : nullptr;
}

Ref<ShootingWidgetView> Shooter()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return screen ? screen->GetShootingWidgetView() : nullptr;
}

Ref<BubbleGameScreenHeaderController> Header()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return screen ? screen->GameScreenHeaderController() : nullptr;
}

} // namespace

Rect BoardSurroundings::GameBoardRect()
{
    if (Gameplay())
        return BubbleScreenController::Instance()->GameBoardRect();
    constexpr float width = BubbleBoard::DEFAULT_NUM_COLS;
    return {-width / 2, -width / 2, width, width};
}

Rect BoardSurroundings::CameraRect()
{
    return Gameplay() ? BubbleScreenController::Instance()->CameraRect() : GameBoardRect();
}

Transform& BoardSurroundings::CameraRig()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return screen ? screen->CameraRig() : BubbleBoardView::instance->GetTransform();
}

float BoardSurroundings::CameraBottom()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return CameraRect().y + (screen ? screen->GetCurrentTargetCameraRigPosition().y : 0);
}

Transform& BoardSurroundings::CameraBoundBubbleContainer()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return screen ? screen->CameraBoundBubbleContainer() : CameraRig();
}

float BoardSurroundings::BubbleDropFloorPosY()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return screen ? screen->GetBubbleDropFloorPosY() : CameraRect().y;
}

float BoardSurroundings::HeaderHeight()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return screen ? screen->GetHeaderHeightWorldSpace() : 0;
}

float BoardSurroundings::BubbleWidthOnScreen()
{
    return static_cast<float>(Screen::Width()) / CameraRect().width;
}

// The camera.

TweenerPtr BoardSurroundings::GetCameraRigScrollTween(int argStartRow, int argEndRow, float argDuration,
                                                      float argDelay)
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return screen ? screen->GetCameraRigScrollTween(argStartRow, argEndRow, argDuration, argDelay,
                                                    TweenEasing::IOSEaseInOut)
                  : nullptr;
}

void BoardSurroundings::MoveCameraRigTo(int argLowestRow)
{
    if (const Ref<BubbleGameplayScreen> screen = Gameplay())
        screen->SetCameraRigPositionForTargetRow(argLowestRow);
}

void BoardSurroundings::UpdateCameraRigPosition()
{
    if (const Ref<BubbleGameplayScreen> screen = Gameplay())
        screen->UpdateCameraRigPosition();
}

// The footer.

void BoardSurroundings::TurnPowerUpsOff()
{
    if (const Ref<BubbleGameScreenFooterController> footer = Footer())
        footer->TurnPowerUpsOff(false);
}

void BoardSurroundings::UpdatePowerUpInteractivity()
{
    if (const Ref<BubbleGameScreenFooterController> footer = Footer())
        footer->UpdatePowerUpInteractivity();
}

void BoardSurroundings::DisablePowerUps()
{
    if (const Ref<BubbleGameScreenFooterController> footer = Footer())
        footer->DisablePowerUps();
}

void BoardSurroundings::CancelFooterAnimations()
{
    if (const Ref<BubbleGameScreenFooterController> footer = Footer())
        footer->CancelAllAnimations();
}

void BoardSurroundings::AddPowerUpViewChargeForPops(float argCharge)
{
    if (const Ref<BubbleGameScreenFooterController> footer = Footer())
        footer->AddPowerUpViewChargeForPops(argCharge, 0);
}

void BoardSurroundings::AddPowerUpViewChargeForDrops(float argCharge)
{
    if (const Ref<BubbleGameScreenFooterController> footer = Footer())
        footer->AddPowerUpViewChargeForDrops(argCharge, 0);
}

Transform* BoardSurroundings::PowerUpBulletViewContainer(BulletBubbleType argType)
{
    const Ref<BubbleGameScreenFooterController> footer = Footer();
    return footer ? footer->GetPowerUpBulletViewContainerForType(argType) : nullptr;
}

// The shooter.

Vector3 BoardSurroundings::ShooterPosition()
{
    const Ref<ShootingWidgetView> shooter = Shooter();
    return shooter ? shooter->GetCurrentOriginPos() : BubbleBoardView::GetVorpexOrigin();
}

SceneObject* BoardSurroundings::LoadedShot()
{
    const Ref<ShootingWidgetView> shooter = Shooter();
    const BulletBubbleView* shot = shooter ? shooter->GetCurrentBulletView() : nullptr;
    return shot ? &shot->Object() : nullptr;
}

void BoardSurroundings::LoadNextShot(bool argWasPowerUp)
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    if (const Ref<ShootingWidgetView> shooter = Shooter())
        shooter->LoadNewBullet(session.CurrentBulletModel(), session.SecondBulletModel(),
                               session.ThirdBulletModel(), argWasPowerUp);
}

void BoardSurroundings::CancelShooterAnimations()
{
    if (const Ref<ShootingWidgetView> shooter = Shooter())
        shooter->CancelAllAnimations();
}

void BoardSurroundings::CancelMovesLeftTextPulse()
{
    if (const Ref<ShootingWidgetView> shooter = Shooter())
        shooter->CancelMovesLeftTextPulseAnimation();
}

void BoardSurroundings::StopMovesLeftWarning()
{
    if (const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance())
        ui->StopMovesLeftWarningSequence();
}

// The header.

void BoardSurroundings::ShowTotalScore()
{
    if (const Ref<BubbleGameScreenHeaderController> header = Header())
        header->SetScoreMeterValue(BubbleGameLogic::instance->Score().currentTotalScore());
}

// Tweens of others.

TweenerPtr BoardSurroundings::GetBulletCountPulseTween(int argCount, float argScaleFactor, float argDelay,
                                                       float argDuration)
{
    const Ref<ShootingWidgetView> shooter = Shooter();
    return shooter ? shooter->GetTextPulseTween(argCount, argScaleFactor, argDelay, argDuration) : nullptr;
}

TweenerPtr BoardSurroundings::GetScoreMeterTween(int argFromScore, int argToScore, int argFromBubbles,
                                                 int argToBubbles, float argDelay, float argDuration)
{
    const Ref<BubbleGameScreenHeaderController> header = Header();
    return header ? header->GetScoreMeterTween(argFromScore, argToScore, argFromBubbles, argToBubbles,
                                               argDelay, argDuration)
                  : nullptr;
}

} // namespace vorpex

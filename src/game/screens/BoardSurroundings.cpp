/*
 * Answers the board's questions about what surrounds it, and passes its orders on to the camera,
 * footer, shooter and header. The gameplay screen is looked up anew on each call, through helpers
 * that return null while it is missing or not laid out, so nothing here goes stale when screens
 * change. In that state queries fall back to a default place, zero or null, and orders are
 * dropped. Callers can therefore use a board without a gameplay screen, but must check the
 * pointers and tweens they get.
 */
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
    // A screen without layout values counts as missing, because its measurements, such as the
    // header height, are computed from those values.
    const Ref<BubbleScreenController> screens = BubbleScreenController::instance();
    return screens && screens->LayoutValuesExist() ? screens->GameplayScreen() : nullptr;
}

Ref<BubbleGameScreenFooterController> Footer()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    // This can be null even when the screen exists, as the screen gets its footer from the UI
    // manager.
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
    // A gameplay screen is found only through the controller, so the controller's instance exists
    // here and needs no check of its own.
    if (Gameplay())
        return BubbleScreenController::instance()->GameBoardRect();
    // The fallback is a square centred on the origin, one unit per column. With 10 columns it
    // would be {-5, -5, 10, 10}.
    constexpr float WIDTH = BubbleBoard::DEFAULT_NUM_COLS;
    return {-WIDTH / 2, -WIDTH / 2, WIDTH, WIDTH};
}

Rect BoardSurroundings::CameraRect()
{
    // Without a screen, GameBoardRect takes its own fallback too, so both rects are then the same
    // square.
    return Gameplay() ? BubbleScreenController::instance()->CameraRect() : GameBoardRect();
}

Transform& BoardSurroundings::CameraRig()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    // The fallback is the board's own transform, so BubbleBoardView::instance must exist whenever
    // there is no screen.
    return screen ? screen->CameraRig() : BubbleBoardView::instance->GetTransform();
}

float BoardSurroundings::CameraBottom()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    // The rect is relative to the rig, so the rig's height is added. It is the height the rig
    // should have for the lowest row, not its present one, so during a scroll this already gives
    // the final bottom. A rect starting at -8 with a target of -3 gives -11.
    return CameraRect().y + (screen ? screen->GetCurrentTargetCameraRigPosition().y : 0);
}

Transform& BoardSurroundings::CameraBoundBubbleContainer()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    // CameraRig has a fallback of its own, so without a screen this ends at the board's transform.
    return screen ? screen->CameraBoundBubbleContainer() : CameraRig();
}

float BoardSurroundings::BubbleDropFloorPosY()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    // Both results are relative to the camera: the screen subtracts the camera's height from the
    // floor, and the rect is measured from the rig.
    return screen ? screen->GetBubbleDropFloorPosY() : CameraRect().y;
}

float BoardSurroundings::HeaderHeight()
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    return screen ? screen->GetHeaderHeightWorldSpace() : 0;
}

float BoardSurroundings::BubbleWidthOnScreen()
{
    // Pixels per world unit, which is the width of one column. A screen 1080 pixels wide that
    // shows 12 units gives 90.
    return static_cast<float>(Screen::Width()) / CameraRect().width;
}

// The camera.

TweenerPtr BoardSurroundings::GetCameraRigScrollTween(int startRow, int endRow, float duration, float delay)
{
    const Ref<BubbleGameplayScreen> screen = Gameplay();
    // Null means there is no camera to scroll, so check the result before adding it to a sequence.
    return screen
               ? screen->GetCameraRigScrollTween(startRow, endRow, duration, delay, TweenEasing::IOSEaseInOut)
               : nullptr;
}

void BoardSurroundings::MoveCameraRigTo(int lowestRow)
{
    // Jumps there at once. Use GetCameraRigScrollTween for a visible movement.
    if (const Ref<BubbleGameplayScreen> screen = Gameplay())
        screen->SetCameraRigPositionForTargetRow(lowestRow);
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

void BoardSurroundings::AddPowerUpViewChargeForPops(float charge)
{
    if (const Ref<BubbleGameScreenFooterController> footer = Footer())
        footer->AddPowerUpViewChargeForPops(charge, 0);
}

void BoardSurroundings::AddPowerUpViewChargeForDrops(float charge)
{
    if (const Ref<BubbleGameScreenFooterController> footer = Footer())
        footer->AddPowerUpViewChargeForDrops(charge, 0);
}

Transform* BoardSurroundings::PowerUpBulletViewContainer(BulletBubbleType type)
{
    const Ref<BubbleGameScreenFooterController> footer = Footer();
    // Null when there is no footer. A flight to the button must check for it, as there is then no
    // target.
    return footer ? footer->GetPowerUpBulletViewContainerForType(type) : nullptr;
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
    // Null both without a shooter and when the shooter holds no shot. The object still belongs to
    // its view.
    return shot ? &shot->Object() : nullptr;
}

void BoardSurroundings::LoadNextShot(bool wasPowerUp)
{
    // The session is needed even when there is no shooter, since it is dereferenced before the
    // shooter is looked up.
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    if (const Ref<ShootingWidgetView> shooter = Shooter())
        shooter->LoadNewBullet(session.CurrentBulletModel(), session.SecondBulletModel(),
                               session.ThirdBulletModel(), wasPowerUp);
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
    // Asks the UI manager directly and not through Gameplay, so the warning can be stopped even
    // before the first layout.
    if (const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance())
        ui->StopMovesLeftWarningSequence();
}

// The header.

void BoardSurroundings::ShowTotalScore()
{
    // The score is read from the session only once a header is found, so without one no session is
    // needed.
    if (const Ref<BubbleGameScreenHeaderController> header = Header())
        header->SetScoreMeterValue(BubbleGameLogic::instance->Score().currentTotalScore());
}

// Tweens of others.

TweenerPtr BoardSurroundings::GetBulletCountPulseTween(int count, float scaleFactor, float delay,
                                                       float duration)
{
    const Ref<ShootingWidgetView> shooter = Shooter();
    // Null without a shooter, in the same way as the scroll tween.
    return shooter ? shooter->GetTextPulseTween(count, scaleFactor, delay, duration) : nullptr;
}

TweenerPtr BoardSurroundings::GetScoreMeterTween(int fromScore, int toScore, int fromBubbles, int toBubbles,
                                                 float delay, float duration)
{
    const Ref<BubbleGameScreenHeaderController> header = Header();
    return header ? header->GetScoreMeterTween(fromScore, toScore, fromBubbles, toBubbles, delay, duration)
                  : nullptr;
}

} // namespace vorpex

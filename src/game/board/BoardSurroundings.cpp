/*
 * Answers the board's questions about its surroundings for a board that stands alone: the camera
 * shows just the board, there is no header, and requests to the shooter or footer do nothing.
 * Positions come from one square rectangle or from the board view, so they agree with each other.
 * Tweens and optional objects are null.
 */
#include "game/board/BoardSurroundings.h"

#include "engine/BubbleBoard.h"
#include "game/board/BubbleBoardView.h"
#include "platform/device/Screen.h"

namespace vorpex
{

Rect BoardSurroundings::GameBoardRect()
{
    // One unit for each column, centred on the origin: 10 columns would give a square from -5 to 5
    // both ways.
    constexpr float width = BubbleBoard::DEFAULT_NUM_COLS;
    return {-width / 2, -width / 2, width, width};
}

Rect BoardSurroundings::CameraRect()
{
    return GameBoardRect();
}

Transform& BoardSurroundings::CameraRig()
{
    // Needs a board view to exist, since the instance is used without a test.
    return BubbleBoardView::instance->GetTransform();
}

float BoardSurroundings::CameraBottom()
{
    return CameraRect().y;
}

Transform& BoardSurroundings::CameraBoundBubbleContainer()
{
    return CameraRig();
}

float BoardSurroundings::BubbleDropFloorPosY()
{
    return CameraRect().y;
}

float BoardSurroundings::HeaderHeight()
{
    return 0;
}

float BoardSurroundings::BubbleWidthOnScreen()
{
    // The cast comes before the division to keep the fraction: 750 pixels over 11 columns give
    // about 68.18, not 68.
    return static_cast<float>(Screen::Width()) / BubbleBoard::DEFAULT_NUM_COLS;
}

TweenerPtr BoardSurroundings::GetCameraRigScrollTween(int, int, float, float)
{
    // BubbleBoardView::PlayUnsequencedTween ignores a null tween.
    return nullptr;
}

void BoardSurroundings::MoveCameraRigTo(int) {}

void BoardSurroundings::UpdateCameraRigPosition() {}

void BoardSurroundings::TurnPowerUpsOff() {}

void BoardSurroundings::UpdatePowerUpInteractivity() {}

SceneObject* BoardSurroundings::LoadedShot()
{
    return nullptr;
}

void BoardSurroundings::LoadNextShot(bool) {}

void BoardSurroundings::DisablePowerUps() {}

void BoardSurroundings::CancelFooterAnimations() {}

void BoardSurroundings::AddPowerUpViewChargeForPops(float) {}

void BoardSurroundings::AddPowerUpViewChargeForDrops(float) {}

Transform* BoardSurroundings::PowerUpBulletViewContainer(BulletBubbleType)
{
    return nullptr;
}

void BoardSurroundings::CancelShooterAnimations() {}

void BoardSurroundings::CancelMovesLeftTextPulse() {}

void BoardSurroundings::StopMovesLeftWarning() {}

Vector3 BoardSurroundings::ShooterPosition()
{
    return BubbleBoardView::GetVorpexOrigin();
}

TweenerPtr BoardSurroundings::GetBulletCountPulseTween(int, float, float, float)
{
    return nullptr;
}

TweenerPtr BoardSurroundings::GetScoreMeterTween(int, int, int, int, float, float)
{
    return nullptr;
}

} // namespace vorpex

// What the board's views ask of the screen around them. The screens give the answers, in
// game/screens/BoardSurroundings.cpp. The board's tests and its benchmark run without a screen: there the
// answers suit a board that fills the window by itself, and requests do nothing.
#pragma once

#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/base/Referable.h"

namespace vorpex::BoardSurroundings
{

// Places, in the world.

Rect GameBoardRect();
/// What the camera shows when the board rests.
Rect CameraRect();
Transform& CameraRig();
/// The lower edge of what the camera will show once it has scrolled to the board's lowest row.
float CameraBottom();
/// The parent of all that moves along with the camera.
Transform& CameraBoundBubbleContainer();
/// Where falling bubbles burst, in that container.
float BubbleDropFloorPosY();
float HeaderHeight();
/// In pixels.
float BubbleWidthOnScreen();

// The camera keeps the shooter at its height for the board's lowest row.

TweenerPtr GetCameraRigScrollTween(int startRow, int endRow, float duration, float delay);
void MoveCameraRigTo(int lowestRow);
void UpdateCameraRigPosition();

// The footer.

void DisablePowerUps();
void CancelFooterAnimations();
void TurnPowerUpsOff();
void UpdatePowerUpInteractivity();
void AddPowerUpViewChargeForPops(float charge);
void AddPowerUpViewChargeForDrops(float charge);
/// Null for a power-up without a button.
Transform* PowerUpBulletViewContainer(BulletBubbleType type);

// The shooter, its number of shots, and the warning that few are left.

Vector3 ShooterPosition();
/// What the next shot looks like in the shooter; null without one.
SceneObject* LoadedShot();
void LoadNextShot(bool wasPowerUp);
void CancelShooterAnimations();
void CancelMovesLeftTextPulse();
void StopMovesLeftWarning();

// The header.

/// Shows the session's total score, also after the game has ended.
void ShowTotalScore();

// Tweens of others, unstarted; null without a screen.

TweenerPtr GetBulletCountPulseTween(int count, float scaleFactor, float delay, float duration);
TweenerPtr GetScoreMeterTween(int fromScore, int toScore, int fromBubbles, int toBubbles, float delay,
                              float duration);

} // namespace vorpex::BoardSurroundings

#include "game/app/SelfPlayer.h"

#include "engine/level/BubbleBoard.h"
#include "engine/solver/BestShot.h"
#include "game/board/BubbleBoardView.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "platform/base/Numbers.h"
#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"

#include <cmath>
#include <numbers>

namespace vorpex
{

void SelfPlayer::Act()
{
    if (!BubbleGameLogic::IsInitialized())
        return;
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const int previousLevel = std::exchange(levelIndex, session.LevelIndex());
    levelsWon += previousLevel >= 0 && levelIndex > previousLevel;
    switch (step) {
    case Step::Looking:
        if (session.CanShoot() && session.AllIntroPopupsComplete())
            BeginShot();
        return;
    case Step::Aiming:
        const bool isDone = --framesToAim <= 0;
        Input::PostTouch(0, isDone ? TouchPhase::Ended : TouchPhase::Stationary, finger);
        if (isDone)
            step = Step::Looking;
        return;
    }
}

void SelfPlayer::BeginShot()
{
    constexpr int FRAMES_TO_AIM = 9;
    constexpr int FRAMES_TO_TAP = 2;
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubbleBoard& board = *session.ActiveBoardModel();
    const BestShot loaded = BestShot::Find(board, session.CurrentBulletModel());
    finger = PointToAimAt(loaded.angle);
    framesToAim = FRAMES_TO_AIM;

    // Once for each shot, or two equally good ones would be swapped for ever.
    const int shots = session.TotalNumShotsUsed();
    if (session.SecondBulletModel() && std::exchange(shotsWhenSwapped, shots) != shots &&
        BestShot::Find(board, session.SecondBulletModel()).score > loaded.score) {
        const BubbleGameplayScreen& screen = *BubbleGameplayScreen::Instance();
        if (const auto* button =
                screen.GetShootingWidgetView()->Object().GetComponentInChildren<WorldSpaceButton2D>()) {
            finger = screen.ScreenCamera().WorldToScreen(button->GetTransform().Position());
            framesToAim = FRAMES_TO_TAP;
        }
    }
    Input::PostTouch(0, TouchPhase::Began, finger);
    step = Step::Aiming;
}

Vector2 SelfPlayer::PointToAimAt(float angle)
{
    constexpr float distance = 3.5f; // from the shooter, in bubbles
    const float radians = angle * std::numbers::pi_v<float> / 180;
    const Vector3 direction{std::cos(radians), -std::sin(radians)};
    return BubbleGameplayScreen::Instance()->ScreenCamera().WorldToScreen(BubbleBoardView::GetVorpexOrigin() +
                                                                          direction * distance);
}

} // namespace vorpex

/*
 * Drives the game by posting touches and keys, one small step for each call of Act. A gesture
 * spans several frames: Touch posts its beginning and leaves the rest in framesToHold, which Act
 * works off before it decides anything new. Otherwise Act looks at the state of the game and hands
 * over to one method for popups, ads, the map or a shot. Except for shots, these wait through
 * HasLooked, and they share its one timer.
 */
#include "game/app/SelfPlayer.h"

#include "engine/level/BubbleBoard.h"
#include "engine/solver/BestShot.h"
#include "framework/ui/loading/DOVLoadingScreenController.h"
#include "game/board/BubbleBoardView.h"
#include "game/map/BubbleSagaMap.h"
#include "game/map/BubbleSagaMapLevelNode.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/base/Numbers.h"
#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/services/StandInPanel.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/ScreenPoints.h"

#include <cmath>
#include <numbers>

namespace vorpex
{

void SelfPlayer::Act()
{
    // After Touch with 2 frames, the next call holds the finger still and the one after lifts it.
    // Returning here keeps a second gesture from starting before the first has ended.
    if (framesToHold > 0)
        return Input::PostTouch(0, --framesToHold == 0 ? TouchPhase::Ended : TouchPhase::Stationary, finger);
    if (std::exchange(isBackKeyDown, false))
        return Input::PostKey("Escape", false);
    // Must precede the code below, which uses the session's instance without a check.
    if (!BubbleGameLogic::IsInitialized() || StandInPanel::CurrentPage())
        return AnswerPopup();
    if (DOVLoadingScreenController::instance)
        return;

    CountWins();
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    const KESUIManager& ui = *KESUIManager::instance;
    // Starting the wait again here means that the time to look counts from the end of the
    // animation.
    if (ui.IsViewAnimating() || screens.IsAnimatingScreenTransition())
        secondsLooked = 0;
    else if (session.HasAdTimer())
        TouchBesideAd();
    else if (ui.IsViewDisplayed())
        AnswerPopup();
    else if (screens.IsSagaMapCurrent())
        ChooseLevel();
    else if (session.CanShoot() && session.AllIntroPopupsComplete())
        BeginShot();
}

void SelfPlayer::CountWins()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    if (!highestLevelAtStart)
        highestLevelAtStart = session.HighestUnlockedLevelIndex();
    // The base is taken once, on the first call. If level index 7 was the highest then and 9 is
    // now, two levels are won.
    if (session.IsGameInProgress())
        levelsWon = session.HighestUnlockedLevelIndex() - *highestLevelAtStart;
}

// Adds one frame's time for each call, so call it once a frame at most. It starts from zero again
// after saying true.
bool SelfPlayer::HasLooked()
{
    constexpr float SECONDS_TO_LOOK = 0.6f;
    secondsLooked += World::Current().Time().seconds;
    if (secondsLooked < SECONDS_TO_LOOK)
        return false;
    secondsLooked = 0;
    return true;
}

void SelfPlayer::Touch(Vector2 place, int frames)
{
    finger = place;
    framesToHold = frames;
    Input::PostTouch(0, TouchPhase::Began, finger);
}

void SelfPlayer::AnswerPopup()
{
    if (!HasLooked())
        return;
    const PopupGuesser::Move move = popups.NextMove();
    if (move.kind == PopupGuesser::Move::Kind::Tap)
        Touch(move.place);
    // Remembered so that the next Act releases the key; a press and its release never share a
    // frame.
    isBackKeyDown = move.kind == PopupGuesser::Move::Kind::BackKey;
    if (isBackKeyDown)
        Input::PostKey("Escape", true);
}

/// Players do this when nothing happens. It ends an ad that the library claims to show, but doesn't.
void SelfPlayer::TouchBesideAd()
{
    if (HasLooked())
        Touch({1, 1});
}

void SelfPlayer::ChooseLevel()
{
    if (!HasLooked())
        return;
    const int highest = BubbleGameLogic::instance->HighestUnlockedLevelIndex();
    const Camera& camera = BubbleScreenController::instance()->SagaMapCamera();
    const BubbleSagaMapLevelNode* node = BubbleSagaMap::instance()->GetNodeForLevelIndex(highest);
    // The node is touched only if it is in view and nothing lies over it. In all other cases, a
    // missing node included, the footer's button for the current level is used.
    if (node && camera.VisibleWorld().Contains(node->GetTransform().Position().XY()))
        if (const Vector2 place = camera.WorldToScreen(node->GetTransform().Position());
            EventSystem::ObjectAt(place) == &node->Object())
            return Touch(place);
    const BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    Touch(ScreenRectOf(ui.SagaMapFooter()->GetCurrentLevelButtonRectTransform(), *ui.GetUiCamera()).Center());
}

void SelfPlayer::BeginShot()
{
    constexpr int FRAMES_TO_AIM = 9;
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubbleBoard& board = *session.ActiveBoardModel();
    const BestShot loaded = BestShot::Find(board, session.CurrentBulletModel());

    // Once for each shot, or two equally good ones would be swapped for ever.
    const int shots = session.TotalNumShotsUsed();
    // The count is noted even if no swap follows. With 4 shots used, the first call stores 4 and
    // compares both bubbles; after a swap, the next call finds 4 again and shoots. The initial -1
    // lets the first shot compare too. A tie keeps the loaded bubble.
    if (session.SecondBulletModel() && std::exchange(shotsWhenSwapped, shots) != shots &&
        BestShot::Find(board, session.SecondBulletModel()).score > loaded.score) {
        const BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
        if (const auto* button =
                screen.GetShootingWidgetView()->Object().GetComponentInChildren<WorldSpaceButton2D>())
            return Touch(screen.ScreenCamera().WorldToScreen(button->GetTransform().Position()));
    }
    // The finger goes down at once, rests for eight calls of Act and is lifted on the ninth. Also
    // reached when the swap button isn't found.
    Touch(PointToAimAt(loaded.angle), FRAMES_TO_AIM);
}

Vector2 SelfPlayer::PointToAimAt(float angle)
{
    constexpr float DISTANCE = 3.5f; // from the shooter, in bubbles
    // The angle is in degrees and its vertical part is negated: 270 gives the direction (0, 1),
    // and 0 gives (1, 0).
    const float radians = angle * std::numbers::pi_v<float> / 180;
    const Vector3 direction{std::cos(radians), -std::sin(radians)};
    return BubbleGameplayScreen::instance()->ScreenCamera().WorldToScreen(BubbleBoardView::GetVorpexOrigin() +
                                                                          direction * DISTANCE);
}

} // namespace vorpex

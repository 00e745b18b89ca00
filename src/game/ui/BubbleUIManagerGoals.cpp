// What the daily goals ask of the interface.
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/map/hud/BubbleSagaMapHeaderController.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{

void BubbleUIManager::SetGoalsButtonBadged(bool argShow)
{
    SetHeaderButtonBadged(HeaderButton::MidLeft, argShow);
}

void BubbleUIManager::SetGoalsCheckMarkCompleteStatus(bool argIsComplete)
{
    GameScreenHeader()->SetGoalsCheckMarkCompleteStatus(argIsComplete);
    sagaMapHeader->SetGoalsCheckMarkCompleteStatus(argIsComplete);
}

bool BubbleUIManager::MakeWayForGoalGame()
{
    BubbleScreenController& screens = *BubbleScreenController::Instance();
    if (auto* results = GetShowingUI<BubbleResultsScreenController>()) {
        DismissView(*results, {.ignoreViewState = true}); // the goals screen may not have left yet
        const BubbleGameLogic& session = *BubbleGameLogic::instance;
        // Only the map hands out a prize box, and only until the level behind it is won.
        if (session.CanEarnCoinsAfterWin() &&
            session.ShouldAwardPrizeBoxAtLevelIndex(session.LevelIndex() + 1)) {
            screens.PerformGameWonTransition();
            return false;
        }
    }
    screens.TransitionToSagaMapScreen(false, true); // so that the level comes in like any other
    return true;
}

} // namespace vorpex

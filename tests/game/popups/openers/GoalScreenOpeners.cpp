/*
 * Registers the goals screen, its tutorial and its locked notice with the popup walk; only the
 * screen has its goals prepared first.
 */
#include "game/goals/BubbleGoalsManager.h"
#include "game/ui/BubbleUIManager.h"
#include "support/PopupWalk.h"

namespace vorpex
{
namespace
{

void OpenGoalsScreen(WatchableScene&)
{
    BubbleGoalsManager& goals = *BubbleGoalsManager::gameInstance();
    goals.UnlockGoalsSystem();
    // Counts the tutorial as seen, so that it does not get in the way of the screen.
    goals.OnGoalsTutorialWasShown();
    // Lets one goal appear as already awarded.
    goals.GetActiveGoalAtIndex(1)->SetCurrentGoalState(DOVGoal::GoalState::AwardedAndSeen);
    BubbleUIManager::gameInstance()->ShowGoalsUI();
}

const PopupOpener goalsScreen({.name = "Goals", .listedAs = "goalsPrefab", .open = &OpenGoalsScreen});

const PopupOpener goalsTutorial({
    .name = "GoalsTutorial",
    .listedAs = "goalsTutorialPrefab",
    .open = [](WatchableScene&) { BubbleUIManager::gameInstance()->ShowGoalsTutorialPopup({}); },
});

const PopupOpener goalsLocked({
    .name = "GoalsLocked",
    .listedAs = "lightMessageBoxPath",
    .open = [](WatchableScene&) { BubbleUIManager::gameInstance()->ShowGoalsLockedPopup(); },
});

} // namespace
} // namespace vorpex

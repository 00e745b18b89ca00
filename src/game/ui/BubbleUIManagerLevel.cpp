// A level's start and end. They have no popups: a won level is followed by the next, a lost one by itself.
#include "game/ui/BubbleUIManager.h"

#include "core/localization/LocString.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/device/MainThread.h"

namespace vorpex
{

// Carries a level from one stage to the next: the start and continue steps are posted to the main
// thread instead of running inside the call, while failure and results go to their screens with
// the active board.
void BubbleUIManager::AttemptToShowLevelStartPopups(Listener<> argOnDismiss)
{
    MainThread::Post([onDismiss = std::move(argOnDismiss)] { onDismiss(); });
}

void BubbleUIManager::ShowContinuePopup(bool)
{
    MainThread::Post([session = BubbleGameLogic::instance] {
        // Tested when the posted task runs, not when it is posted, because the level may have
        // ended in between. EndTheGame is then skipped.
        if (session && session->IsGameInProgress())
            session->EndTheGame();
    });
}

void BubbleUIManager::ShowLevelFailedPopup()
{
    ShowLevelFailedScreen(*BubbleGameLogic::instance->ActiveBoardModel());
}

void BubbleUIManager::ShowResultsPopup(Listener<> argOnShown)
{
    ShowResultsScreen(*BubbleGameLogic::instance->ActiveBoardModel(), std::move(argOnShown));
}

void BubbleUIManager::ShowAdProblem(AdProblem argProblem, Listener<> argOnDismiss)
{
    // Each problem has its own message, and the listener goes to the one that is chosen.
    switch (argProblem) {
    case AdProblem::NoInternet:
        return ShowInternetConnectionRequired(std::move(argOnDismiss));
    case AdProblem::VideoSkipped:
        return ShowNoSkippingAdMessage(std::move(argOnDismiss));
    case AdProblem::NoAdShown:
        return ShowAdNotAvailableMessage(std::move(argOnDismiss));
    case AdProblem::ActivitiesNotKept:
        return ShowDisableDontKeepActivitiesPrompt(std::move(argOnDismiss));
    }
}

} // namespace vorpex

#include "game/session/stage/StandIns.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/device/MainThread.h"

namespace vorpex
{

void NoBoard::PerformBubbleShotAnimationSequence(const BoardActionList& argActionList, const BubbleBoard&)
{
    const auto launch = argActionList.FindFirstOfType<BoardActionBubbleLaunch>();
    const bool wasPowerUp = launch && launch->bubbleLaunched && launch->bubbleLaunched->IsPowerUp();
    MainThread::Post([session = BubbleGameLogic::instance, wasPowerUp] {
        if (session)
            session->OnBubbleShotAnimationCompleted(wasPowerUp);
    });
}

void NoBoard::PerformClearBoardAnimationSequence(Listener<> argOnBoardCleared)
{
    MainThread::Post([session = BubbleGameLogic::instance, onBoardCleared = std::move(argOnBoardCleared)] {
        onBoardCleared();
        if (session)
            session->OnClearBoardAnimationCompleted();
    });
}

void NoShooter::SwapBullets(Listener<> argOnComplete)
{
    AnswerLater(argOnComplete);
}

void NoScreens::OnNewGameDealt(Listener<> argOnDealComplete)
{
    AnswerLater(argOnDealComplete);
}

bool NoPopups::AttemptToShowLevelStartPopups(Listener<> argOnDismiss)
{
    AnswerLater(argOnDismiss);
    return false;
}

void NoPopups::ShowResultsScreen(const BubbleBoard&, Listener<> argOnAnimationComplete)
{
    AnswerLater(argOnAnimationComplete);
}

bool NoPopups::ShowAdProblem(AdProblem, Listener<> argOnDismiss)
{
    AnswerLater(argOnDismiss);
    return true;
}

} // namespace vorpex

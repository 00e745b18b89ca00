#include "game/session/stage/StandIns.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/device/MainThread.h"

namespace vorpex
{

void NoBoard::PerformBubbleShotAnimationSequence(const BoardActionList& actionList, const BubbleBoard&)
{
    const auto launch = actionList.FindFirstOfType<BoardActionBubbleLaunch>();
    const bool wasPowerUp = launch && launch->bubbleLaunched && launch->bubbleLaunched->IsPowerUp();
    MainThread::Post([session = BubbleGameLogic::instance, wasPowerUp] {
        if (session)
            session->OnBubbleShotAnimationCompleted(wasPowerUp);
    });
}

void NoBoard::PerformClearBoardAnimationSequence(Listener<> onBoardCleared)
{
    MainThread::Post([session = BubbleGameLogic::instance, onBoardCleared = std::move(onBoardCleared)] {
        onBoardCleared();
        if (session)
            session->OnClearBoardAnimationCompleted();
    });
}

void NoShooter::SwapBullets(Listener<> onComplete)
{
    AnswerLater(onComplete);
}

void NoScreens::OnNewGameDealt(Listener<> onDealComplete)
{
    AnswerLater(onDealComplete);
}

bool NoPopups::AttemptToShowLevelStartPopups(Listener<> onDismiss)
{
    AnswerLater(onDismiss);
    return false;
}

void NoPopups::ShowResultsScreen(const BubbleBoard&, Listener<> onAnimationComplete)
{
    AnswerLater(onAnimationComplete);
}

bool NoPopups::ShowAdProblem(AdProblem, Listener<> onDismiss)
{
    AnswerLater(onDismiss);
    return true;
}

} // namespace vorpex

// What happens in a level and counts for the daily goals.
#pragma once

#include "engine/Forward.h"
#include "engine/level/BubbleLevelSagaData.h"
#include "framework/goals/DOVGoalTrigger.h"
#include "game/session/BubbleScore.h"

namespace vorpex
{

enum class BulletBubbleType;

/// The board has resolved the shot, and the session has counted it; nothing of it has been shown yet.
struct BubbleShotMadeTrigger : DOVGoalTrigger {
    const BubbleScoreData& scoreDataDelta; // of this shot alone
    const BoardActionList& resultActions;
    const BoardActionBubbleLaunch& launchAction;

    BubbleShotMadeTrigger(const BubbleScoreData& argScoreDataDelta, const BoardActionList& argResultActions,
                          const BoardActionBubbleLaunch& argLaunchAction)
        : scoreDataDelta(argScoreDataDelta), resultActions(argResultActions), launchAction(argLaunchAction)
    {
    }
    BulletBubbleType bulletType() const;
    bool usedPowerup() const;
    std::string GetDebugDescription() const override { return "BubbleShot"; }
};

struct BubbleSwapBulletsTrigger : DOVGoalTrigger {
    std::string GetDebugDescription() const override { return "SwapBullet"; }
};

/// The win isn't recorded yet, and the next level isn't unlocked.
struct BubbleGameWonTrigger : DOVGoalTriggerGameWon {
    int levelNum; // from 1
    const BubbleBoard& currBoardState;
    BubbleLevelPlayData levelPlayData; // before this win
    BubbleLevelPlayedResults playedResults;
    int shotsRemaining;

    BubbleGameWonTrigger(int argLevelNum, const BubbleBoard& boardState, BubbleLevelPlayData argLevelPlayData,
                         BubbleLevelPlayedResults argPlayedResults, int argShotsRemaining)
        : levelNum(argLevelNum), currBoardState(boardState), levelPlayData(std::move(argLevelPlayData)),
          playedResults(argPlayedResults), shotsRemaining(argShotsRemaining)
    {
    }
};

/// Failed, abandoned or restarted. It may come twice for one attempt.
struct BubbleGameLostTrigger : DOVGoalTriggerGameLost {
};

/// Passes it to the goals manager, if the scene has one.
void RaiseGoalTrigger(const DOVGoalTrigger& trigger);

} // namespace vorpex

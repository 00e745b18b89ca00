/*
 * Answers questions about a launched bullet and hands triggers to the goals manager. Without a
 * manager a trigger is dropped, not kept for later.
 */
#include "game/session/GoalTriggers.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "framework/goals/DOVGoalsManager.h"

namespace vorpex
{

BulletBubbleType BubbleShotMadeTrigger::bulletType() const
{
    return launchAction.bubbleLaunched->GetBulletType();
}

bool BubbleShotMadeTrigger::usedPowerup() const
{
    return launchAction.bubbleLaunched->IsPowerUp();
}

void RaiseGoalTrigger(const DOVGoalTrigger& trigger)
{
    if (const Ref<DOVGoalsManager> goals = DOVGoalsManager::instance)
        goals->EvaluateGoals(&trigger);
}

} // namespace vorpex

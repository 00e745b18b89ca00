/*
 * Adds one for each bullet swap before the base class evaluates, so its result includes the swap.
 */
#include "game/goals/stats/GoalStatSwapBullets.h"

#include "game/session/GoalTriggers.h"

namespace vorpex
{

VORPEX_DATA_ASSET(GoalStatSwapBullets);

bool GoalStatSwapBullets::Evaluate(const DOVGoalTrigger* trigger)
{
    if (TriggerAs<BubbleSwapBulletsTrigger>(trigger))
        Count(1);
    return DOVGoalStatInt::Evaluate(trigger);
}

} // namespace vorpex

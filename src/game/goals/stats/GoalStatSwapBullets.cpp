#include "game/goals/stats/GoalStatSwapBullets.h"

#include "game/session/GoalTriggers.h"

namespace vorpex
{
VORPEX_DATA_ASSET(GoalStatSwapBullets);

bool GoalStatSwapBullets::Evaluate(const DOVGoalTrigger* argTrigger)
{
    if (TriggerAs<BubbleSwapBulletsTrigger>(argTrigger))
        Count(1);
    return DOVGoalStatInt::Evaluate(argTrigger);
}

} // namespace vorpex

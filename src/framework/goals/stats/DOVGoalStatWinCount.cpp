#include "framework/goals/stats/DOVGoalStatWinCount.h"

namespace vorpex
{
VORPEX_DATA_ASSET(DOVGoalStatWinCount);

bool DOVGoalStatWinCount::Evaluate(const DOVGoalTrigger* argTrigger)
{
    const auto* win = TriggerAs<DOVGoalTriggerGameWon>(argTrigger);
    if (!win)
        return false;
    if (AreAllConditionsMet(*win)) {
        SetPendingValue(1);
        OnTriggerSatisfied(*win);
    }
    return DOVGoalStatInt::Evaluate(argTrigger);
}

} // namespace vorpex

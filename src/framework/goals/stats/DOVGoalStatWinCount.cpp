/*
 * Sets the present game's value to one at a win that meets the conditions, then lets the integer
 * statistic judge the total.
 */
#include "framework/goals/stats/DOVGoalStatWinCount.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVGoalStatWinCount);

bool DOVGoalStatWinCount::Evaluate(const DOVGoalTrigger* trigger)
{
    const auto* win = TriggerAs<DOVGoalTriggerGameWon>(trigger);
    // Other events are answered with false even when the total already reaches the target.
    if (!win)
        return false;
    if (AreAllConditionsMet(*win)) {
        SetPendingValue(1);
        OnTriggerSatisfied(*win);
    }
    return DOVGoalStatInt::Evaluate(trigger);
}

} // namespace vorpex

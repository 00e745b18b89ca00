/*
 * Gives goal events their shared parameters from a GoalFacts copy, under separate keys for each
 * service.
 */
#include "game/analytics/events/GoalEvents.h"

namespace vorpex::BubbleAnalyticEvents
{

EventParameters GetParamsForGoal(const GoalFacts& goal)
{
    return {{"goal_id", std::to_string(goal.goalID)},
            {"difficulty", goal.difficulty},
            {"progression_goaleasetype", goal.isEased ? "eased" : "uneased"}};
}

GoalEvent::GoalEvent(const std::string& argName, const GoalFacts& goal, JsonObject firstTdParams)
    : FixedFlurryTdEvent(argName, std::move(firstTdParams), {})
{
    // One list feeds both services: "difficulty" becomes "parameter_difficulty" for Treasure Data
    // and stays as it is for Flurry.
    for (const auto& [key, value] : GetParamsForGoal(goal)) {
        tdParams["parameter_" + key] = value;
        flurryParams[key] = value;
    }
}

} // namespace vorpex::BubbleAnalyticEvents

#include "framework/goals/views/toasts/GoalToastConfigs.h"

#include "framework/goals/DOVGoalsManager.h"

namespace vorpex
{

DOVGoalsProgressToastConfig::DOVGoalsProgressToastConfig(std::string argText, int argGoalNumber,
                                                         DOVGoalPtr argGoal)
    : goalNumber(argGoalNumber), goal(std::move(argGoal)), isPremiumGoal(goal && goal->isPremiumGoal)
{
    text = std::move(argText);
}

bool DOVGoalsProgressToastConfig::IsStillValid() const
{
    return !goal || (DOVGoalsManager::instance->GetActiveGoalAtIndex(goalNumber - 1) == goal &&
                     goal->currentGoalState() == DOVGoal::GoalState::Achieved);
}

bool DOVGoalsProgressToastConfig::operator==(const DOVGoalsProgressToastConfig& other) const
{
    return text == other.text && goalNumber == other.goalNumber && goal == other.goal;
}

std::size_t DOVGoalsProgressToastConfig::GetHashCode() const
{
    return std::hash<std::string>()(text) ^ std::hash<int>()(goalNumber);
}

} // namespace vorpex

/*
 * Hands out starter goals from three lists of templates, one per difficulty, and keeps in nextGoal
 * how far each list has been used. GetNextGoal reads the index, advances it and makes a runtime
 * goal from the template found there. The value of the difficulty is the position in the lists,
 * the counters and the save keys, so all three must keep the order Easy, Medium, Hard.
 */
#include "framework/goals/DOVStarterGoalsController.h"

#include "core/containers/KESLogger.h"
#include "core/containers/ListExtensions.h"
#include "core/managers/Saved.h"

#include <limits>

namespace vorpex
{
namespace
{

// ListSaved pairs these with nextGoal by position. With a key renamed, indexes saved under the old
// name are no longer read.
constexpr std::string_view NEXT_INDEX_KEYS[] = {"NextEasyGoalIndex", "NextMediumGoalIndex",
                                                "NextHardGoalIndex"};

bool HasStarterList(DOVGoal::GoalDifficulty difficulty, std::string_view operation)
{
    if (difficulty >= DOVGoal::GoalDifficulty::Easy && difficulty <= DOVGoal::GoalDifficulty::Hard)
        return true;
    KESLogger::LogErrorFormat("DOVStarterGoalLibrary.{0} passed invalid difficulty", operation);
    return false;
}

} // namespace

const std::vector<DOVGoalPtr>*
DOVStarterGoalsController::GetDataArrayForDifficulty(Difficulty difficulty) const
{
    if (!HasStarterList(difficulty, "GetDataArrayForDifficulty"))
        return nullptr;
    const std::array lists{&data->easyGoals, &data->mediumGoals, &data->hardGoals};
    return lists[static_cast<int>(difficulty)];
}

int DOVStarterGoalsController::NextGoalForDifficulty(Difficulty difficulty) const
{
    // The largest int is not below any list length, so an unknown difficulty counts as used up and
    // doesn't reach the array.
    return HasStarterList(difficulty, "nextGoalForDifficulty") ? nextGoal[static_cast<int>(difficulty)]
                                                               : std::numeric_limits<int>::max();
}

bool DOVStarterGoalsController::HasMoreGoalsAvailableForDifficulty(Difficulty difficulty) const
{
    return NextGoalForDifficulty(difficulty) < numGoalsPerDifficulty();
}

bool DOVStarterGoalsController::HasAnyRemainingGoals() const
{
    // The least used list decides: with 5 goals per difficulty, indexes 5, 5 and 3 still leave
    // some.
    return std::ranges::min(nextGoal) < numGoalsPerDifficulty();
}

void DOVStarterGoalsController::IncrementNextGoalForDifficulty(Difficulty difficulty)
{
    if (HasStarterList(difficulty, "GetNextGoal"))
        ++nextGoal[static_cast<int>(difficulty)];
}

DOVGoalPtr DOVStarterGoalsController::GetNextGoal(Difficulty difficulty)
{
    const int index = NextGoalForDifficulty(difficulty);
    // This also stops an unknown difficulty, for which the list dereferenced below would be null.
    if (index >= numGoalsPerDifficulty())
        return nullptr;
    // Advancing before the lookup means that a missing template is reported once and then passed
    // over, instead of blocking the list.
    IncrementNextGoalForDifficulty(difficulty);
    if (const DOVGoalPtr next =
            ListExtensions::GetIndexOrDefault(*GetDataArrayForDifficulty(difficulty), index))
        return DOVGoalLibrary::CreateRuntimeGoalFromTemplate(*next);
    KESLogger::LogErrorFormat("Starter Goal is missing for {0} Goals at Element {1} - please make sure the "
                              "starter goal list is configured correctly and is not missing any references.",
                              difficulty, index);
    return nullptr;
}

void DOVStarterGoalsController::ListSaved(Saved& save)
{
    for (std::size_t i = 0; i < nextGoal.size(); ++i)
        save(NEXT_INDEX_KEYS[i], nextGoal[i]);
}

} // namespace vorpex

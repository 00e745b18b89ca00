#include "framework/goals/DOVStarterGoalsController.h"

#include "core/containers/KESLogger.h"
#include "core/containers/ListExtensions.h"
#include "core/managers/KESIStorage.h"

#include <limits>

namespace vorpex
{

namespace
{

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
DOVStarterGoalsController::GetDataArrayForDifficulty(Difficulty argDifficulty) const
{
    if (!HasStarterList(argDifficulty, "GetDataArrayForDifficulty"))
        return nullptr;
    const std::array lists{&data->easyGoals, &data->mediumGoals, &data->hardGoals};
    return lists[static_cast<int>(argDifficulty)];
}

int DOVStarterGoalsController::NextGoalForDifficulty(Difficulty argDifficulty) const
{
    return HasStarterList(argDifficulty, "nextGoalForDifficulty") ? nextGoal[static_cast<int>(argDifficulty)]
                                                                  : std::numeric_limits<int>::max();
}

bool DOVStarterGoalsController::HasMoreGoalsAvailableForDifficulty(Difficulty argDifficulty) const
{
    return NextGoalForDifficulty(argDifficulty) < numGoalsPerDifficulty();
}

bool DOVStarterGoalsController::HasAnyRemainingGoals() const
{
    return std::ranges::min(nextGoal) < numGoalsPerDifficulty();
}

void DOVStarterGoalsController::IncrementNextGoalForDifficulty(Difficulty argDifficulty)
{
    if (HasStarterList(argDifficulty, "GetNextGoal"))
        ++nextGoal[static_cast<int>(argDifficulty)];
}

DOVGoalPtr DOVStarterGoalsController::GetNextGoal(Difficulty argDifficulty)
{
    const int index = NextGoalForDifficulty(argDifficulty);
    if (index >= numGoalsPerDifficulty())
        return nullptr;
    IncrementNextGoalForDifficulty(argDifficulty);
    if (const DOVGoalPtr next =
            ListExtensions::GetIndexOrDefault(*GetDataArrayForDifficulty(argDifficulty), index))
        return DOVGoalLibrary::CreateRuntimeGoalFromTemplate(*next);
    KESLogger::LogErrorFormat("Starter Goal is missing for {0} Goals at Element {1} - please make sure the "
                              "starter goal list is configured correctly and is not missing any references.",
                              argDifficulty, index);
    return nullptr;
}

void DOVStarterGoalsController::SaveMyData(KESIStorageWriter& argWriter)
{
    for (std::size_t i = 0; i < nextGoal.size(); ++i)
        argWriter.SetInt(NEXT_INDEX_KEYS[i], nextGoal[i]);
}

void DOVStarterGoalsController::LoadMyData(KESIStorageReader& argReader)
{
    for (std::size_t i = 0; i < nextGoal.size(); ++i)
        nextGoal[i] = argReader.GetCount(NEXT_INDEX_KEYS[i]);
}

} // namespace vorpex

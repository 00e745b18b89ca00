#pragma once

#include "framework/goals/DOVGoalLibrary.h"

namespace vorpex
{

/// How far the player has come in the lists of starter goals. Knows the difficulties Easy, Medium and Hard;
/// any other is reported, and has no goals.
class DOVStarterGoalsController : public KESISaveable
{
public:
    using Difficulty = DOVGoal::GoalDifficulty;

    explicit DOVStarterGoalsController(std::shared_ptr<const DOVStarterGoalLibrary> argData)
        : data(std::move(argData))
    {
    }

    int numGoalsPerDifficulty() const { return data->numGoalsPerDifficulty(); }
    const std::vector<DOVGoalPtr>* GetDataArrayForDifficulty(Difficulty difficulty) const;
    /// The index of the next goal in that difficulty's list.
    int NextGoalForDifficulty(Difficulty difficulty) const;
    bool HasMoreGoalsAvailableForDifficulty(Difficulty difficulty) const;
    bool HasAnyRemainingGoals() const;

    /// A new goal from the list's next template, which is then used up; null at the list's end.
    DOVGoalPtr GetNextGoal(Difficulty difficulty);
    void IncrementNextGoalForDifficulty(Difficulty difficulty);
    void ResetNextGoalIndexes() { nextGoal = {}; }

    void ListSaved(Saved& save) override;

private:
    std::shared_ptr<const DOVStarterGoalLibrary> data;
    std::array<int, 3> nextGoal{}; // by difficulty
};

} // namespace vorpex

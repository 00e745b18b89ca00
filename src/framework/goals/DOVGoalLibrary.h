// The designers' catalogue of goals, and the draw from it.
#pragma once

#include "framework/goals/DOVGoal.h"

#include <cstdint>
#include <functional>

namespace vorpex
{

/// The goals of a new player's first days, in their order. The lists are of one length.
class DOVStarterGoalLibrary : public DataAsset
{
public:
    std::vector<DOVGoalPtr> easyGoals;
    std::vector<DOVGoalPtr> mediumGoals;
    std::vector<DOVGoalPtr> hardGoals;

    int numGoalsPerDifficulty() const { return static_cast<int>(easyGoals.size()); }

    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;
};

class DOVGoalLibrary : public DataAsset
{
public:
    using Filter = std::function<bool(const DOVGoal&)>;

    std::vector<DOVGoalPtr> allGoals; // the templates that are drawn from
    std::shared_ptr<DOVStarterGoalLibrary> starterGoals = std::make_shared<DOVStarterGoalLibrary>();

    // Each answers a new goal in state New, or null when no template fits.

    /// A premium goal may be of any difficulty.
    DOVGoalPtr CreateRandomGoal(DOVGoal::GoalDifficulty difficulty, int numGamesPlayed,
                                std::uint32_t playerExperience, const std::vector<int>& excludedGoalIds,
                                bool premium) const;
    DOVGoalPtr CreateRandomGoal(const Filter& filter) const;
    /// Finds starter goals too.
    DOVGoalPtr CreateGoalInstanceForName(std::string_view goalName) const;
    static DOVGoalPtr CreateRuntimeGoalFromTemplate(const DOVGoal& argTemplate);

    std::vector<DOVGoalPtr> GetGoalsForFilter(const Filter& filter) const;
    /// The goals that are drawn from, then the starter goals.
    std::vector<DOVGoalPtr> GetAllTemplates() const;

    // The parts of the standard filter.

    static bool CanBePremiumGoal(const DOVGoal& goal) { return goal.canBePremiumGoal; }
    static bool MatchesRequiredDifficulty(const DOVGoal& goal, DOVGoal::GoalDifficulty difficulty);
    /// Combines the checks below.
    static bool SuitsPlayer(const DOVGoal& goal, int numGamesPlayed, std::uint32_t playerExperience,
                            const std::vector<int>& excludedGoalIds);
    static bool IsGoalExcluded(const DOVGoal& goal, const std::vector<int>& excludedGoalIds);
    static bool HasPlayedRequiredNumberOfGames(const DOVGoal& goal, int numGamesPlayed);
    static bool HasRequiredXP(const DOVGoal& goal, std::uint32_t playerExperience);
    static bool IsGoalValidForSettings(const DOVGoal& goal) { return goal.IsGoalValidForSettings(); }
    static bool AreAllAdditionalRequirementsMet(const DOVGoal& goal);

    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;
};

} // namespace vorpex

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
    DOVGoalPtr CreateRandomGoal(DOVGoal::GoalDifficulty argDifficulty, int argNumGamesPlayed,
                                std::uint32_t argPlayerExperience, const std::vector<int>& argExcludeGoalIDs,
                                bool argPremium) const;
    DOVGoalPtr CreateRandomGoal(const Filter& argFilter) const;
    /// Finds starter goals too.
    DOVGoalPtr CreateGoalInstanceForName(std::string_view argGoalName) const;
    static DOVGoalPtr CreateRuntimeGoalFromTemplate(const DOVGoal& argTemplate);

    std::vector<DOVGoalPtr> GetGoalsForFilter(const Filter& argFilter) const;
    /// The goals that are drawn from, then the starter goals.
    std::vector<DOVGoalPtr> GetAllTemplates() const;

    // The parts of the standard filter.

    static bool CanBePremiumGoal(const DOVGoal& argGoal) { return argGoal.canBePremiumGoal; }
    static bool MatchesRequiredDifficulty(const DOVGoal& argGoal, DOVGoal::GoalDifficulty argDifficulty);
    /// Combines the checks below.
    static bool SuitsPlayer(const DOVGoal& argGoal, int argNumGamesPlayed, std::uint32_t argPlayerExperience,
                            const std::vector<int>& argExcludeGoalIDs);
    static bool IsGoalExcluded(const DOVGoal& argGoal, const std::vector<int>& argExcludeGoalIDs);
    static bool HasPlayedRequiredNumberOfGames(const DOVGoal& argGoal, int argNumGamesPlayed);
    static bool HasRequiredXP(const DOVGoal& argGoal, std::uint32_t argPlayerExperience);
    static bool IsGoalValidForSettings(const DOVGoal& argGoal) { return argGoal.IsGoalValidForSettings(); }
    static bool AreAllAdditionalRequirementsMet(const DOVGoal& argGoal);

    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;
};

} // namespace vorpex

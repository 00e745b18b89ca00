/*
 * Filters the templates, draws one by weight and turns it into a goal that can be played. Both
 * ways of asking, by chance or by name, end in CreateRuntimeGoalFromTemplate, so templates
 * themselves are never handed out by them. Random draws use allGoals only, while the search by
 * name and the check for mistakes also cover the starter goals.
 */
#include "framework/goals/DOVGoalLibrary.h"

#include "core/containers/KESLogger.h"
#include "platform/base/Ranges.h"

#include <algorithm>
#include <set>

namespace vorpex
{

VORPEX_DATA_ASSET(DOVStarterGoalLibrary);
VORPEX_DATA_ASSET(DOVGoalLibrary);

void DOVStarterGoalLibrary::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, easyGoals, mediumGoals, hardGoals);
}

std::vector<std::string> DOVStarterGoalLibrary::FindMistakes() const
{
    // numGoalsPerDifficulty counts the easy list alone, so the other two must match it.
    if (mediumGoals.size() == easyGoals.size() && hardGoals.size() == easyGoals.size())
        return {};
    return {"the three lists of starter goals differ in length"};
}

std::vector<std::string> DOVGoalLibrary::FindMistakes() const
{
    std::vector<std::string> mistakes;
    std::set<std::string> names;
    std::set<int> ids;
    for (const DOVGoalPtr& goal : GetAllTemplates()) {
        // Names and IDs are compared across drawn and starter goals together, so a goal listed in
        // both places is reported. The second of two equal entries gets the message.
        if (goal->name().empty() || !names.insert(goal->name()).second)
            mistakes.push_back(Format("goal {0} needs a name of its own", goal->goalID));
        // An ID left at its default of 0 is caught here as well.
        if (goal->goalID <= 0 || !ids.insert(goal->goalID).second)
            mistakes.push_back(Format("goal \"{0}\" needs a positive goalID of its own", goal->name()));
        if (goal->weight() < 0)
            mistakes.push_back(Format("goal \"{0}\" has a negative weight", goal->name()));
    }
    return mistakes;
}

std::vector<DOVGoalPtr> DOVGoalLibrary::GetAllTemplates() const
{
    // Works on a copy of the list, so removing the empty entries leaves allGoals as it was.
    std::vector<DOVGoalPtr> templates = allGoals;
    if (starterGoals)
        for (const auto* list :
             {&starterGoals->easyGoals, &starterGoals->mediumGoals, &starterGoals->hardGoals})
            templates.insert(templates.end(), list->begin(), list->end());
    std::erase(templates, nullptr);
    return templates;
}

// Making goals.

DOVGoalPtr DOVGoalLibrary::CreateRandomGoal(DOVGoal::GoalDifficulty difficulty, int numGamesPlayed,
                                            std::uint32_t playerExperience,
                                            const std::vector<int>& excludedGoalIds, bool premium) const
{
    // The lambda refers to this call's arguments, which is fine because the filter is used only
    // before the call returns.
    return CreateRandomGoal([&](const DOVGoal& goal) {
        return (premium ? CanBePremiumGoal(goal) : MatchesRequiredDifficulty(goal, difficulty)) &&
               SuitsPlayer(goal, numGamesPlayed, playerExperience, excludedGoalIds);
    });
}

DOVGoalPtr DOVGoalLibrary::CreateRandomGoal(const Filter& filter) const
{
    // Weights count relative to the goals that passed the filter: of two with weights 100 and 300,
    // the second has three chances in four.
    const DOVGoalPtr pick = KESWeightedList(GetGoalsForFilter(filter)).GetRandomItem(Random::Shared());
    return pick ? CreateRuntimeGoalFromTemplate(*pick) : nullptr;
}

DOVGoalPtr DOVGoalLibrary::CreateGoalInstanceForName(std::string_view goalName) const
{
    // An empty name matches nothing. If two templates share a name, the first wins, and drawn
    // goals come before starter goals.
    for (const DOVGoalPtr& goal : GetAllTemplates())
        if (!goalName.empty() && goal->name() == goalName)
            return CreateRuntimeGoalFromTemplate(*goal);
    return nullptr;
}

DOVGoalPtr DOVGoalLibrary::CreateRuntimeGoalFromTemplate(const DOVGoal& argTemplate)
{
    const auto goal = std::static_pointer_cast<DOVGoal>(argTemplate.Copy());
    goal->RuntimeInstance = true;
    // The list is rebuilt from copies, so that progress in this goal can't reach the template or
    // another goal made from it.
    goal->stats.clear();
    for (std::size_t i = 0; i < argTemplate.stats.size(); ++i) {
        // A missing entry closes up: with the second of three missing, the third becomes index 1.
        // DOVGoal's save keys use these new indices.
        if (!argTemplate.stats[i]) {
            KESLogger::LogErrorFormat("Goal Stat MISSING! stat[{0}] on goal \"{1}\" - please make sure the "
                                      "object is configured correctly and is not missing any references.",
                                      i, goal->name());
            continue;
        }
        goal->stats.push_back(std::static_pointer_cast<DOVGoalStatBase>(argTemplate.stats[i]->Copy()));
        goal->stats.back()->RuntimeInstance = true;
    }
    // Content is settled before the reset, so progress starts from the statistics in their final
    // form.
    goal->DetermineDynamicStatContent();
    goal->ResetGoalStats();
    return goal;
}

// The filter.

std::vector<DOVGoalPtr> DOVGoalLibrary::GetGoalsForFilter(const Filter& filter) const
{
    std::vector<DOVGoalPtr> found;
    for (const DOVGoalPtr& goal : allGoals)
        if (goal && filter(*goal))
            found.push_back(goal);
    return found;
}

bool DOVGoalLibrary::MatchesRequiredDifficulty(const DOVGoal& goal, DOVGoal::GoalDifficulty difficulty)
{
    return goal.difficulty == difficulty;
}

bool DOVGoalLibrary::SuitsPlayer(const DOVGoal& goal, int numGamesPlayed, std::uint32_t playerExperience,
                                 const std::vector<int>& excludedGoalIds)
{
    // The statistics are asked last: they may have to load levels.
    return !IsGoalExcluded(goal, excludedGoalIds) && HasPlayedRequiredNumberOfGames(goal, numGamesPlayed) &&
           HasRequiredXP(goal, playerExperience) && IsGoalValidForSettings(goal) &&
           AreAllAdditionalRequirementsMet(goal);
}

bool DOVGoalLibrary::IsGoalExcluded(const DOVGoal& goal, const std::vector<int>& excludedGoalIds)
{
    return Contains(excludedGoalIds, goal.goalID);
}

bool DOVGoalLibrary::HasPlayedRequiredNumberOfGames(const DOVGoal& goal, int numGamesPlayed)
{
    return numGamesPlayed >= goal.gamesUntilAvailable;
}

bool DOVGoalLibrary::HasRequiredXP(const DOVGoal& goal, std::uint32_t playerExperience)
{
    // One open limit lifts both: a minimum of 50 with a maximum of 0 admits a player with 10.
    if (goal.minExpRequired < 0 || goal.maxExpRequired <= 0)
        return true;
    // Both ends are included, so 100 to 200 admits 100 and 200. The cmp functions compare unsigned
    // experience with signed limits by value.
    return std::cmp_greater_equal(playerExperience, goal.minExpRequired) &&
           std::cmp_less_equal(playerExperience, goal.maxExpRequired);
}

bool DOVGoalLibrary::AreAllAdditionalRequirementsMet(const DOVGoal& goal)
{
    // This runs on templates, where entries may still be empty; those count as met.
    return std::ranges::all_of(
        goal.stats, [](const auto& stat) { return !stat || stat->RequirementsForAllowingGoalMet(); });
}

void DOVGoalLibrary::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, allGoals);
    VORPEX_REQUIRED_FIELDS(fields, starterGoals);
}

} // namespace vorpex

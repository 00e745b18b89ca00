/*
 * Checks and describes goals that belong to weekly event objectives. ValidateStatValues tests a
 * pair of target values against the goal's own limits and answers with a message, while
 * CanBeAchievedThisDeal asks the goal's stats. The Describe methods name the fields for a visitor,
 * and the goal's version starts with those of DOVGoal.
 */
#include "framework/weekly/data/DOVObjectiveGoal.h"

#include "framework/weekly/views/header/DOVObjectiveHeaderDisplayBaseSO.h"

#include <algorithm>

namespace vorpex
{

VORPEX_DATA_ASSET(DOVObjectiveGoal);

void StatValueConstraints::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, statValueMin, statValueMax, secondaryValueMin, secondaryValueMax, allowSameValues);
}

std::optional<std::string> DOVObjectiveGoal::GetTrackedStatDisplayName() const
{
    // An unset name gives nullopt rather than an empty text, so callers can tell the two apart.
    if (!trackedStatDisplayName.IsValid())
        return std::nullopt;
    return LocStringExtentions::Get(trackedStatDisplayName);
}

bool DOVObjectiveGoal::CanBeAchievedThisDeal() const
{
    // A goal with an empty stats list counts as achievable, since all_of is true for an empty
    // range.
    return std::ranges::all_of(stats, &DOVGoalStatBase::CanBeAchievedThisDeal);
}

// Returns the first complaint only, so the order of the checks decides which message appears. The
// unnamed parameters play no part here but are there for overrides.
std::string DOVObjectiveGoal::ValidateStatValues(int statValue, int statSecondaryValue, const std::string&,
                                                 int, bool, const std::string& runtimeMetadata) const
{
    const StatValueConstraints& limits = statConstraints;
    if (requiresMetadata && runtimeMetadata.empty())
        return "Runtime metadata is required but is not available";
    // Both limits are inclusive: with the default range of -1 to 999, 999 passes and 1000 is
    // refused.
    if (statValue < limits.statValueMin || statValue > limits.statValueMax)
        return Format("Stat value {0} is outside the acceptable range", statValue);
    if (statSecondaryValue < limits.secondaryValueMin || statSecondaryValue > limits.secondaryValueMax)
        return Format("Secondary stat value {0} is outside the acceptable range", statSecondaryValue);
    if (statValue == statSecondaryValue && !limits.allowSameValues)
        return "Stat value and secondary stat value are identical";
    return {};
}

void DOVObjectiveGoal::Describe(FieldVisitor& fields)
{
    DOVGoal::Describe(fields);
    VORPEX_FIELDS(fields, trackedStatDisplayName, objectiveHeaderDisplaySO, requiresMetadata,
                  statConstraints);
}

} // namespace vorpex

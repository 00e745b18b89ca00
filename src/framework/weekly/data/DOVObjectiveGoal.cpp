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
    if (!trackedStatDisplayName.IsValid())
        return std::nullopt;
    return LocStringExtentions::Get(trackedStatDisplayName);
}

bool DOVObjectiveGoal::CanBeAchievedThisDeal() const
{
    return std::ranges::all_of(stats, &DOVGoalStatBase::CanBeAchievedThisDeal);
}

std::string DOVObjectiveGoal::ValidateStatValues(int argStatValue, int argStatSecondaryValue,
                                                 const std::string&, int, bool,
                                                 const std::string& argRuntimeMetadata) const
{
    const StatValueConstraints& limits = statConstraints;
    if (requiresMetadata && argRuntimeMetadata.empty())
        return "Runtime metadata is required but is not available";
    if (argStatValue < limits.statValueMin || argStatValue > limits.statValueMax)
        return Format("Stat value {0} is outside the acceptable range", argStatValue);
    if (argStatSecondaryValue < limits.secondaryValueMin || argStatSecondaryValue > limits.secondaryValueMax)
        return Format("Secondary stat value {0} is outside the acceptable range", argStatSecondaryValue);
    if (argStatValue == argStatSecondaryValue && !limits.allowSameValues)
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

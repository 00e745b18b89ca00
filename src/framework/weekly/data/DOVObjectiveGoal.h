#pragma once

#include "framework/goals/DOVGoal.h"
#include "framework/weekly/Forward.h"

#include <optional>

namespace vorpex
{

/// The targets that an objective may give a goal; -1 stands for none.
struct StatValueConstraints {
    int statValueMin = -1;
    int statValueMax = 999;
    int secondaryValueMin = -1;
    int secondaryValueMax = 999;
    bool allowSameValues = true;

    void Describe(FieldVisitor& fields);
};

/// A goal that must be achieved within one deal of a weekly event.
class DOVObjectiveGoal : public DOVGoal
{
public:
    LocString trackedStatDisplayName;
    /// Chooses the display in the header: the one that names the same record.
    std::shared_ptr<DOVObjectiveHeaderDisplayBaseSO> objectiveHeaderDisplaySO;
    bool requiresMetadata = false; // needs the deal's text from DOVWeeklyEventsData::GetMetadata
    StatValueConstraints statConstraints;

    std::optional<std::string> GetTrackedStatDisplayName() const;
    bool CanBeAchievedThisDeal() const;

    // For a tool that fills the pools of objectives.

    virtual void ReportSchedulerMessages(std::string& /*messages*/, bool /*tutorialObjectives*/) const {}
    /// What is wrong with these values; empty when nothing is.
    virtual std::string ValidateStatValues(int statValue, int statSecondaryValue,
                                           const std::string& stringValue, int objectiveType, bool isTutorial,
                                           const std::string& runtimeMetadata) const;
    /// A subclass may compute a deal's values, and answer a message.
    virtual std::string UpdateStatValues(int& /*statValue*/, int& /*statSecondaryValue*/,
                                         std::string& /*stringValue*/, int& /*dealSeed*/,
                                         int /*objectiveType*/, bool /*isTutorialObjective*/,
                                         const std::string& /*dealMetadata*/) const
    {
        return {};
    }

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex

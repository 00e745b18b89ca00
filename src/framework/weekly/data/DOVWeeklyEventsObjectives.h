#pragma once

#include "framework/goals/Forward.h"
#include "framework/weekly/data/DOVDealObjective.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

using DealObjectivePool = std::vector<DOVDealObjective>;

/// The pools of one type of objective.
class DOVWeeklyEventsObjectives : public DataAsset
{
public:
    DealObjectivePool tutorialDealObjectives; // one for each deal of a player's first event
    DealObjectivePool allDealObjectives;      // whole blocks, each as long as the longest event
    DealObjectivePool easyDealObjectives;     // for a player who has failed twice

    void Describe(FieldVisitor& fields) override;
};

struct DOVWeeklyEventsObjectiveGroup {
    std::vector<DOVGoalPtr> objectives;
    void Describe(FieldVisitor& fields);
};

/// For designers only: the game doesn't read it.
class DOVWeeklyEventsObjectiveGroups : public DataAsset
{
public:
    std::vector<DOVWeeklyEventsObjectiveGroup> objectiveGroups;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex

/*
 * Names the fields of the objective pools and goal groups for a visitor. Groups nest: the outer
 * record passes a list whose entries have a Describe of their own.
 */
#include "framework/weekly/data/DOVWeeklyEventsObjectives.h"

#include "framework/goals/DOVGoal.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVWeeklyEventsObjectives);
VORPEX_DATA_ASSET(DOVWeeklyEventsObjectiveGroups);

void DOVWeeklyEventsObjectives::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, tutorialDealObjectives, allDealObjectives, easyDealObjectives);
}

void DOVWeeklyEventsObjectiveGroup::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, objectives);
}

void DOVWeeklyEventsObjectiveGroups::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, objectiveGroups);
}

} // namespace vorpex

/*
 * Turns the plain numbers of a deal's objective into a goal that can be played, and saves both
 * together. The goal is made on demand from the template that the goal id names, and then receives
 * the objective's targets. Loading follows the same path: first the numbers, then the goal made
 * from them, then the goal's own progress. Making a goal goes through the weekly events manager,
 * so the feature must be available.
 */
#include "framework/weekly/data/DOVDealObjective.h"

#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "framework/goals/DOVGoalLibrary.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"

namespace vorpex
{
namespace
{

// The manager stores the current and the next objective under different prefixes, which keeps
// these short keys from colliding.
constexpr std::string_view DEAL_NUMBER_KEY = "DealNumber";
constexpr std::string_view GOAL_ID_KEY = "GoalId";
constexpr std::string_view STAT_VALUE_KEY = "StatValue";
constexpr std::string_view STAT_SECONDARY_VALUE_KEY = "StatSecondaryValue";
constexpr std::string_view STAT_STRING_VALUE_KEY = "StatStringValue";

} // namespace

DOVDealObjective::DOVDealObjective(int argDealNumber, int argGoalId, int argStatValue,
                                   int argStatSecondaryValue, std::string argStatStringValue)
    : dealNumber(argDealNumber), goalId(argGoalId), statValue(argStatValue),
      statSecondaryValue(argStatSecondaryValue), statStringValue(std::move(argStatStringValue))
{
    // The label is built from the fields, so it is set once they are filled. Goal 4, deal 123 and
    // target 10 give "Goal ID: 4, Deal #123, X: 10". Later changes to the fields don't update it.
    name = ToString();
}

void DOVDealObjective::RetrieveBackingGoal(bool updateStatValue)
{
    // An existing goal is kept, because making a new one would throw away its progress. The
    // feature check also comes before the manager's instance is used.
    if (!DOVWeeklyEventsManager::IsFeatureAvailable() || backingGoal)
        return;
    DOVWeeklyEventsManager& manager = *DOVWeeklyEventsManager::instance;
    const DOVObjectiveGoal* goalTemplate = manager.weeklyEventsData->GetObjectiveGoalFromGoalID(goalId);
    if (!goalTemplate)
        return;
    // The goal is a runtime copy, so progress in this deal doesn't touch the shared template. The
    // cast isn't checked at run time and relies on the copy having the template's type.
    backingGoal = BackingGoal(std::static_pointer_cast<DOVObjectiveGoal>(
        DOVGoalLibrary::CreateRuntimeGoalFromTemplate(*goalTemplate)));
    if (statValue == NO_VALUE)
        return;

    for (const auto& stat : backingGoal->stats) {
        // Stats that don't count towards the goal's progress keep the values of the template.
        if (!stat->ShouldUseForGoalProgress())
            continue;
        if (updateStatValue) {
            statValue = manager.UpdateDealObjectiveStatValue(*backingGoal, statValue);
            statSecondaryValue =
                manager.UpdateDealObjectiveSecondaryStatValue(*backingGoal, statSecondaryValue);
            manager.UpdateDealObjectiveStringValue(*backingGoal, statStringValue);
        }
        using enum DOVGoalStatBase::StatValueSelection;
        const auto selection = stat->GetStatValueSelection();
        // For targets 5 and 8, a stat that selects Secondary receives 8 and NO_VALUE, one that
        // selects Both receives 5 and 8, and otherwise it is 5 and NO_VALUE.
        stat->ImportStatValueFromDealObjective(selection == Secondary ? statSecondaryValue : statValue,
                                               selection == Both ? statSecondaryValue : NO_VALUE,
                                               statStringValue);
    }
}

// This is how a replacement from the ad params is recognised as different, so a new field that
// matters to play belongs in here too.
bool DOVDealObjective::operator==(const DOVDealObjective& other) const
{
    return goalId == other.goalId && dealNumber == other.dealNumber && statValue == other.statValue &&
           statSecondaryValue == other.statSecondaryValue && statStringValue == other.statStringValue;
}

std::string DOVDealObjective::ToString() const
{
    return Format("Goal ID: {0}, Deal #{1}{2}{3}", goalId, dealNumber,
                  statValue == NO_VALUE ? "" : Format(", X: {0}", statValue),
                  statSecondaryValue == NO_VALUE ? "" : Format(", Y: {0}", statSecondaryValue));
}

void DOVDealObjective::ListSaved(Saved& save)
{
    save.AnyInt(DEAL_NUMBER_KEY, dealNumber);
    save.AnyInt(GOAL_ID_KEY, goalId);
    // A missing target is read as NO_VALUE and not as the member's initial 0, so the goal then
    // keeps its template's targets.
    save.InRange(STAT_VALUE_KEY, statValue, NO_VALUE, NO_VALUE, KESIStorageReader::MAX_COUNT);
    save.InRange(STAT_SECONDARY_VALUE_KEY, statSecondaryValue, NO_VALUE, NO_VALUE,
                 KESIStorageReader::MAX_COUNT);
    save(STAT_STRING_VALUE_KEY, statStringValue);
}

void DOVDealObjective::SaveMyData(KESIStorageWriter& writer)
{
    KESISaveable::SaveMyData(writer);
    // The goal's progress goes to the same writer, right after the objective's own values.
    if (backingGoal)
        backingGoal->SaveMyData(writer);
}

void DOVDealObjective::LoadMyData(KESIStorageReader& reader)
{
    KESISaveable::LoadMyData(reader);
    // The goal id must be loaded before the goal can be made, and the goal must exist before its
    // progress can be read. The flag is false because the saved targets were already adjusted when
    // the goal was first made.
    RetrieveBackingGoal(false);
    if (backingGoal)
        backingGoal->LoadMyData(reader);
}

void DOVDealObjective::Describe(FieldVisitor& fields)
{
    // The backing goal isn't part of the record, so an objective read from one needs
    // RetrieveBackingGoal before it can be played.
    VORPEX_FIELDS(fields, name, dealNumber, goalId, statValue, statSecondaryValue, statStringValue);
}

} // namespace vorpex

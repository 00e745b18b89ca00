// What analytics learns of the event, and the support's links that give badges back.
#include "framework/weekly/DOVWeeklyEventsManager.h"

#include "core/app/RestoreLinks.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"
#include "platform/base/Json.h"
#include "platform/base/Numbers.h"

#include <algorithm>

namespace vorpex
{

bool DOVWeeklyEventsManager::IsPlayingEvent() const
{
    return CurrentDealIsWeeklyEventsDeal() || IsMapScreenOnStack();
}

// The test for 1 comes first, so a single win reports STARTED whatever eventCompleted() says. Five
// wins in an unfinished event give MIDWAY.
ObjectiveEventStatus DOVWeeklyEventsManager::GetCurrentEventStatus() const
{
    if (dealsCompleted == 1)
        return ObjectiveEventStatus::STARTED;
    if (eventCompleted())
        return ObjectiveEventStatus::COMPLETE;
    return dealsCompleted > 1 ? ObjectiveEventStatus::MIDWAY : ObjectiveEventStatus::NONE;
}

JsonObject DOVWeeklyEventsManager::GetWeeklyEventsRVTreasureData() const
{
    const Definition* event = GetCurrentEventDefinition();
    if (!event)
        return {};
    // The deal index counts from 0 and is reported from 1, so index 0 becomes deal 1.
    return {{"parameter_current_event",
             Format("{0}-{1}", event->GetEnglishEventLocationName(), currentEventStartDate().Year())},
            {"parameter_current_event_type", "objective event"},
            {"parameter_objective_event_deal_number", GetCurrDealObjectiveIndex() + 1},
            {"parameter_is_objective_event_tutorial_deal", isTutorialActive}};
}

void DOVWeeklyEventsManager::PopulatePlayerData(JsonObject& playerDataDictionary) const
{
    if (!GetCurrentEventDefinition())
        return;
    JsonObject& data = playerDataDictionary;
    // Keys written through this helper yield to a value the caller already put in. The plain
    // assignments below overwrite it.
    const auto addIfAbsent = [&data](std::string_view key, const Json& value) {
        if (!data.contains(key))
            data[key] = value;
    };
    // Steps back whole weeks from the start of the current event, so 1 is the event before it. A
    // week without an archive counts as "0", and the number goes out as text.
    const auto dealsWonWeeksAgo = [this](int weeks) {
        const auto* week =
            archives.GetArchiveForWeek(currentEventStartDate().AddDays(-NUM_DAYS_IN_WEEK * weeks));
        return std::to_string(week ? week->dealsCompleted : 0);
    };

    // The details of the deal are added only while the player is in the event. The totals below
    // are added whenever there is an event.
    if (IsPlayingEvent()) {
        for (const auto& [key, value] : GetWeeklyEventsRVTreasureData())
            addIfAbsent(key, value);
        const DOVObjectiveGoalPtr goal = CurrentGoal();
        // Without a goal the key is still written, with empty text, so no earlier value is left
        // standing.
        data["parameter_deal_objective_type"] = goal ? goal->name() : "";
        data["parameter_current_event_week"] = Format("Week {0}", GetCurrentWeekIndex() + 1);
        data["parameter_deal_objective_details"] = goal ? goal->GetGoalDisplayDescription() : "";
        data["parameter_objective_event_deals_available"] = CountAvailableDeals();
    }
    data["stat_totalobjectiveeventscompleted"] = archives.GetTotalNumCompletedEvents();
    data["stat_badges"] = archives.GetNumBadgesEarned();
    data["stat_totalobjectivedealscompleted"] = archives.GetNumDealsCompleted();
    data["parameter_objective_event_status"] = Format("{0}", GetCurrentEventStatus());
    addIfAbsent("parameter_num_objectives_in_event", dealsInCurrentEvent);
    data["parameter_last_one_event_objs_completed"] = dealsWonWeeksAgo(1);
    data["parameter_last_two_event_objs_completed"] = dealsWonWeeksAgo(2);
}

void DOVWeeklyEventsManager::AttemptBadgeCollectionRestoreFromUrl(std::string_view restoreParam,
                                                                  std::string_view restoreHash)
{
    // The hash is checked before the parameter is parsed, so a mismatch changes nothing in the
    // archives.
    if (!IsRestoreHashValid(restoreParam, restoreHash, "restore.badgeSalt")) {
        KESLogger::LogErrorFormat("Weekly events badge collection restore hash code does not match. Param = "
                                  "{0}, restore hash = {1}.",
                                  restoreParam, restoreHash);
        return;
    }
    // Text that isn't a number becomes -1 and is turned away by the same test as 0 or a negative
    // count.
    const int count = ParseInt(restoreParam).value_or(-1);
    if (count <= 0) {
        KESLogger::LogErrorFormat(
            "Skipping Badge Restore: Number of badges to restore is out of range. Restore badges = {0}.",
            count);
        return;
    }

    // The best badge is numbered by how many badge levels there are, up to the maximum. With three
    // levels, and a maximum of at least three, it is status 3.
    const auto bestBadge = static_cast<DOVWeeklyEventBadgeStatus>(
        std::min(static_cast<int>(dealsToBadgeStatus.size()), MAX_WEEKLY_EVENT_BADGES));
    DateTime end = currentEventStartDate();
    // Fills weeks backwards from the one before the current event. A count of 3 writes the three
    // previous weeks, and the running event stays untouched.
    for (int i = 0; i < count; ++i) {
        const DateTime start = end.AddDays(-NUM_DAYS_IN_WEEK);
        // No event can have run before the feature existed, so a large count ends here with fewer
        // badges than asked for.
        if (start < dateFeatureIntroduced())
            break;
        // The week ends one second before the next one starts, so neighbouring weeks never share a
        // moment.
        archives.SetDataForWeek(start, end - TimeSpan::FromSeconds(1), GetWeekIndexForDate(start), bestBadge,
                                false, GetMaximumNumberDealObjectivesPerWeek(), true,
                                DOVWeeklyEventType::HOLIDAY);
        end = start;
    }
}

} // namespace vorpex

/*
 * Stores the manager's progress and brings it back. The deal count, the two objectives and the
 * dates are written and read directly, while ListSaved names the remaining values once for both
 * directions and is reached through the base class. Loading depends on order: the tutorial state
 * and the cap on completed deals can be worked out only after the base class has restored the
 * values they rest on. Objectives that come back without a goal are dropped, so that new ones can
 * be drawn.
 */
#include "framework/weekly/DOVWeeklyEventsManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace vorpex
{
namespace
{

// These strings are the keys in players' saves, so changing one makes the value stored under it
// unreachable.
constexpr std::string_view DEALS_COMPLETED_KEY = "WeeklyEventDealsCompleted";
constexpr std::string_view EVENT_STARTED_KEY = "WeeklyEventStarted";
constexpr std::string_view CURRENT_OBJECTIVE_PREFIX = "DOVWeeklyEventsManager.CurrentDealObjective.";
constexpr std::string_view NEXT_OBJECTIVE_PREFIX = "DOVWeeklyEventsManager.NextDealObjective.";
constexpr std::string_view REFRESH_TIME_KEY = "WeeklyEventRefresh";
constexpr std::string_view TUTORIAL_END_KEY = "TutorialEndDate";
constexpr std::string_view REPLAYS_KEY = "NumReplaysCurrentObjective";
constexpr std::string_view PREV_PACE_KEY = "PaceOfPrevWeeklyEvent";
constexpr std::string_view TWICE_PREV_PACE_KEY = "PaceOfTwicePrevWeeklyEvent";
constexpr std::string_view DEALS_IN_EVENT_KEY = "DealsInCurrentlyWeeklyEvent";
constexpr std::string_view BADGE_LEVELS_KEY = "EventBadgeLevels";
constexpr std::string_view DECORATION_LEVELS_KEY = "EventDecorationLevels";
// Despite their names, these two are true while the prompt is still due.
constexpr std::string_view NEW_EVENT_PROMPT_KEY = "HasShownNewEventPopupForCurrWeeklyEvent";
constexpr std::string_view END_EVENT_PROMPT_KEY = "HasShownEndEventPopupForCurrWeeklyEvent";
// Unlike the two above, this one is true once the prompt has been shown.
constexpr std::string_view ENDING_SOON_PROMPT_KEY = "HasShownEndingSoonPopupForCurrentEvent";
constexpr std::string_view DELAYED_START_KEY = "DelayStartDateForNewUsers";
constexpr std::string_view OBJECTIVE_TYPE_KEY = "ActiveEventObjectiveType";
constexpr std::string_view DELAY_PASSED_KEY = "DelayStartHasPassed";
constexpr std::string_view EVENT_CHANGED_KEY = "EventChangedStartDate";
constexpr std::string_view LEFT_EVENT_KEY = "LeftEventStartDate";

std::string JoinLevels(const std::vector<int>& levels)
{
    std::vector<std::string> parts;
    for (const int level : levels)
        parts.push_back(std::to_string(level));
    return Join(parts, ",");
}

/// What isn't a number reads as 0, which is no level.
void ListLevels(Saved& save, std::string_view key, std::vector<int>& levels)
{
    // The joined text is both the value to write and the default when reading. If it comes back
    // unchanged, the list is left alone. Levels 1, 3 and 7 are stored as "1,3,7".
    const std::string present = JoinLevels(levels);
    std::string text = present;
    save(key, text, present);
    if (text == present)
        return;
    levels.clear();
    for (const std::string& part : Split(text, ','))
        levels.push_back(ParseInt(part).value_or(0));
}

/// Nothing when the key is missing or holds no date.
std::optional<DateTime> LoadTicks(KESIStorageReader& reader, std::string_view key)
{
    // The default of -1 makes a missing key fail the range test, just like a damaged value, before
    // a DateTime is made from it.
    const std::int64_t ticks = reader.GetLong(key, -1);
    return ticks >= 0 && ticks <= DateTime::MAXIMUM_TICKS ? std::optional(DateTime(ticks)) : std::nullopt;
}

// Loading an objective also makes its goal. If there is none, for instance because its goal id no
// longer has a template, the objective couldn't be played and counts as absent.
DOVWeeklyEventsManager::Objective LoadObjective(KESIStorageReader& reader, std::string_view prefix)
{
    DOVDealObjective objective;
    reader.LoadMyDataWithPrefix(objective, prefix);
    if (!objective.backingGoal)
        return std::nullopt;
    // The local is moved into the result, which keeps the goal; a copy would arrive without one.
    return objective;
}

} // namespace

void DOVWeeklyEventsManager::SaveMyData(KESIStorageWriter& writer)
{
    writer.SetInt(DEALS_COMPLETED_KEY, dealsCompleted);
    writer.SetBool(EVENT_STARTED_KEY, eventStarted);
    if (currentDealObjective)
        writer.SaveMyDataWithPrefix(*currentDealObjective, CURRENT_OBJECTIVE_PREFIX);
    if (nextDealObjective)
        writer.SaveMyDataWithPrefix(*nextDealObjective, NEXT_OBJECTIVE_PREFIX);
    writer.SetLong(REFRESH_TIME_KEY, nextEventRefreshTime.Ticks());
    writer.SetLong(TUTORIAL_END_KEY, tutorialEndDate.Ticks());
    // The save records whether the delay is over at this moment, while the running session keeps
    // the value it had. The base class writes the member, so it is swapped for that call only and
    // put back afterwards.
    const bool hadPassed = std::exchange(delayedStartHasPassed, !ShouldWeeklyEventsBeDelayed());
    KESISaveable::SaveMyData(writer);
    delayedStartHasPassed = hadPassed;
}

void DOVWeeklyEventsManager::ListSaved(Saved& save)
{
    save(REPLAYS_KEY, numReplaysOfCurrentObjective);
    save(archives);
    // After the field come the default, the lowest and the highest value. For both paces -1 is
    // allowed, so it stays distinct from a pace of 0.
    save.InRange(PREV_PACE_KEY, paceOfPrevEvent, -1, -1, 2 * MAX_DEALS_IN_WEEKLY_EVENT);
    save.InRange(TWICE_PREV_PACE_KEY, paceOfTwicePrevEvent, -1, -1, 2 * MAX_DEALS_IN_WEEKLY_EVENT);
    save.InRange(DEALS_IN_EVENT_KEY, dealsInCurrentEvent, GetDefaultNumberDealObjectivesPerWeek(), 0,
                 MAX_DEALS_IN_WEEKLY_EVENT);
    ListLevels(save, BADGE_LEVELS_KEY, dealsToBadgeStatus);
    ListLevels(save, DECORATION_LEVELS_KEY, dealsToDecorationNodeStatus);
    save(NEW_EVENT_PROMPT_KEY, shouldShowNewEventPopupForCurrEvent);
    save(END_EVENT_PROMPT_KEY, shouldShowEndEventPopupForCurrEvent);
    save(ENDING_SOON_PROMPT_KEY, hasShownEndingSoonPopupForCurrentEvent);
    save(DELAYED_START_KEY, delayedStartDate, KESAppSessionInfo::freshInstallDateTime);
    // With three types the range is 0 to 2. The outer max keeps it valid when there are no types
    // and the subtraction gives -1.
    save.InRange(OBJECTIVE_TYPE_KEY, activeObjectiveType, 0, 0,
                 std::max(weeklyEventsData->GetObjectiveTypeCount() - 1, 0));
    save(DELAY_PASSED_KEY, delayedStartHasPassed);
    // The map is saved along with the manager only when there is one.
    if (KESISaveable* map = SavedPartOfMap())
        save(*map);
    save(EVENT_CHANGED_KEY, eventChangedStartDate, currentEventStartDate());
    save(LEFT_EVENT_KEY, leftEventStartDate);
}

void DOVWeeklyEventsManager::LoadMyData(KESIStorageReader& reader)
{
    // The count and the objectives belong together, so without a saved count all three keep their
    // present values.
    if (reader.HasKey(DEALS_COMPLETED_KEY)) {
        dealsCompleted = reader.GetCount(DEALS_COMPLETED_KEY);
        currentDealObjective = LoadObjective(reader, CURRENT_OBJECTIVE_PREFIX);
        nextDealObjective = LoadObjective(reader, NEXT_OBJECTIVE_PREFIX);
    }
    eventStarted = reader.GetBool(EVENT_STARTED_KEY, false);
    sessionStartDate = KESDateTime::Now();
    nextEventRefreshTime = LoadRefreshTime(reader);
    tutorialEndDate = LoadTicks(reader, TUTORIAL_END_KEY).value_or(tutorialEndDate);
    KESISaveable::LoadMyData(reader);
    // This has to wait for the base class, because the tutorial check reads the active objective
    // type, and for the tutorial's end date loaded above.
    if (tutorialType == TutorialType::Date)
        isTutorialActive = IsTutorialActive(dealsCompleted);
    // Comes last, since the number of deals in the event is known only now. A saved count of 9 in
    // an event of 7 becomes 7.
    dealsCompleted = std::min(dealsCompleted, dealsInCurrentEvent);
}

DateTime DOVWeeklyEventsManager::LoadRefreshTime(KESIStorageReader& reader) const
{
    const std::optional<DateTime> saved = LoadTicks(reader, REFRESH_TIME_KEY);
    if (!saved)
        return KESDateTime::Now(); // a new event begins at once
    // Earlier versions may have ended their events on another day, or at another hour.
    const int daysLate =
        static_cast<int>(saved->DayOfWeek()) - static_cast<int>(WEEKLY_EVENT_REFRESH_DAY_OF_WEEK());
    // Moves a date past the refresh day back to that day at midnight. With day numbers 4 for the
    // saved date and 1 for the refresh day, it goes back three days. A saved day with a lower
    // number isn't moved forward; it only loses its time of day.
    return saved->Date().AddDays(-std::max(daysLate, 0));
}

} // namespace vorpex

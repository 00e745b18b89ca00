#include "framework/weekly/DOVWeeklyEventsManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace vorpex
{
namespace
{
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
void LoadLevels(KESIStorageReader& reader, std::string_view key, std::vector<int>& levels)
{
    const std::string text = reader.GetString(key, JoinLevels(levels));
    levels.clear();
    for (const std::string& part : Split(text, ','))
        levels.push_back(ParseInt(part).value_or(0));
}

/// Nothing when the key is missing or holds no date.
std::optional<DateTime> LoadTicks(KESIStorageReader& reader, std::string_view key)
{
    const std::int64_t ticks = reader.GetLong(key, -1);
    return ticks >= 0 && ticks <= DateTime::MaximumTicks ? std::optional(DateTime(ticks)) : std::nullopt;
}

float LoadPace(KESIStorageReader& reader, std::string_view key)
{
    return reader.GetFloatInRange(key, -1, -1, 2 * MAX_DEALS_IN_WEEKLY_EVENT);
}

DOVWeeklyEventsManager::Objective LoadObjective(KESIStorageReader& reader, std::string_view prefix)
{
    DOVDealObjective objective;
    reader.LoadMyDataWithPrefix(objective, prefix);
    if (!objective.backingGoal)
        return std::nullopt;
    return objective;
}
} // namespace

void DOVWeeklyEventsManager::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetInt(DEALS_COMPLETED_KEY, dealsCompleted);
    argWriter.SetBool(EVENT_STARTED_KEY, eventStarted);
    if (currentDealObjective)
        argWriter.SaveMyDataWithPrefix(*currentDealObjective, CURRENT_OBJECTIVE_PREFIX);
    if (nextDealObjective)
        argWriter.SaveMyDataWithPrefix(*nextDealObjective, NEXT_OBJECTIVE_PREFIX);
    argWriter.SetLong(REFRESH_TIME_KEY, nextEventRefreshTime.Ticks());
    argWriter.SetLong(TUTORIAL_END_KEY, tutorialEndDate.Ticks());
    argWriter.SetInt(REPLAYS_KEY, numReplaysOfCurrentObjective);
    archives.SaveMyData(argWriter);
    argWriter.SetFloat(PREV_PACE_KEY, paceOfPrevEvent);
    argWriter.SetFloat(TWICE_PREV_PACE_KEY, paceOfTwicePrevEvent);
    argWriter.SetInt(DEALS_IN_EVENT_KEY, dealsInCurrentEvent);
    argWriter.SetString(BADGE_LEVELS_KEY, JoinLevels(dealsToBadgeStatus));
    argWriter.SetString(DECORATION_LEVELS_KEY, JoinLevels(dealsToDecorationNodeStatus));
    argWriter.SetBool(NEW_EVENT_PROMPT_KEY, shouldShowNewEventPopupForCurrEvent);
    argWriter.SetBool(END_EVENT_PROMPT_KEY, shouldShowEndEventPopupForCurrEvent);
    argWriter.SetBool(ENDING_SOON_PROMPT_KEY, hasShownEndingSoonPopupForCurrentEvent);
    argWriter.SetDateTime(DELAYED_START_KEY, delayedStartDate);
    argWriter.SetInt(OBJECTIVE_TYPE_KEY, activeObjectiveType);
    argWriter.SetBool(DELAY_PASSED_KEY, !ShouldWeeklyEventsBeDelayed());
    if (KESISaveable* map = SavedPartOfMap())
        map->SaveMyData(argWriter);
    argWriter.SetDateTime(EVENT_CHANGED_KEY, eventChangedStartDate);
    argWriter.SetDateTime(LEFT_EVENT_KEY, leftEventStartDate);
}

void DOVWeeklyEventsManager::LoadMyData(KESIStorageReader& argReader)
{
    if (argReader.HasKey(DEALS_COMPLETED_KEY)) {
        dealsCompleted = argReader.GetCount(DEALS_COMPLETED_KEY);
        currentDealObjective = LoadObjective(argReader, CURRENT_OBJECTIVE_PREFIX);
        nextDealObjective = LoadObjective(argReader, NEXT_OBJECTIVE_PREFIX);
    }
    eventStarted = argReader.GetBool(EVENT_STARTED_KEY, false);
    delayedStartDate = argReader.GetDateTime(DELAYED_START_KEY, KESAppSessionInfo::freshInstallDateTime);
    sessionStartDate = KESDateTime::Now();
    nextEventRefreshTime = LoadRefreshTime(argReader);

    numReplaysOfCurrentObjective = argReader.GetCount(REPLAYS_KEY);
    archives.LoadMyData(argReader);
    tutorialEndDate = LoadTicks(argReader, TUTORIAL_END_KEY).value_or(tutorialEndDate);
    if (tutorialType == TutorialType::Date)
        isTutorialActive = IsTutorialActive(dealsCompleted);

    paceOfPrevEvent = LoadPace(argReader, PREV_PACE_KEY);
    paceOfTwicePrevEvent = LoadPace(argReader, TWICE_PREV_PACE_KEY);
    dealsInCurrentEvent = argReader.GetIntInRange(DEALS_IN_EVENT_KEY, GetDefaultNumberDealObjectivesPerWeek(),
                                                  0, MAX_DEALS_IN_WEEKLY_EVENT);
    LoadLevels(argReader, BADGE_LEVELS_KEY, dealsToBadgeStatus);
    LoadLevels(argReader, DECORATION_LEVELS_KEY, dealsToDecorationNodeStatus);
    dealsCompleted = std::min(dealsCompleted, dealsInCurrentEvent);

    shouldShowNewEventPopupForCurrEvent = argReader.GetBool(NEW_EVENT_PROMPT_KEY, false);
    shouldShowEndEventPopupForCurrEvent = argReader.GetBool(END_EVENT_PROMPT_KEY, false);
    hasShownEndingSoonPopupForCurrentEvent = argReader.GetBool(ENDING_SOON_PROMPT_KEY, false);
    activeObjectiveType = argReader.GetIntInRange(OBJECTIVE_TYPE_KEY, 0, 0,
                                                  std::max(weeklyEventsData->GetObjectiveTypeCount() - 1, 0));
    delayedStartHasPassed = argReader.GetBool(DELAY_PASSED_KEY, false);
    if (KESISaveable* map = SavedPartOfMap())
        map->LoadMyData(argReader);
    eventChangedStartDate = argReader.GetDateTime(EVENT_CHANGED_KEY, currentEventStartDate());
    leftEventStartDate = argReader.GetDateTime(LEFT_EVENT_KEY, {});
}

DateTime DOVWeeklyEventsManager::LoadRefreshTime(KESIStorageReader& argReader) const
{
    const std::optional<DateTime> saved = LoadTicks(argReader, REFRESH_TIME_KEY);
    if (!saved)
        return KESDateTime::Now(); // a new event begins at once
    // Earlier versions may have ended their events on another day, or at another hour.
    const int daysLate =
        static_cast<int>(saved->DayOfWeek()) - static_cast<int>(WEEKLY_EVENT_REFRESH_DAY_OF_WEEK());
    return saved->Date().AddDays(-std::max(daysLate, 0));
}

} // namespace vorpex

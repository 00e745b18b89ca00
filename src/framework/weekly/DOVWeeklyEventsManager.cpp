// The week's cycle.
#include "framework/weekly/DOVWeeklyEventsManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/localization/LocKeys.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESUtilCalendar.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "framework/weekly/data/DOVObjectiveHeaderTheme.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "platform/base/Numbers.h"
#include "services/ads/rewarded/KESRewardedAdEventHandler.h"

#include <algorithm>

namespace vorpex
{

// Silent while the feature is unavailable, since a game without weekly events has no need to
// implement the hooks.
void DOVWeeklyEventsManager::LogFeatureEnabledError(std::string_view methodName)
{
    if (IsFeatureAvailable())
        KESLogger::LogErrorFormat("Weekly Events feature is enabled but {0} is not implemented!", methodName);
}

// Returns false so that a default hook can report itself and give its answer in one statement.
bool DOVWeeklyEventsManager::MissingHook(std::string_view name)
{
    LogFeatureEnabledError(name);
    return false;
}

// The refresh comes first because it can replace the event and clear the deal in progress; the
// timer and the check of the current deal then see the final state. The delay also has to be set
// before the timer, which counts towards its end.
void DOVWeeklyEventsManager::DoFirstUpdate()
{
    LoadDealObjectives();
    weeklyEventsData->LoadDealMetadata();
    RefreshEventIfNeeded(false);
    if (KESAppSessionInfo::isFreshInstall)
        DelayWeeklyEventsOnFreshInstall();
    UpdateApproxSecondsToRefreshTime(); // the button and the prompts show it before the first frame
    if (CurrentDealIsWeeklyEventsDeal()) {
        InitializeUIForCurrentDealObjective();
        EvaluateDealObjective(nullptr);
    }
    CreatePlayfieldButton();
    ConfigureMap();
    // The callback captures nothing and looks up the instance at each call, after the check that
    // the feature is available. Outside a weekly deal it gives an empty object.
    KESRewardedAdEventHandler::getDealParams = [] {
        return IsFeatureAvailable() && instance->CurrentDealIsWeeklyEventsDeal()
                   ? instance->GetWeeklyEventsRVTreasureData()
                   : JsonObject();
    };
}

void DOVWeeklyEventsManager::DoUpdate(const KESTimeVals& timeVals)
{
    if (!IsFeatureAvailable())
        return;
    EvaluateTimerObjectives();
    // A cheap estimate for this frame only. It is computed again from the clock below, so rounding
    // errors do not add up.
    approxSecondsToRefreshTime -= timeVals.deltaRealTime;
    // During a winning sequence the end has to wait. The time left stays at or below zero, so a
    // later frame gets here again.
    if (approxSecondsToRefreshTime <= 0 && !IsDoingWinningSequence())
        HandleTimeRunningOut();
    UpdateApproxSecondsToRefreshTime();
    UpdateMap(timeVals);
}

// The map is closed first so that it does not count as an open view itself. If another view is up,
// nothing else happens and the next update tries again. The refresh precedes the prompt because it
// sets the flag for the ended event.
void DOVWeeklyEventsManager::HandleTimeRunningOut()
{
    DismissMap();
    if (IsAnyViewDisplayed())
        return;
    RefreshEventIfNeeded(false);
    AttemptToShowEndEventPrompt();
}

// Moves on to a new event when the current one is over, or at once when forced; a disabled feature
// stops both. The order matters: whatever describes the old event is read before the lines that
// reset it.
void DOVWeeklyEventsManager::RefreshEventIfNeeded(bool forceRefreshEvent)
{
    const bool isOver = KESDateTime::Now() >= EndOfCurrentEvent();
    if (!IsFeatureEnabled() || !(isOver || forceRefreshEvent))
        return;

    const bool wasLeftUnfinished = eventStarted && !eventCompleted();
    if (wasLeftUnfinished)
        leftEventStartDate = currentEventStartDate();
    // Exactly one of the two popups is due: an event that was started and not completed gets the
    // ending one, any other case the new one.
    shouldShowNewEventPopupForCurrEvent = !wasLeftUnfinished;
    shouldShowEndEventPopupForCurrEvent = wasLeftUnfinished;
    hasShownEndingSoonPopupForCurrentEvent = false;
    sessionStartDate = KESDateTime::Now();
    if (!eventCompleted()) // else its last deal has recorded the pace
        RecordPaceOfCurrentEvent();

    // Comes after the pace was recorded, because the size of the next event is an average that
    // includes it.
    dealsInCurrentEvent = GetNumDealsForNextEvent();
    dealsToBadgeStatus = GetBadgeLevelsForNextEvent();
    dealsToDecorationNodeStatus = GetDecorationLevelsForNextEvent();
    eventStarted = false;
    dealsCompleted = 0;
    currentDealObjective.reset();
    nextDealObjective.reset();
    if (IsWeeklyEventsDealInProgress())
        ClearCurrDeal();
    // Changed only now, since RecordPaceOfCurrentEvent still needs the old end to count the days
    // left.
    nextEventRefreshTime = GetNextRefreshDate();
    AssignNextDealObjective();
    ShowNewEventOnMap();
    // Last, so that listeners find the new event fully set up.
    OnEventRefreshed.Trigger();
}

// The calendar.

DateTime DOVWeeklyEventsManager::EndOfCurrentEvent() const
{
    // Otherwise a clock that was set forward and back could give next week's event twice.
    constexpr TimeSpan LONGEST_EVENT = TimeSpan::FromDays(2 * NUM_DAYS_IN_WEEK);
    return KESDateTime::EndAtLatest(nextEventRefreshTime, LONGEST_EVENT);
}

DateTime DOVWeeklyEventsManager::GetNextRefreshDate() const
{
    return GetNextRefreshDate(KESDateTime::Now());
}

// Gives midnight at the start of the refresh day. A date that is itself a refresh day leads to the
// one a week later, and GetEventDefinitionByDate relies on that.
DateTime DOVWeeklyEventsManager::GetNextRefreshDate(DateTime date) const
{
    return KESUtil::FindNextDayAfterDate(date, WEEKLY_EVENT_REFRESH_DAY_OF_WEEK()).Date();
}

DateTime DOVWeeklyEventsManager::GetNextUnblockTime()
{
    return KESDateTime::Today().AddDays(1);
}

// Counts from zero, so week 1 has index 0. The remainder handles the days before the first Sunday,
// which carry the last week number of the year before: week 53 in a year of 52 weeks gives 52 % 52
// = 0.
int DOVWeeklyEventsManager::GetWeekIndexForDate(DateTime date)
{
    constexpr auto RULE = CalendarWeekRule::FirstFullWeek;
    constexpr auto FIRST_DAY = DateTime::Weekday::Sunday;
    return (KESUtil::GetWeekOfYear(date, RULE, FIRST_DAY) - 1) %
           KESUtil::GetTotalNumberOfWeeksInYear(date.Year(), RULE, FIRST_DAY);
}

// A default date means that no unfinished event was noted; then the ended event is taken to be the
// one a week before the current.
DateTime DOVWeeklyEventsManager::EndedEventStartDate() const
{
    return leftEventStartDate != DateTime() ? leftEventStartDate
                                            : currentEventStartDate().AddDays(-NUM_DAYS_IN_WEEK);
}

DateTime DOVWeeklyEventsManager::EndOfDelay() const
{
    // Eight days is the most the old lockout can give: a refresh day that is tomorrow is passed
    // over, which makes 1 + 7.
    constexpr TimeSpan LONGEST_DELAY = TimeSpan::FromDays(8); // in older versions
    return KESDateTime::EndAtLatest(delayedStartDate, LONGEST_DELAY);
}

// The flag outranks the date, so once it is set, turning the clock back does not bring the delay
// back.
bool DOVWeeklyEventsManager::ShouldWeeklyEventsBeDelayed() const
{
    return !delayedStartHasPassed && KESDateTime::Now() < EndOfDelay();
}

void DOVWeeklyEventsManager::DelayWeeklyEventsOnFreshInstall()
{
    constexpr int DAYS_OF_DELAY = 2;
    // The newer rule keeps the time of day, so it ends exactly 48 hours after the install, while
    // the old one ends at a midnight.
    const DateTime installed = KESAppSessionInfo::freshInstallDateTime;
    // The old rule passes over a refresh day that is tomorrow.
    delayedStartDate =
        useOldEventLockout ? GetNextRefreshDate(installed.AddDays(1)) : installed.AddDays(DAYS_OF_DELAY);
}

// Goes below zero once the end has passed. DoUpdate and GetTimeLeftString both depend on that, so
// it must not be clamped.
void DOVWeeklyEventsManager::UpdateApproxSecondsToRefreshTime()
{
    const DateTime end = ShouldWeeklyEventsBeDelayed() ? EndOfDelay() : EndOfCurrentEvent();
    approxSecondsToRefreshTime = static_cast<float>((end - KESDateTime::Now()).TotalSeconds());
}

int DOVWeeklyEventsManager::WholeSecondsToRefreshTime() const
{
    return ToInt(approxSecondsToRefreshTime);
}

// The long form always has days, hours, minutes and seconds: 90061 seconds are 1 day, 1 hour, 1
// minute and 1 second. The button form keeps the largest unit and the next one, here 1 day and 1
// hour, and below a minute only the seconds.
std::string DOVWeeklyEventsManager::GetTimeLeftString(bool addLabel, bool eventButtonTimer) const
{
    using enum LocKey;
    using LocStringExtentions::Format;
    using LocStringExtentions::Get;
    // Zero is not yet out of time and is shown as 0 seconds.
    if (WholeSecondsToRefreshTime() < 0)
        return Get(DOV_EVENT_TIMER_OUT_OF_TIME);

    const std::string label = addLabel ? Get(eventCompleted() ? DOV_NEXT_EVENT : DOV_TIME_LEFT) + " " : "";
    const TimeSpan left = TimeSpan::FromSeconds(WholeSecondsToRefreshTime());
    if (!eventButtonTimer)
        return label + Format(DOV_EVENT_TIMER_FORMAT_DAYS_HOURS, left.Days(), left.Hours()) + " " +
               Format(DOV_EVENT_TIMER_FORMAT_MINUTES_SECONDS, left.Minutes(), left.Seconds());
    if (left.Days() > 0)
        return label + Format(DOV_EVENT_TIMER_FORMAT_DAYS_HOURS, left.Days(), left.Hours());
    if (left.Hours() > 0)
        return label + Format(DOV_EVENT_TIMER_FORMAT_HOURS_MINUTES, left.Hours(), left.Minutes());
    if (left.Minutes() > 0)
        return label + Format(DOV_EVENT_TIMER_FORMAT_MINUTES_SECONDS, left.Minutes(), left.Seconds());
    return label + Format(DOV_EVENT_TIMER_FORMAT_SECONDS, left.Seconds());
}

// Events.

const DOVWeeklyEventDefinition* DOVWeeklyEventsManager::GetWeeklyEventDefinitionById(int id) const
{
    const std::vector<Definition>& definitions = weeklyEventsData->eventDefinitions;
    // Null for an id outside the list, so callers have to check. Otherwise the pointer leads into
    // weeklyEventsData, which keeps the ownership.
    return id >= 0 && id < std::ssize(definitions) ? &definitions[id] : nullptr;
}

// With a refresh on Sundays, Wednesday 1 January 2025 leads to Sunday the 5th, and seven days back
// to 29 December 2024, whose index then counts for the whole week.
const DOVWeeklyEventDefinition* DOVWeeklyEventsManager::GetEventDefinitionByDate(DateTime date) const
{
    // By the week's first day: in a week that spans New Year, the January days may have another index.
    const DateTime start = GetNextRefreshDate(date).AddDays(-NUM_DAYS_IN_WEEK);
    return GetWeeklyEventDefinitionById(GetEventDefinitionIdForDate(start));
}

const DOVWeeklyEventDefinition* DOVWeeklyEventsManager::GetCurrentEventDefinition() const
{
    return GetEventDefinitionByDate(currentEventStartDate());
}

const DOVWeeklyEventDefinition* DOVWeeklyEventsManager::GetPreviousEventDefinition() const
{
    return GetEventDefinitionByDate(currentEventStartDate().AddDays(-NUM_DAYS_IN_WEEK));
}

const DOVWeeklyEventDefinition* DOVWeeklyEventsManager::GetNextEventDefinition() const
{
    // The refresh time is the first day of the next event, so it selects that event and not the
    // one now ending.
    return GetEventDefinitionByDate(nextEventRefreshTime);
}

const DOVWeeklyEventDefinition* DOVWeeklyEventsManager::GetCurrentOrComingSoonEventDefinition() const
{
    // During the delay it is the event that will be running when the delay ends, which need not be
    // the current one.
    return ShouldWeeklyEventsBeDelayed() ? GetEventDefinitionByDate(EndOfDelay())
                                         : GetCurrentEventDefinition();
}

const DOVWeeklyEventDefinition*
DOVWeeklyEventsManager::GetEventDefinitionForWeek(const DOVWeeklyEventsWeekArchive& week) const
{
    return GetWeeklyEventDefinitionById(week.definitionId);
}

// Badges and pace.

DOVWeeklyEventBadgeStatus DOVWeeklyEventsManager::GetBadgeStatusForLevel(int dealsComplete) const
{
    for (int badges = static_cast<int>(dealsToBadgeStatus.size()); badges > 0; --badges) {
        if (dealsComplete < dealsToBadgeStatus[badges - 1])
            continue;
        if (badges <= MAX_WEEKLY_EVENT_BADGES)
            return static_cast<DOVWeeklyEventBadgeStatus>(badges);
        KESLogger::LogErrorFormat("DOVWeeklyEventBadgeStatus does not support {0} badges", badges);
    }
    return DOVWeeklyEventBadgeStatus::NONE;
}

// Read from the archive and not from dealsCompleted, so it is the badge on record, which does not
// go down.
DOVWeeklyEventBadgeStatus DOVWeeklyEventsManager::GetCurrentBadgeStatus() const
{
    const DOVWeeklyEventsWeekArchive* week = archives.GetArchiveForWeek(currentEventStartDate());
    return week ? week->badgeEarnedStatus : DOVWeeklyEventBadgeStatus::NONE;
}

// A threshold beyond the event's length cannot be reached. With 5, 15 and 30 in an event of 20
// deals, the answer after 15 deals is no.
bool DOVWeeklyEventsManager::CanEarnAnotherBadge() const
{
    return std::ranges::any_of(dealsToBadgeStatus, [this](int deals) {
        return deals > dealsCompleted && deals <= dealsInCurrentEvent;
    });
}

void DOVWeeklyEventsManager::RecordPaceOfCurrentEvent()
{
    // A week without a completed deal leaves both paces as they were, so a pause does not shrink
    // the next event.
    if (dealsCompleted <= 0)
        return;
    const int daysLeft = (EndOfCurrentEvent() - KESDateTime::Now()).Days();
    // Finishing early raises the pace: 10 deals count as 14 with four or more whole days left, as
    // 12 with two or three, and otherwise as 10.
    const float bonus = daysLeft >= 4 ? 1.4f : daysLeft >= 2 ? 1.2f : 1;
    paceOfTwicePrevEvent = std::exchange(paceOfPrevEvent, static_cast<float>(dealsCompleted) * bonus);
}

// Averages the last two paces. With 14 and 10 that is 12, plus the extra offset, held within the
// limits. A negative pace means none is recorded: the default replaces the last one, and the last
// one replaces the one before. The tutorial's size is that of its pool, without limits.
int DOVWeeklyEventsManager::GetNumDealsForNextEvent() const
{
    const DealObjectivePool* tutorial = GetActiveObjectives().tutorialDealObjectives;
    if (tutorialType == TutorialType::Date && isTutorialActive && tutorial)
        return static_cast<int>(tutorial->size());
    const float last =
        paceOfPrevEvent < 0 ? static_cast<float>(GetDefaultNumberDealObjectivesPerWeek()) : paceOfPrevEvent;
    const float beforeLast = paceOfTwicePrevEvent < 0 ? last : paceOfTwicePrevEvent;
    const int deals = RoundToInt((last + beforeLast) * 0.5f) + GetExtraPaceOffset();
    // The maximum is applied last, so it wins if the two limits contradict each other.
    return std::min(std::max(deals, GetMinimumNumberDealObjectivesPerWeek()),
                    GetMaximumNumberDealObjectivesPerWeek());
}

void DOVWeeklyEventsManager::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    // Required because DoFirstUpdate and the definition lookup use it without a null check.
    VORPEX_REQUIRED_FIELDS(fields, weeklyEventsData);
    VORPEX_FIELDS(fields, defaultNumDealObjectivesPerWeek, minNumDealObjectivesPerWeek,
                  maxNumDealObjectivesPerWeek, endingSoonPopupSecondsLeft, tutorialType, useOldEventLockout,
                  defaultHeaderTheme, dealsToBadgeStatus, dealsToDecorationNodeStatus);
    DescribeMap(fields);
}

} // namespace vorpex

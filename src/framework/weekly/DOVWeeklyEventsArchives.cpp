#include "framework/weekly/DOVWeeklyEventsArchives.h"

#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESUtilCalendar.h"

#include <algorithm>

namespace vorpex
{
namespace
{
constexpr std::string_view NUM_WEEK_ARCHIVES_KEY = "DOVWeeklyEventsArchiveNumWeekArchives";
constexpr std::string_view WEEK_ID_KEY = "Id";
constexpr std::string_view WEEK_START_KEY = "StartDate";
constexpr std::string_view WEEK_END_KEY = "EndDate";
constexpr std::string_view WEEK_VIEWED_KEY = "Viewed";
constexpr std::string_view WEEK_BADGE_KEY = "BadgeEarned";
constexpr std::string_view WEEK_DEALS_KEY = "DealsCompleted";
constexpr std::string_view WEEK_TYPE_KEY = "EventType";
constexpr std::string_view WEEK_COMPLETED_KEY = "EventCompleted";
constexpr int MAX_ARCHIVED_WEEKS = 10'000; // almost two hundred years
} // namespace

// One week.

bool DOVWeeklyEventsWeekArchive::IsSameWeek(const DOVWeeklyEventsWeekArchive& argWeekA,
                                            const DOVWeeklyEventsWeekArchive& argWeekB)
{
    return argWeekA.definitionId == argWeekB.definitionId && argWeekA.startDate == argWeekB.startDate &&
           argWeekA.endDate == argWeekB.endDate;
}

void DOVWeeklyEventsWeekArchive::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetInt(WEEK_ID_KEY, definitionId);
    argWriter.SetDateTime(WEEK_START_KEY, startDate);
    argWriter.SetDateTime(WEEK_END_KEY, endDate);
    argWriter.SetBool(WEEK_VIEWED_KEY, viewed);
    argWriter.SetInt(WEEK_BADGE_KEY, static_cast<int>(badgeEarnedStatus));
    argWriter.SetInt(WEEK_DEALS_KEY, dealsCompleted);
    argWriter.SetInt(WEEK_TYPE_KEY, static_cast<int>(eventType));
    argWriter.SetBool(WEEK_COMPLETED_KEY, hasBeenCompleted);
}

void DOVWeeklyEventsWeekArchive::LoadMyData(KESIStorageReader& argReader)
{
    constexpr int TRAVEL = static_cast<int>(DOVWeeklyEventType::TRAVEL);
    constexpr int HOLIDAY = static_cast<int>(DOVWeeklyEventType::HOLIDAY);
    definitionId = argReader.GetCount(WEEK_ID_KEY);
    startDate = argReader.GetDateTime(WEEK_START_KEY, {});
    endDate = argReader.GetDateTime(WEEK_END_KEY, {});
    viewed = argReader.GetBool(WEEK_VIEWED_KEY, false);
    badgeEarnedStatus = static_cast<DOVWeeklyEventBadgeStatus>(
        argReader.GetIntInRange(WEEK_BADGE_KEY, 0, 0, MAX_WEEKLY_EVENT_BADGES));
    dealsCompleted = argReader.GetIntInRange(WEEK_DEALS_KEY, 0, 0, MAX_DEALS_IN_WEEKLY_EVENT);
    eventType =
        static_cast<DOVWeeklyEventType>(argReader.GetIntInRange(WEEK_TYPE_KEY, HOLIDAY, TRAVEL, HOLIDAY));
    // Saves without this key are from a time when the third badge was the last.
    hasBeenCompleted =
        argReader.GetBool(WEEK_COMPLETED_KEY, badgeEarnedStatus == DOVWeeklyEventBadgeStatus::ThirdBadge);
}

// All weeks.

void DOVWeeklyEventsArchives::SetDataForWeek(DateTime argStartDate, DateTime argEndDate, int argDefinitionId,
                                             DOVWeeklyEventBadgeStatus argBadgeEarnedStatus, bool argViewed,
                                             int argDealsCompleted, bool argEventCompleted,
                                             DOVWeeklyEventType argEventType)
{
    const Week* known = GetArchiveForWeek(argStartDate);
    Week& week = known ? weekArchives[known - weekArchives.data()] : weekArchives.emplace_back();
    week.definitionId = argDefinitionId;
    week.startDate = argStartDate;
    week.endDate = argEndDate;
    if (argBadgeEarnedStatus > week.badgeEarnedStatus) {
        week.badgeEarnedStatus = argBadgeEarnedStatus;
        week.viewed = argViewed;
    }
    week.hasBeenCompleted = argEventCompleted;
    week.dealsCompleted = argDealsCompleted;
    week.eventType = argEventType;
}

void DOVWeeklyEventsArchives::SetYearViewed(DateTime argYear)
{
    for (Week& week : weekArchives)
        week.viewed |= week.startDate.Year() == argYear.Year();
}

const DOVWeeklyEventsWeekArchive* DOVWeeklyEventsArchives::GetArchiveForWeek(DateTime argDate) const
{
    for (auto week = weekArchives.rbegin(); week != weekArchives.rend(); ++week)
        if (week->startDate <= argDate && argDate <= week->endDate)
            return &*week;
    return nullptr;
}

std::vector<DOVWeeklyEventsWeekArchive>
DOVWeeklyEventsArchives::GetWeekArchivesForYear(DateTime argYear) const
{
    std::vector<Week> weeks;
    for (const Week& week : weekArchives)
        if (week.startDate.Year() == argYear.Year())
            weeks.push_back(week);
    return weeks;
}

std::optional<DateTime> DOVWeeklyEventsArchives::oldestYearOnRecord() const
{
    if (weekArchives.empty())
        return std::nullopt;
    return std::ranges::min_element(weekArchives, {}, &Week::startDate)->startDate;
}

DateTime DOVWeeklyEventsArchives::GetOldestViewableYear(DateTime argCurrentTime) const
{
    return std::min(KESUtil::GetFirstDayOfYear(oldestYearOnRecord().value_or(argCurrentTime)),
                    KESDateTime::Now());
}

int DOVWeeklyEventsArchives::GetNumBadgesEarned() const
{
    return static_cast<int>(std::ssize(weekArchives) - std::ranges::count(weekArchives,
                                                                          DOVWeeklyEventBadgeStatus::NONE,
                                                                          &Week::badgeEarnedStatus));
}

int DOVWeeklyEventsArchives::GetNumDealsCompleted() const
{
    int deals = 0;
    for (const Week& week : weekArchives)
        deals += week.dealsCompleted;
    return deals;
}

int DOVWeeklyEventsArchives::GetTotalNumCompletedEvents() const
{
    return static_cast<int>(std::ranges::count_if(weekArchives, &Week::hasBeenCompleted));
}

void DOVWeeklyEventsArchives::SaveMyData(KESIStorageWriter& argWriter)
{
    for (std::size_t i = 0; i < weekArchives.size(); ++i)
        argWriter.SaveMyDataWithPrefix(weekArchives[i], std::to_string(i));
    argWriter.SetInt(NUM_WEEK_ARCHIVES_KEY, static_cast<int>(weekArchives.size()));
}

void DOVWeeklyEventsArchives::LoadMyData(KESIStorageReader& argReader)
{
    weekArchives.assign(argReader.GetIntInRange(NUM_WEEK_ARCHIVES_KEY, 0, 0, MAX_ARCHIVED_WEEKS), {});
    for (std::size_t i = 0; i < weekArchives.size(); ++i)
        argReader.LoadMyDataWithPrefix(weekArchives[i], std::to_string(i));
}

} // namespace vorpex

#include "framework/weekly/DOVWeeklyEventsArchives.h"

#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESUtilCalendar.h"

#include <algorithm>

namespace vorpex
{
namespace
{
constexpr std::string_view NUM_WEEK_ARCHIVES_KEY = "DOVWeeklyEventsArchiveNumWeekArchives";
constexpr int MAX_ARCHIVED_WEEKS = 10'000; // almost two hundred years
} // namespace

// One week.

bool DOVWeeklyEventsWeekArchive::IsSameWeek(const DOVWeeklyEventsWeekArchive& argWeekA,
                                            const DOVWeeklyEventsWeekArchive& argWeekB)
{
    return argWeekA.definitionId == argWeekB.definitionId && argWeekA.startDate == argWeekB.startDate &&
           argWeekA.endDate == argWeekB.endDate;
}

void DOVWeeklyEventsWeekArchive::ListSaved(Saved& save)
{
    save("Id", definitionId);
    save("StartDate", startDate);
    save("EndDate", endDate);
    save("Viewed", viewed);
    save.InRange("BadgeEarned", badgeEarnedStatus, DOVWeeklyEventBadgeStatus{}, DOVWeeklyEventBadgeStatus{},
                 DOVWeeklyEventBadgeStatus{MAX_WEEKLY_EVENT_BADGES});
    save.InRange("DealsCompleted", dealsCompleted, 0, 0, MAX_DEALS_IN_WEEKLY_EVENT);
    save.InRange("EventType", eventType, DOVWeeklyEventType::HOLIDAY, DOVWeeklyEventType::TRAVEL,
                 DOVWeeklyEventType::HOLIDAY);
    // Saves without this key are from a time when the third badge was the last.
    save("EventCompleted", hasBeenCompleted, badgeEarnedStatus == DOVWeeklyEventBadgeStatus::ThirdBadge);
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

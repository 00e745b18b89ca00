/*
 * Keeps one record for each week played and answers questions about them: by date, by year and as
 * totals. SetDataForWeek is where records are added, always at the end, so the list follows the
 * order of writing and not necessarily that of the dates. The totals are counted anew from the
 * list at each call, so no separate counters can drift from it. Saving writes each record under
 * its index together with the number of records, and loading needs that number first.
 */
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
// Bounds the number of records that LoadMyData creates before it has read a single one.
constexpr int MAX_ARCHIVED_WEEKS = 10'000; // almost two hundred years

} // namespace

// One week.

bool DOVWeeklyEventsWeekArchive::IsSameWeek(const DOVWeeklyEventsWeekArchive& weekA,
                                            const DOVWeeklyEventsWeekArchive& weekB)
{
    // Compares only what identifies a week; badge, deals and the viewed flag may differ.
    return weekA.definitionId == weekB.definitionId && weekA.startDate == weekB.startDate &&
           weekA.endDate == weekB.endDate;
}

void DOVWeeklyEventsWeekArchive::ListSaved(Saved& save)
{
    save("Id", definitionId);
    save("StartDate", startDate);
    save("EndDate", endDate);
    save("Viewed", viewed);
    // Has to come before EventCompleted, whose default is worked out from the badge just read.
    save.InRange("BadgeEarned", badgeEarnedStatus, DOVWeeklyEventBadgeStatus{}, DOVWeeklyEventBadgeStatus{},
                 DOVWeeklyEventBadgeStatus{MAX_WEEKLY_EVENT_BADGES});
    save.InRange("DealsCompleted", dealsCompleted, 0, 0, MAX_DEALS_IN_WEEKLY_EVENT);
    save.InRange("EventType", eventType, DOVWeeklyEventType::HOLIDAY, DOVWeeklyEventType::TRAVEL,
                 DOVWeeklyEventType::HOLIDAY);
    // Saves without this key are from a time when the third badge was the last.
    save("EventCompleted", hasBeenCompleted, badgeEarnedStatus == DOVWeeklyEventBadgeStatus::ThirdBadge);
}

// All weeks.

void DOVWeeklyEventsArchives::SetDataForWeek(DateTime startDate, DateTime endDate, int definitionId,
                                             DOVWeeklyEventBadgeStatus badgeEarnedStatus, bool viewed,
                                             int dealsCompleted, bool eventCompleted,
                                             DOVWeeklyEventType eventType)
{
    // Finds the record whose span contains the new start, so a week with a corrected start or end
    // is rewritten and not added twice.
    const Week* known = GetArchiveForWeek(startDate);
    // The lookup returns a pointer to const; its distance from the first element gives the index
    // of the same record in writable form.
    Week& week = known ? weekArchives[known - weekArchives.data()] : weekArchives.emplace_back();
    week.definitionId = definitionId;
    week.startDate = startDate;
    week.endDate = endDate;
    // A new record starts at NONE, so a first write without a badge leaves viewed false whatever
    // was passed. Writing the same badge again also keeps the flag.
    if (badgeEarnedStatus > week.badgeEarnedStatus) {
        week.badgeEarnedStatus = badgeEarnedStatus;
        week.viewed = viewed;
    }
    week.hasBeenCompleted = eventCompleted;
    week.dealsCompleted = dealsCompleted;
    week.eventType = eventType;
}

void DOVWeeklyEventsArchives::SetYearViewed(DateTime year)
{
    // Only ever sets the flag: weeks of other years keep what they had.
    for (Week& week : weekArchives)
        week.viewed |= week.startDate.Year() == year.Year();
}

const DOVWeeklyEventsWeekArchive* DOVWeeklyEventsArchives::GetArchiveForWeek(DateTime date) const
{
    // From the back, so the record added last wins if two spans overlap. Both ends belong to the
    // week.
    for (auto week = weekArchives.rbegin(); week != weekArchives.rend(); ++week)
        if (week->startDate <= date && date <= week->endDate)
            return &*week;
    return nullptr;
}

std::vector<DOVWeeklyEventsWeekArchive> DOVWeeklyEventsArchives::GetWeekArchivesForYear(DateTime year) const
{
    std::vector<Week> weeks;
    for (const Week& week : weekArchives)
        if (week.startDate.Year() == year.Year())
            weeks.push_back(week);
    return weeks;
}

std::optional<DateTime> DOVWeeklyEventsArchives::oldestYearOnRecord() const
{
    if (weekArchives.empty())
        return std::nullopt;
    // Searches by date because the first element is only the first one written.
    return std::ranges::min_element(weekArchives, {}, &Week::startDate)->startDate;
}

DateTime DOVWeeklyEventsArchives::GetOldestViewableYear(DateTime currentTime) const
{
    // The later bound keeps the result out of the future, for instance when a week was recorded
    // while the clock was ahead. Without records it is the first day of the current year.
    return std::min(KESUtil::GetFirstDayOfYear(oldestYearOnRecord().value_or(currentTime)),
                    KESDateTime::Now());
}

int DOVWeeklyEventsArchives::GetNumBadgesEarned() const
{
    // Each week counts once, however high its badge: three weeks with no badge, the first and the
    // third give 3 - 1 = 2.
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

void DOVWeeklyEventsArchives::SaveMyData(KESIStorageWriter& writer)
{
    for (std::size_t i = 0; i < weekArchives.size(); ++i)
        writer.SaveMyDataWithPrefix(weekArchives[i], std::to_string(i));
    writer.SetInt(NUM_WEEK_ARCHIVES_KEY, static_cast<int>(weekArchives.size()));
}

void DOVWeeklyEventsArchives::LoadMyData(KESIStorageReader& reader)
{
    // Replaces all earlier records with default ones, so nothing from before the load remains.
    weekArchives.assign(reader.GetIntInRange(NUM_WEEK_ARCHIVES_KEY, 0, 0, MAX_ARCHIVED_WEEKS), {});
    for (std::size_t i = 0; i < weekArchives.size(); ++i)
        reader.LoadMyDataWithPrefix(weekArchives[i], std::to_string(i));
}

} // namespace vorpex

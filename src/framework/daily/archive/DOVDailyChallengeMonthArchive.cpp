/*
 * Turns dates into month codes and back, and keeps a month's statuses in a list that gets one
 * entry per day when the month is built. Days are stored without dates: a record's date is worked
 * out from the month code and the day index.
 */
#include "framework/daily/archive/DOVDailyChallengeMonthArchive.h"

#include "core/time/KESDateTime.h"

#include <algorithm>

namespace vorpex
{

DOVDailyChallengeMonthArchive::DOVDailyChallengeMonthArchive()
    : DOVDailyChallengeMonthArchive(KESDateTime::Now())
{
}

DOVDailyChallengeMonthArchive::DOVDailyChallengeMonthArchive(DateTime dateInMonth)
    : dateCode(GetMonthCodeFromDate(dateInMonth)),
      statuses(DateTime::DaysInMonth(dateInMonth.Year(), dateInMonth.Month()), Status::NeverAttempted)
{
}

int DOVDailyChallengeMonthArchive::GetMonthCodeFromDate(DateTime monthDate)
{
    return GetMonthCodeFromDate(monthDate.Year(), monthDate.Month());
}

DateTime DOVDailyChallengeMonthArchive::GetDateFromMonthCode(int monthCode)
{
    // The inverse of GetMonthCodeFromDate: 24299 / 12 is 2024 with a remainder of 11, which gives
    // December.
    return {monthCode / 12, monthCode % 12 + 1, 1};
}

DOVDailyChallengeDayRecord DOVDailyChallengeMonthArchive::GetRecordForDay(int dayIndex) const
{
    // An index outside the month throws std::out_of_range.
    return {archiveDate().AddDays(dayIndex), statuses.at(dayIndex)};
}

void DOVDailyChallengeMonthArchive::Merge(const DOVDailyChallengeMonthArchive& sameMonth)
{
    // Both archives must be of the same month, which isn't checked here. A shorter one would throw
    // partway, after the earlier days had been changed.
    for (std::size_t day = 0; day < statuses.size(); ++day)
        statuses[day] = std::max(statuses[day], sameMonth.statuses.at(day));
}

int DOVDailyChallengeMonthArchive::GetNumChallengesWithStatus(Status status, bool orHigherStatus) const
{
    // "Higher" relies on the order of the enum's values.
    const auto counts = [=](Status each) { return orHigherStatus ? each >= status : each == status; };
    return static_cast<int>(std::ranges::count_if(statuses, counts));
}

} // namespace vorpex

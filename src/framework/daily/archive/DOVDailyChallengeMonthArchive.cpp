#include "framework/daily/archive/DOVDailyChallengeMonthArchive.h"

#include "core/time/KESDateTime.h"

#include <algorithm>

namespace vorpex
{

DOVDailyChallengeMonthArchive::DOVDailyChallengeMonthArchive()
    : DOVDailyChallengeMonthArchive(KESDateTime::Now())
{
}

DOVDailyChallengeMonthArchive::DOVDailyChallengeMonthArchive(DateTime argDateInMonth)
    : dateCode(GetMonthCodeFromDate(argDateInMonth)),
      statuses(DateTime::DaysInMonth(argDateInMonth.Year(), argDateInMonth.Month()), Status::NeverAttempted)
{
}

int DOVDailyChallengeMonthArchive::GetMonthCodeFromDate(DateTime argMonthDate)
{
    return GetMonthCodeFromDate(argMonthDate.Year(), argMonthDate.Month());
}

DateTime DOVDailyChallengeMonthArchive::GetDateFromMonthCode(int argMonthCode)
{
    return {argMonthCode / 12, argMonthCode % 12 + 1, 1};
}

DOVDailyChallengeDayRecord DOVDailyChallengeMonthArchive::GetRecordForDay(int argDayIndex) const
{
    return {archiveDate().AddDays(argDayIndex), statuses.at(argDayIndex)};
}

void DOVDailyChallengeMonthArchive::Merge(const DOVDailyChallengeMonthArchive& argSameMonth)
{
    for (std::size_t day = 0; day < statuses.size(); ++day)
        statuses[day] = std::max(statuses[day], argSameMonth.statuses.at(day));
}

int DOVDailyChallengeMonthArchive::GetNumChallengesWithStatus(Status argStatus, bool argOrHigherStatus) const
{
    const auto counts = [=](Status status) {
        return argOrHigherStatus ? status >= argStatus : status == argStatus;
    };
    return static_cast<int>(std::ranges::count_if(statuses, counts));
}

} // namespace vorpex

// Which days can be played, which to offer next, and what a month's crowns earn. Nothing here writes.
#include "core/time/KESDateTime.h"
#include "core/time/KESUtilCalendar.h"
#include "framework/daily/DOVDailyChallengeManager.h"

#include <algorithm>

namespace vorpex
{

// The playable days.

DateTime DOVDailyChallengeManager::GetFurthestPlayableDateInThePast(DateTime argCurrentDate) const
{
    return KESUtil::GetFirstDayOfMonth(argCurrentDate).AddMonths(-numMaxMonthsPlayableInPast);
}

DateTime DOVDailyChallengeManager::GetFurthestPlayableDateInTheFuture(DateTime argCurrentDate) const
{
    return argCurrentDate.Date().AddDays(doesSupportFutureDays ? numFutureDays : 0);
}

DateTime DOVDailyChallengeManager::GetFurthestPlayableDateInTheFuture() const
{
    return GetFurthestPlayableDateInTheFuture(timeProvider ? Now() : KESDateTime::Now());
}

bool DOVDailyChallengeManager::IsDateAvailableForPlay(DateTime argDate) const
{
    if (!timeProvider) {
        KESLogger::LogError("Can't check if a day is available because no time provider exists");
        return false;
    }
    return argDate >= GetFurthestPlayableDateInThePast() && argDate <= GetFurthestPlayableDateInTheFuture();
}

bool DOVDailyChallengeManager::IsDateInPlayableFutureRange(DateTime argDateToCheck) const
{
    return argDateToCheck >= Today().AddDays(1) && argDateToCheck <= GetFurthestPlayableDateInTheFuture();
}

bool DOVDailyChallengeManager::IsDateFutureDay(DateTime argDateToCheck) const
{
    return doesSupportFutureDays && IsDateInPlayableFutureRange(argDateToCheck.Date());
}

bool DOVDailyChallengeManager::CanViewMonth(DateTime argDateInMonth) const
{
    const DateTime firstDay = KESUtil::GetFirstDayOfMonth(argDateInMonth);
    if (firstDay > Today())
        return IsDateFutureDay(firstDay);
    return KESUtil::GetMonthDifference(Today(), firstDay) < NUM_VIEWABLE_MONTHS;
}

// Choosing a day.

std::vector<DateTime> DOVDailyChallengeManager::GetOrderedUncompletedDailyChallengesInRange(
    DateTime argCurrentDate, DateTime argFromDate, DateTime argMaxPastDate, DateTime argMaxFutureDate,
    int argNumMaxDatesToGather, const std::vector<DateTime>& argDatesToSkip) const
{
    std::vector<DateTime> found;
    const auto gather = [&](DateTime start, int step) {
        const DateTime first = (start < argMaxPastDate ? argCurrentDate : start).Date();
        const int days = (step > 0 ? argMaxFutureDate - first : first - argMaxPastDate).Days();
        for (int i = 0; i <= days && std::ssize(found) < argNumMaxDatesToGather; ++i) {
            const DateTime day = first.AddDays(i * step);
            const bool isInRange = day >= argMaxPastDate && day <= argMaxFutureDate;
            if (isInRange && !HasChallengeBeenCompleted(day) && !std::ranges::count(argDatesToSkip, day) &&
                !std::ranges::count(found, day))
                found.push_back(day);
        }
    };
    gather(argFromDate.Date(), 1);
    gather(std::min(argFromDate.Date(), argMaxFutureDate), -1);
    return found;
}

std::vector<DateTime>
DOVDailyChallengeManager::GetOrderedUncompletedDailyChallengesInRange(DateTime argFromDate) const
{
    const DateTime now = Now();
    return GetOrderedUncompletedDailyChallengesInRange(
        now, argFromDate, GetFurthestPlayableDateInThePast(now), GetFurthestPlayableDateInTheFuture(now));
}

DateTime DOVDailyChallengeManager::GetNextBestAvailableDailyChallengeDate(DateTime argFromDate) const
{
    const std::vector<DateTime> days = GetOrderedUncompletedDailyChallengesInRange(argFromDate);
    return days.empty() ? argFromDate : days.front();
}

DateTime DOVDailyChallengeManager::GetBestAvailableDailyChallengeDateInMonth(DateTime argMonthDate) const
{
    const DateTime firstDay = KESUtil::GetFirstDayOfMonth(argMonthDate);
    const DateTime start = std::clamp(Today(), firstDay, KESUtil::GetLastDayOfMonth(argMonthDate).Date());
    for (int index = start.Day() - 1; index >= 0; --index)
        if (!HasChallengeBeenCompleted(firstDay.AddDays(index)))
            return firstDay.AddDays(index);
    return start;
}

// Crowns and trophies.

bool DOVDailyChallengeManager::HasChallengeBeenCompleted(DateTime argChallengeDate) const
{
    return archives().HasChallengeBeenCompleted(argChallengeDate);
}

int DOVDailyChallengeManager::GetTotalNumberOfChallengesWithStatus(Status argStatusToCheckFor,
                                                                   bool argOrHigherStatus) const
{
    return archives().GetTotalNumberOfChallengesWithStatus(argStatusToCheckFor, argOrHigherStatus);
}

int DOVDailyChallengeManager::GetMaxNumCrownsInMonth(DateTime argMonthToCheck)
{
    return DateTime::DaysInMonth(argMonthToCheck.Year(), argMonthToCheck.Month());
}

int DOVDailyChallengeManager::GetNumCrownsEarnedInMonth(DateTime argMonthToCheck) const
{
    return archives().GetNumberOfChallengesWithStatusInMonth(argMonthToCheck, Status::CompletedLate, true);
}

int DOVDailyChallengeManager::GetNumCrownsNeededForTrophyType(TrophyType argTrophyType,
                                                              DateTime argMonthToCheck)
{
    switch (argTrophyType) {
    case TrophyType::Bronze:
        return NUM_CROWNS_FOR_BRONZE_TROPHY;
    case TrophyType::Silver:
        return NUM_CROWNS_FOR_SILVER_TROPHY;
    case TrophyType::Gold:
        return GetMaxNumCrownsInMonth(argMonthToCheck);
    case TrophyType::None:
        break;
    }
    return 0;
}

DOVDailyChallengeTrophyType
DOVDailyChallengeManager::GetTrophyTypeEarnedInMonth(DateTime argMonthToCheck) const
{
    const int crowns = GetNumCrownsEarnedInMonth(argMonthToCheck);
    for (const TrophyType trophy : {TrophyType::Gold, TrophyType::Silver, TrophyType::Bronze})
        if (crowns >= GetNumCrownsNeededForTrophyType(trophy, argMonthToCheck))
            return trophy;
    return TrophyType::None;
}

int DOVDailyChallengeManager::GetNumTrophiesOfTypeEarned(TrophyType argTrophyTypeToSearch,
                                                         bool argOrHigher) const
{
    int count = 0;
    for (const auto& [code, month] : archives().monthArchives()) {
        const TrophyType trophy = GetTrophyTypeEarnedInMonth(month.archiveDate());
        count += argOrHigher ? trophy >= argTrophyTypeToSearch : trophy == argTrophyTypeToSearch;
    }
    return count;
}

std::string DOVDailyChallengeManager::FormatDailyChallengeDateRegionAware(DateTime argDate)
{
    return KESUtil::GetCultureAppropriateDateTimeString(argDate);
}

} // namespace vorpex

// Which days can be played, which to offer next, and what a month's crowns earn. Nothing here writes.
#include "framework/daily/DOVDailyChallengeManager.h"

#include "core/time/KESDateTime.h"
#include "core/time/KESUtilCalendar.h"

#include <algorithm>

namespace vorpex
{

// The playable days.

DateTime DOVDailyChallengeManager::GetFurthestPlayableDateInThePast(DateTime currentDate) const
{
    // Counting starts from the first day of the current month, so whole months are playable. If
    // numMaxMonthsPlayableInPast were 3, any day in May would give 1 February.
    return KESUtil::GetFirstDayOfMonth(currentDate).AddMonths(-numMaxMonthsPlayableInPast);
}

DateTime DOVDailyChallengeManager::GetFurthestPlayableDateInTheFuture(DateTime currentDate) const
{
    // The result is the midnight that begins the last playable day. Without support for future
    // days that is today.
    return currentDate.Date().AddDays(doesSupportFutureDays ? numFutureDays : 0);
}

DateTime DOVDailyChallengeManager::GetFurthestPlayableDateInTheFuture() const
{
    // Without a time provider the device clock stands in, so this still gives an answer where
    // IsDateAvailableForPlay refuses.
    return GetFurthestPlayableDateInTheFuture(timeProvider ? Now() : KESDateTime::Now());
}

bool DOVDailyChallengeManager::IsDateAvailableForPlay(DateTime date) const
{
    if (!timeProvider) {
        KESLogger::LogError("Can't check if a day is available because no time provider exists");
        return false;
    }
    return date >= GetFurthestPlayableDateInThePast() && date <= GetFurthestPlayableDateInTheFuture();
}

bool DOVDailyChallengeManager::IsDateInPlayableFutureRange(DateTime dateToCheck) const
{
    // The range starts tomorrow. When future days aren't supported the upper limit is today, which
    // leaves the range empty.
    return dateToCheck >= Today().AddDays(1) && dateToCheck <= GetFurthestPlayableDateInTheFuture();
}

bool DOVDailyChallengeManager::IsDateFutureDay(DateTime dateToCheck) const
{
    // The time of day is cut off because the range ends at the midnight that begins its last day.
    // A later hour on that day would fall outside.
    return doesSupportFutureDays && IsDateInPlayableFutureRange(dateToCheck.Date());
}

bool DOVDailyChallengeManager::CanViewMonth(DateTime dateInMonth) const
{
    const DateTime firstDay = KESUtil::GetFirstDayOfMonth(dateInMonth);
    // A coming month can be viewed once its first day is playable. On 30 January with 3 future
    // days the limit is 2 February, so February opens.
    if (firstDay > Today())
        return IsDateFutureDay(firstDay);
    return KESUtil::GetMonthDifference(Today(), firstDay) < NUM_VIEWABLE_MONTHS;
}

// Choosing a day.

std::vector<DateTime> DOVDailyChallengeManager::GetOrderedUncompletedDailyChallengesInRange(
    DateTime currentDate, DateTime fromDate, DateTime maxPastDate, DateTime maxFutureDate,
    int numMaxDatesToGather, const std::vector<DateTime>& datesToSkip) const
{
    // Collects in two passes that share this list: from the start day forwards, then from it
    // backwards. With playable days 5 to 10 and a start on the 8th, the order is 8, 9, 10, 7, 6,
    // 5. The second pass meets the 8th again, and the search in the list keeps it from being added
    // twice.
    std::vector<DateTime> found;
    const auto gather = [&](DateTime start, int step) {
        // A start before the oldest playable day is replaced by the current day, not by that
        // oldest day.
        const DateTime first = (start < maxPastDate ? currentDate : start).Date();
        // This is negative when the start lies beyond the end that the pass walks towards, and
        // then the loop doesn't run at all.
        const int days = (step > 0 ? maxFutureDate - first : first - maxPastDate).Days();
        for (int i = 0; i <= days && std::ssize(found) < numMaxDatesToGather; ++i) {
            const DateTime day = first.AddDays(i * step);
            // The number of steps bounds just the end that is walked towards. This also checks the
            // other end, which matters when currentDate was put in as the start and lies outside
            // the limits itself.
            const bool isInRange = day >= maxPastDate && day <= maxFutureDate;
            if (isInRange && !HasChallengeBeenCompleted(day) && !std::ranges::count(datesToSkip, day) &&
                !std::ranges::count(found, day))
                found.push_back(day);
        }
    };
    gather(fromDate.Date(), 1);
    // A start after the last playable day gives the forward pass nothing, so the backward pass
    // begins at that last day.
    gather(std::min(fromDate.Date(), maxFutureDate), -1);
    return found;
}

std::vector<DateTime>
DOVDailyChallengeManager::GetOrderedUncompletedDailyChallengesInRange(DateTime fromDate) const
{
    // The clock is read once, so both limits belong to the same moment even around midnight.
    const DateTime now = Now();
    return GetOrderedUncompletedDailyChallengesInRange(now, fromDate, GetFurthestPlayableDateInThePast(now),
                                                       GetFurthestPlayableDateInTheFuture(now));
}

DateTime DOVDailyChallengeManager::GetNextBestAvailableDailyChallengeDate(DateTime fromDate) const
{
    const std::vector<DateTime> days = GetOrderedUncompletedDailyChallengesInRange(fromDate);
    // The start day comes first if it is open, then later days, then earlier ones. When nothing is
    // open the caller gets its own date back, which may be a completed day.
    return days.empty() ? fromDate : days.front();
}

DateTime DOVDailyChallengeManager::GetBestAvailableDailyChallengeDateInMonth(DateTime monthDate) const
{
    const DateTime firstDay = KESUtil::GetFirstDayOfMonth(monthDate);
    // Seen from mid-May, April starts at the 30th, May at today and June at the 1st.
    const DateTime start = std::clamp(Today(), firstDay, KESUtil::GetLastDayOfMonth(monthDate).Date());
    // Walks back to the 1st, so the latest open day up to the start wins. Days of the current
    // month after today aren't tried. If all are completed, the start day is returned although it
    // has its crown.
    for (int index = start.Day() - 1; index >= 0; --index)
        if (!HasChallengeBeenCompleted(firstDay.AddDays(index)))
            return firstDay.AddDays(index);
    return start;
}

// Crowns and trophies.

bool DOVDailyChallengeManager::HasChallengeBeenCompleted(DateTime challengeDate) const
{
    return archives().HasChallengeBeenCompleted(challengeDate);
}

int DOVDailyChallengeManager::GetTotalNumberOfChallengesWithStatus(Status statusToCheckFor,
                                                                   bool orHigherStatus) const
{
    return archives().GetTotalNumberOfChallengesWithStatus(statusToCheckFor, orHigherStatus);
}

int DOVDailyChallengeManager::GetMaxNumCrownsInMonth(DateTime monthToCheck)
{
    return DateTime::DaysInMonth(monthToCheck.Year(), monthToCheck.Month());
}

int DOVDailyChallengeManager::GetNumCrownsEarnedInMonth(DateTime monthToCheck) const
{
    // CompletedLate or higher takes in both plain and jewelled crowns.
    return archives().GetNumberOfChallengesWithStatusInMonth(monthToCheck, Status::CompletedLate, true);
}

int DOVDailyChallengeManager::GetNumCrownsNeededForTrophyType(TrophyType trophyType, DateTime monthToCheck)
{
    switch (trophyType) {
    case TrophyType::Bronze:
        return NUM_CROWNS_FOR_BRONZE_TROPHY;
    case TrophyType::Silver:
        return NUM_CROWNS_FOR_SILVER_TROPHY;
    case TrophyType::Gold:
        // Gold asks for a crown on each day of the month, from 28 to 31, so it is the one trophy
        // for which the month matters.
        return GetMaxNumCrownsInMonth(monthToCheck);
    case TrophyType::None:
        break;
    }
    return 0;
}

DOVDailyChallengeTrophyType DOVDailyChallengeManager::GetTrophyTypeEarnedInMonth(DateTime monthToCheck) const
{
    const int crowns = GetNumCrownsEarnedInMonth(monthToCheck);
    // The order must run from highest to lowest, because the first trophy whose price is met is
    // returned. In April 30 crowns give gold, while 29 miss it and go on to the silver test.
    for (const TrophyType trophy : {TrophyType::Gold, TrophyType::Silver, TrophyType::Bronze})
        if (crowns >= GetNumCrownsNeededForTrophyType(trophy, monthToCheck))
            return trophy;
    return TrophyType::None;
}

int DOVDailyChallengeManager::GetNumTrophiesOfTypeEarned(TrophyType trophyTypeToSearch, bool orHigher) const
{
    int count = 0;
    for (const auto& [code, month] : archives().monthArchives()) {
        const TrophyType trophy = GetTrophyTypeEarnedInMonth(month.archiveDate());
        // The comparison adds 0 or 1 and relies on the enum's order from None to Gold. Months
        // without an archive aren't looked at, so a search for None counts just the archived
        // months that earned nothing.
        count += orHigher ? trophy >= trophyTypeToSearch : trophy == trophyTypeToSearch;
    }
    return count;
}

std::string DOVDailyChallengeManager::FormatDailyChallengeDateRegionAware(DateTime date)
{
    return KESUtil::GetCultureAppropriateDateTimeString(date);
}

} // namespace vorpex

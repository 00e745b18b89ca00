// The support gives lost crowns back by a link. Its code is a 64-bit number: the first day in the upper half
// and the last in the lower, each as 16 bits of year, 8 of month and 8 of day.
#include "framework/daily/DOVDailyChallengeManager.h"

#include "platform/base/Numbers.h"

#include <algorithm>

namespace vorpex
{
namespace
{

int RightShiftAndMaskBits(std::int64_t value, int rightShift, int numBits)
{
    // For 8 bits the mask is 255. It also drops the copies of the sign bit that a right shift
    // brings into a negative number.
    return static_cast<int>((value >> rightShift) & ((std::int64_t{1} << numBits) - 1));
}

/// Nothing for a day that doesn't exist.
std::optional<DateTime> DateInRestoreCode(std::int64_t code, int lowestBit)
{
    // 15 January 2024 in the lower half is 2024 * 65536 + 1 * 256 + 15 = 132645135. The shifts by
    // 16, 8 and 0 give back 2024, 1 and 15.
    const int year = RightShiftAndMaskBits(code, lowestBit + 16, 16);
    const int month = RightShiftAndMaskBits(code, lowestBit + 8, 8);
    const int day = RightShiftAndMaskBits(code, lowestBit, 8);
    // Year and month are tested before DaysInMonth is asked, so it gets a real month. 30 February
    // ends here.
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 ||
        day > DateTime::DaysInMonth(year, month))
        return std::nullopt;
    return DateTime(year, month, day);
}

} // namespace

void DOVDailyChallengeManager::AttemptRestoreFromUrl(std::string_view appLaunchUrl)
{
    // When there is no manager yet, nothing is applied here, and a later call of
    // ApplyPendingRestore has to do it.
    if (restoreLink.Read(appLaunchUrl) && IsInitialized())
        instance->ApplyPendingRestore();
}

void DOVDailyChallengeManager::ApplyPendingRestore()
{
    restoreLink.Apply(
        [this](const std::string& code, const std::string& hash) { AttemptCrownRestore(code, hash); });
}

void DOVDailyChallengeManager::AttemptCrownRestore(const std::string& restoreCode,
                                                   const std::string& restoreHash)
{
    // The hash is checked against the code's text before anything is decoded. Each failed check
    // from here on returns before the archives are touched.
    if (!IsRestoreHashValid(restoreCode, restoreHash, "restore.crownSalt"))
        return KESLogger::LogErrorFormat(
            "Crown restore hash code does not match. Restore code = {0}, restore hash = {1}.", restoreCode,
            restoreHash);
    const std::optional<std::int64_t> code = ParseLong(restoreCode);
    if (!code)
        return KESLogger::LogErrorFormat(
            "The crown restore code could not be parsed as type `long` and therefore is invalid. Code: {0}",
            restoreCode);
    const std::optional<DateTime> start = DateInRestoreCode(*code, 32);
    const std::optional<DateTime> end = DateInRestoreCode(*code, 0);
    if (!start || !end)
        return KESLogger::LogErrorFormat("The crown restore code names a day that doesn't exist. Code: {0}",
                                         restoreCode);
    // Equal days pass and restore a single day.
    if (*start > *end)
        return KESLogger::LogErrorFormat("Attempted to restore crowns for an invalid date range ({0} - {1}).",
                                         *start, *end);
    RestoreCrownsBetweenDates(archives(), *start, *end);
    SaveRestoredProgress();
}

void DOVDailyChallengeManager::RestoreCrownsBetweenDates(DOVDailyChallengeArchives& archives,
                                                         DateTime startDate, DateTime endDate)
{
    // Earlier days are skipped. A range from 28 June to 3 July 2014 restores 1, 2 and 3 July, and
    // one that ends in June 2014 restores nothing.
    const DateTime crownRestoreMinDate(2014, 7, 1);
    // The end day is included. Days go through SetStatusForDay, which by default only raises a
    // status: a plain crown becomes a jewelled one, and using the same link twice changes nothing
    // more.
    for (DateTime day = std::max(startDate.Date(), crownRestoreMinDate); day <= endDate.Date();
         day = day.AddDays(1))
        archives.SetStatusForDay(day, Status::CompletedOnTime);
}

} // namespace vorpex

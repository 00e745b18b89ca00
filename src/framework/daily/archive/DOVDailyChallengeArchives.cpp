/*
 * Keeps the player's progress as a map from month code to one month of day statuses, and answers
 * lookups and counts from it. Looking up a day leaves the map as it is, while setting a status,
 * loading and merging go through CreateRecordForDate, which adds the month if needed. A single new
 * status must pass ShouldOverrideStatusForRecord, but a merge takes the higher status directly.
 * Saved text is checked month by month in ReadMonth before it is merged in. The map's order gives
 * the oldest and newest month and the order in the save.
 */
#include "framework/daily/archive/DOVDailyChallengeArchives.h"

#include "core/containers/KESLogger.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Json.h"

#include <algorithm>

namespace vorpex
{
namespace
{

using DayStatus = DOVDailyChallengeDayStatus;
using Month = DOVDailyChallengeMonthArchive;

// These keys stand in saves, so a changed key would make existing progress unreadable.
constexpr const char* MONTHS_KEY = "monthArchives";
constexpr const char* MONTH_CODE_KEY = "archiveDateCode";
constexpr const char* STATUSES_KEY = "dayStatuses";

/// Nothing for a month that no calendar has. Days that are missing or make no sense were never attempted.
std::optional<Month> ReadMonth(const Json& stored)
{
    // The fallback of -1 lies below the lowest code, so a month without a usable code is refused
    // by the range check. Valid codes run from 12 for January of year 1 to 119999 for December
    // 9999.
    const int code = stored[MONTH_CODE_KEY].IntOr(-1);
    const JsonArray* statuses = stored[STATUSES_KEY].AsArray();
    if (!statuses || code < Month::GetMonthCodeFromDate(1, 1) ||
        code > Month::GetMonthCodeFromDate(9999, 12)) {
        KESLogger::LogError("A month of the daily challenge archive can't be read, and is left out.");
        return std::nullopt;
    }
    Month month(Month::GetDateFromMonthCode(code));
    // The new month already has its right length with all days at NeverAttempted, and the loop
    // stops at the shorter of the two lists. If April comes with 31 statuses, 30 are read, the
    // last is ignored and the damage is logged.
    bool isSound = std::ssize(*statuses) == month.Count();
    for (int day = 0; day < month.Count() && day < std::ssize(*statuses); ++day) {
        const auto status = static_cast<DayStatus>((*statuses)[day].IntOr(-1));
        // The number is checked after the cast, which is well defined because the enum is stored
        // as an int.
        if (status >= DayStatus::NeverAttempted && status <= DayStatus::CompletedOnTime)
            month.SetStatusForDay(day, status);
        else
            isSound = false;
    }
    if (!isSound)
        KESLogger::LogErrorFormat("The daily challenge archive of {0:yyyy-MM} is damaged, and was repaired.",
                                  month.archiveDate());
    return month;
}

} // namespace

const Month* DOVDailyChallengeArchives::GetArchiveForMonth(DateTime dateInMonth) const
{
    const auto found = months.find(Month::GetMonthCodeFromDate(dateInMonth));
    return found == months.end() ? nullptr : &found->second;
}

Month& DOVDailyChallengeArchives::CreateRecordForDate(DateTime challengeDate)
{
    // An existing month stays as it is, and the date is used just to build a new one. The
    // reference stays valid when other months are added, until the month is removed.
    return months.try_emplace(Month::GetMonthCodeFromDate(challengeDate), challengeDate).first->second;
}

DateTime DOVDailyChallengeArchives::GetOldestMonth() const
{
    return months.empty() ? KESDateTime::Now() : months.begin()->second.archiveDate();
}

DateTime DOVDailyChallengeArchives::GetNewestMonth() const
{
    return months.empty() ? KESDateTime::Now() : months.rbegin()->second.archiveDate();
}

DOVDailyChallengeDayRecord DOVDailyChallengeArchives::GetRecordForDay(DateTime challengeDate) const
{
    const Month* month = GetArchiveForMonth(challengeDate);
    // Day 1 of the month has index 0. Without an archive the record keeps the date as it was
    // passed, with its time of day, and has the status NeverAttempted.
    return month ? month->GetRecordForDay(challengeDate.Day() - 1)
                 : DOVDailyChallengeDayRecord{challengeDate};
}

bool DOVDailyChallengeArchives::SetStatusForDay(DateTime challengeDate, Status status)
{
    // The month is made before the status is judged, so it exists afterwards even when the new
    // status is refused.
    Month& month = CreateRecordForDate(challengeDate);
    const int day = challengeDate.Day() - 1;
    // By default an equal or lower status is refused: Attempted can't replace CompletedLate.
    if (!ShouldOverrideStatusForRecord(month.GetRecordForDay(day), status))
        return false;
    month.SetStatusForDay(day, status);
    return true;
}

int DOVDailyChallengeArchives::GetTotalNumberOfChallengesWithStatus(Status statusToCheckFor,
                                                                    bool orHigherStatus) const
{
    int total = 0;
    for (const auto& [code, month] : months)
        total += month.GetNumChallengesWithStatus(statusToCheckFor, orHigherStatus);
    return total;
}

int DOVDailyChallengeArchives::GetNumberOfChallengesWithStatusInMonth(DateTime monthDate,
                                                                      Status statusToCheckFor,
                                                                      bool orHigherStatus) const
{
    const Month* month = GetArchiveForMonth(monthDate);
    return month ? month->GetNumChallengesWithStatus(statusToCheckFor, orHigherStatus) : 0;
}

std::string DOVDailyChallengeArchives::ToJson() const
{
    JsonArray stored;
    for (const auto& [code, month] : months) {
        JsonArray statuses;
        // A status's place in the list is its day index, so the order must be kept.
        for (const Status status : month.dayStatuses())
            statuses.emplace_back(static_cast<int>(status));
        stored.emplace_back(JsonObject{{MONTH_CODE_KEY, code}, {STATUSES_KEY, std::move(statuses)}});
    }
    return Json(JsonObject{{MONTHS_KEY, std::move(stored)}}).Write();
}

void DOVDailyChallengeArchives::LoadFromJson(std::string_view text)
{
    // Cleared before the text is read, so unreadable text leaves the archive empty and not with
    // its former months.
    ClearAllData();
    const Json root = Json::TryParse(text).value_or(Json());
    const JsonArray* stored = root[MONTHS_KEY].AsArray();
    if (!stored)
        return KESLogger::LogError("The daily challenge archive can't be read.");
    // Months are merged in, so two entries for the same month are combined and the higher status
    // of each day stays.
    for (const Json& entry : *stored)
        if (const std::optional<Month> month = ReadMonth(entry))
            CreateRecordForDate(month->archiveDate()).Merge(*month);
}

void DOVDailyChallengeArchives::Merge(const DOVDailyChallengeArchives& other)
{
    // This must be known before the merge, since afterwards this archive has months whenever the
    // other one has.
    const bool doBothHaveMonths = HasAnyArchives() && other.HasAnyArchives();
    for (const auto& [code, month] : other.months)
        CreateRecordForDate(month.archiveDate()).Merge(month);
    if (doBothHaveMonths)
        for (int code = months.begin()->first; code < months.rbegin()->first; ++code)
            CreateRecordForDate(Month::GetDateFromMonthCode(code));
}

} // namespace vorpex

#pragma once

#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"

#include <vector>

namespace vorpex
{

/// One status for each day of a month. Day indices count from 0.
class DOVDailyChallengeMonthArchive
{
public:
    using Status = DOVDailyChallengeDayStatus;

    /// For the current local month.
    DOVDailyChallengeMonthArchive();
    explicit DOVDailyChallengeMonthArchive(DateTime argDateInMonth);

    /// Months since the year 0: January 2024 is 24288.
    static constexpr int GetMonthCodeFromDate(int argYear, int argMonth)
    {
        return argYear * 12 + argMonth - 1;
    }
    static int GetMonthCodeFromDate(DateTime argMonthDate);
    static DateTime GetDateFromMonthCode(int argMonthCode);

    int archiveDateCode() const { return dateCode; }
    /// The month's first day.
    DateTime archiveDate() const { return GetDateFromMonthCode(dateCode); }
    const std::vector<Status>& dayStatuses() const { return statuses; }
    int Count() const { return static_cast<int>(statuses.size()); }

    DOVDailyChallengeDayRecord GetRecordForDay(int argDayIndex) const;
    /// The new status may be lower than the old one.
    void SetStatusForDay(int argDayIndex, Status argStatus) { statuses.at(argDayIndex) = argStatus; }
    /// Each day keeps the higher of its two statuses.
    void Merge(const DOVDailyChallengeMonthArchive& argSameMonth);

    int GetNumChallengesWithStatus(Status argStatus, bool argOrHigherStatus) const;
    bool HasAnyChallengesWithStatus(Status argStatus, bool argOrHigherStatus) const
    {
        return GetNumChallengesWithStatus(argStatus, argOrHigherStatus) > 0;
    }

private:
    int dateCode;
    std::vector<Status> statuses;
};

} // namespace vorpex

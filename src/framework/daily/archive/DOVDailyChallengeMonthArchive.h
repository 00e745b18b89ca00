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
    explicit DOVDailyChallengeMonthArchive(DateTime dateInMonth);

    /// Months since the year 0: January 2024 is 24288.
    static constexpr int GetMonthCodeFromDate(int year, int month) { return year * 12 + month - 1; }
    static int GetMonthCodeFromDate(DateTime monthDate);
    static DateTime GetDateFromMonthCode(int monthCode);

    int archiveDateCode() const { return dateCode; }
    /// The month's first day.
    DateTime archiveDate() const { return GetDateFromMonthCode(dateCode); }
    const std::vector<Status>& dayStatuses() const { return statuses; }
    int Count() const { return static_cast<int>(statuses.size()); }

    DOVDailyChallengeDayRecord GetRecordForDay(int dayIndex) const;
    /// The new status may be lower than the old one.
    void SetStatusForDay(int dayIndex, Status status) { statuses.at(dayIndex) = status; }
    /// Each day keeps the higher of its two statuses.
    void Merge(const DOVDailyChallengeMonthArchive& sameMonth);

    int GetNumChallengesWithStatus(Status status, bool orHigherStatus) const;
    bool HasAnyChallengesWithStatus(Status status, bool orHigherStatus) const
    {
        return GetNumChallengesWithStatus(status, orHigherStatus) > 0;
    }

private:
    int dateCode;
    std::vector<Status> statuses;
};

} // namespace vorpex

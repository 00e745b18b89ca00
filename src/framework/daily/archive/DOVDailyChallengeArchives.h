#pragma once

#include "framework/daily/archive/DOVDailyChallengeMonthArchive.h"

#include <map>
#include <string>

namespace vorpex
{

/// The player's record of all daily challenges. Of a date only year, month and day count. A month exists from
/// the first time that it is written to.
class DOVDailyChallengeArchives
{
public:
    using Status = DOVDailyChallengeDayStatus;
    using MonthArchive = DOVDailyChallengeMonthArchive;

    virtual ~DOVDailyChallengeArchives() = default;

    /// By month code, so the oldest comes first.
    const std::map<int, MonthArchive>& monthArchives() const { return months; }
    /// Null when there is none.
    const MonthArchive* GetArchiveForMonth(DateTime dateInMonth) const;
    /// Finds or makes the month.
    MonthArchive& CreateRecordForDate(DateTime challengeDate);
    bool HasAnyArchives() const { return !months.empty(); }
    // The first day of the month; without any month, the current local time.
    DateTime GetOldestMonth() const;
    DateTime GetNewestMonth() const;
    void ClearAllData() { months.clear(); }

    DOVDailyChallengeDayRecord GetRecordForDay(DateTime challengeDate) const;
    bool HasChallengeBeenCompleted(DateTime challengeDate) const
    {
        return GetRecordForDay(challengeDate).HasCrown();
    }
    /// True when the status changed.
    bool SetStatusForDay(DateTime challengeDate, Status status);
    virtual bool ShouldOverrideStatusForRecord(const DOVDailyChallengeDayRecord& record,
                                               Status updatedStatus) const
    {
        return record.status < updatedStatus;
    }

    int GetTotalNumberOfChallengesWithStatus(Status statusToCheckFor, bool orHigherStatus = false) const;
    int GetNumberOfChallengesWithStatusInMonth(DateTime monthDate, Status statusToCheckFor,
                                               bool orHigherStatus = false) const;
    bool HasAnyChallengeWithStatus(Status status, bool orHigherStatus = false) const
    {
        return GetTotalNumberOfChallengesWithStatus(status, orHigherStatus) > 0;
    }
    int GetTotalNumOfCompletedChallenges() const
    {
        return GetTotalNumberOfChallengesWithStatus(Status::CompletedLate, true);
    }
    int GetTotalNumOfCompletedOnTimeChallenges() const
    {
        return GetTotalNumberOfChallengesWithStatus(Status::CompletedOnTime);
    }
    bool HasPlayedAnyChallenge() const { return HasAnyChallengeWithStatus(Status::Attempted, true); }
    bool HasCompletedAnyChallenge() const { return HasAnyChallengeWithStatus(Status::CompletedLate, true); }

    /// `{"monthArchives":[{"archiveDateCode":24288,"dayStatuses":[0,4,…]}]}`
    std::string ToJson() const;
    /// Replaces all months. Damage is logged and costs only the day or month that it is in.
    void LoadFromJson(std::string_view text);
    /// Each day keeps the higher of its two statuses. When both have months, the gaps between them are
    /// filled.
    void Merge(const DOVDailyChallengeArchives& other);

private:
    std::map<int, MonthArchive> months;
};

} // namespace vorpex

// The record of all weeks in which the player has won a deal.
#pragma once

#include "core/managers/KESISaveable.h"
#include "framework/weekly/data/DOVWeeklyEventBadgeStatus.h"
#include "platform/base/DateTime.h"

#include <optional>
#include <vector>

namespace vorpex
{

/// The numbers stand in saves. TRAVEL is the older kind, with other badges.
enum class DOVWeeklyEventType { TRAVEL = 1, HOLIDAY = 2 };

class DOVWeeklyEventsWeekArchive : public KESISaveable
{
public:
    int definitionId = 0; // the week's index
    DateTime startDate;
    DateTime endDate; // one second before the next week
    DOVWeeklyEventBadgeStatus badgeEarnedStatus = DOVWeeklyEventBadgeStatus::NONE;
    bool viewed = false; // on the badges screen, since the badge last improved
    int dealsCompleted = 0;
    DOVWeeklyEventType eventType = DOVWeeklyEventType::HOLIDAY;
    bool hasBeenCompleted = false;

    static bool IsSameWeek(const DOVWeeklyEventsWeekArchive& weekA, const DOVWeeklyEventsWeekArchive& weekB);

    void ListSaved(Saved& save) override;
};

/// A week belongs to the year in which it starts. Years are given as any date within them.
class DOVWeeklyEventsArchives : public KESISaveable
{
public:
    using Week = DOVWeeklyEventsWeekArchive;

    /// Adds the week, or rewrites it. A badge never goes down, and `viewed` changes only with a better one.
    void SetDataForWeek(DateTime startDate, DateTime endDate, int definitionId,
                        DOVWeeklyEventBadgeStatus badgeEarnedStatus, bool viewed, int dealsCompleted,
                        bool eventCompleted, DOVWeeklyEventType eventType);
    void SetYearViewed(DateTime year);

    /// The record of the week around this date, or null. Valid until a week is added.
    const Week* GetArchiveForWeek(DateTime date) const;
    /// In the order in which they were first written.
    const std::vector<Week>& GetWeekArchives() const { return weekArchives; }
    std::vector<Week> GetWeekArchivesForYear(DateTime year) const;

    /// The start of the earliest week.
    std::optional<DateTime> oldestYearOnRecord() const;
    DateTime GetOldestViewableYear(DateTime currentTime) const;
    DateTime GetNewestViewableYear(DateTime currentTime) const { return currentTime; }

    int GetNumBadgesEarned() const; // weeks with any badge
    int GetNumDealsCompleted() const;
    int GetTotalNumCompletedEvents() const;

    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

private:
    std::vector<Week> weekArchives;
};

/// No event is longer; a save that says so is damaged.
inline constexpr int MAX_DEALS_IN_WEEKLY_EVENT = 10'000;

} // namespace vorpex

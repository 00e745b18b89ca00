#pragma once

#include "core/managers/KESISaveable.h"
#include "core/time/KESDateTime.h"

namespace vorpex
{

/// Warns a regular player, in a month's last week, that the month before is about to close.
class DOVDailyChallengeMonthExpirationNotification : public KESISaveable
{
public:
    static constexpr int MINIMUM_COMPLETED_CHALLENGES_FOR_WARNING = 5;
    static constexpr int MAX_DAYS_LEFT_IN_MONTH = 7;
    static constexpr int MIN_DAYS_BETWEEN_WARNINGS = 10;

    bool hasShown = false; // in this run

    bool AttemptToShow(DateTime currentDate = KESDateTime::Today());
    bool ShouldShow(DateTime currentDate) const;
    void Show();

    void ListSaved(Saved& save) override;

private:
    DateTime lastDayShown;
};

} // namespace vorpex

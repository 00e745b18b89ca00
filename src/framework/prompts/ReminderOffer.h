#pragma once

#include "core/managers/KESISaveable.h"
#include "platform/base/DateTime.h"

namespace vorpex
{

/// Base of the prompts that offer to switch a feature's reminders on: three times at most, a week apart.
class ReminderOffer : public KESISaveable
{
public:
    static constexpr int MAX_NUM_TIMES_SHOWN = 3;
    static constexpr int MIN_DAYS_BETWEEN_PROMPTS = 7;

    static bool ShouldShow(int argNumTimesDisplayed, bool notificationsEnabled, DateTime currTime,
                           DateTime argEarliestDisplayDate, DateTime argLastTimeDisplayed);
    /// An earlier date than the present one changes nothing.
    void ForbidPromptUntilDate(DateTime allowedDate);

    void ListSaved(Saved& save) override;

protected:
    bool IsDue(bool notificationsEnabled) const;
    void CountShowing();

    int numTimesDisplayed = 0;

private:
    DateTime EarliestDisplayDate() const;

    DateTime lastTimeDisplayed;
    DateTime earliestDisplayDate;
    DateTime forbiddenSince; // a wrong clock moves both dates alike
};

} // namespace vorpex

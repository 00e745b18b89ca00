#include "framework/prompts/ReminderOffer.h"

#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"

#include <algorithm>

namespace vorpex
{

bool ReminderOffer::ShouldShow(int numTimesDisplayed, bool notificationsEnabled, DateTime currTime,
                               DateTime earliestDisplayDate, DateTime lastTimeDisplayed)
{
    return numTimesDisplayed < MAX_NUM_TIMES_SHOWN && !notificationsEnabled &&
           currTime >= earliestDisplayDate &&
           (currTime - lastTimeDisplayed).TotalDays() >= MIN_DAYS_BETWEEN_PROMPTS;
}

bool ReminderOffer::IsDue(bool notificationsEnabled) const
{
    return ShouldShow(numTimesDisplayed, notificationsEnabled, KESDateTime::Now(), EarliestDisplayDate(),
                      KESDateTime::AtLatest(lastTimeDisplayed));
}

DateTime ReminderOffer::EarliestDisplayDate() const
{
    return KESDateTime::EndAtLatest(earliestDisplayDate, TimeSpan::FromDays(MIN_DAYS_BETWEEN_PROMPTS));
}

void ReminderOffer::CountShowing()
{
    lastTimeDisplayed = KESDateTime::Now();
    ++numTimesDisplayed;
}

void ReminderOffer::ForbidPromptUntilDate(DateTime allowedDate)
{
    earliestDisplayDate = std::max(EarliestDisplayDate(), allowedDate);
}

void ReminderOffer::ListSaved(Saved& save)
{
    save("NumTimesDisplayed", numTimesDisplayed);
    save("LastTimeDisplayed", lastTimeDisplayed);
    save("EarliestDisplayDate", earliestDisplayDate);
}

} // namespace vorpex

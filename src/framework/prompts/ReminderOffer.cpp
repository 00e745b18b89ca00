#include "framework/prompts/ReminderOffer.h"

#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"

#include <algorithm>

namespace vorpex
{

bool ReminderOffer::ShouldShow(int argNumTimesDisplayed, bool argNotificationsEnabled, DateTime argCurrTime,
                               DateTime argEarliestDisplayDate, DateTime argLastTimeDisplayed)
{
    return argNumTimesDisplayed < MAX_NUM_TIMES_SHOWN && !argNotificationsEnabled &&
           argCurrTime >= argEarliestDisplayDate &&
           (argCurrTime - argLastTimeDisplayed).TotalDays() >= MIN_DAYS_BETWEEN_PROMPTS;
}

bool ReminderOffer::IsDue(bool argNotificationsEnabled) const
{
    return ShouldShow(numTimesDisplayed, argNotificationsEnabled, KESDateTime::Now(), EarliestDisplayDate(),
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

void ReminderOffer::ForbidPromptUntilDate(DateTime argAllowedDate)
{
    earliestDisplayDate = std::max(EarliestDisplayDate(), argAllowedDate);
}

void ReminderOffer::ListSaved(Saved& save)
{
    save("NumTimesDisplayed", numTimesDisplayed);
    save("LastTimeDisplayed", lastTimeDisplayed);
    save("EarliestDisplayDate", earliestDisplayDate);
}

} // namespace vorpex

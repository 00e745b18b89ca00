/*
 * Decides when a reminder prompt may be shown, from a saved count, the last showing and a ban that
 * can be extended. IsDue changes nothing, so each showing has to be recorded with CountShowing.
 */
#include "framework/prompts/ReminderOffer.h"

#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"

namespace vorpex
{

bool ReminderOffer::ShouldShow(int argNumTimesDisplayed, bool notificationsEnabled, DateTime currTime,
                               DateTime argEarliestDisplayDate, DateTime argLastTimeDisplayed)
{
    return argNumTimesDisplayed < MAX_NUM_TIMES_SHOWN && !notificationsEnabled &&
           currTime >= argEarliestDisplayDate &&
           (currTime - argLastTimeDisplayed).TotalDays() >= MIN_DAYS_BETWEEN_PROMPTS;
}

bool ReminderOffer::IsDue(bool notificationsEnabled) const
{
    return ShouldShow(numTimesDisplayed, notificationsEnabled, KESDateTime::Now(), EarliestDisplayDate(),
                      KESDateTime::AtLatest(lastTimeDisplayed));
}

DateTime ReminderOffer::EarliestDisplayDate() const
{
    return KESDateTime::EndAtLatest(earliestDisplayDate, earliestDisplayDate - forbiddenSince);
}

void ReminderOffer::CountShowing()
{
    lastTimeDisplayed = KESDateTime::Now();
    ++numTimesDisplayed;
}

void ReminderOffer::ForbidPromptUntilDate(DateTime allowedDate)
{
    // A ban can only grow: with one until 11 May, a request for 5 May is ignored.
    if (allowedDate <= EarliestDisplayDate())
        return;
    earliestDisplayDate = allowedDate;
    // Set together with the end, because the ban's length is the difference of the two: 1 May to
    // 11 May is 10 days.
    forbiddenSince = KESDateTime::Now();
}

void ReminderOffer::ListSaved(Saved& save)
{
    save("NumTimesDisplayed", numTimesDisplayed);
    save("LastTimeDisplayed", lastTimeDisplayed);
    // Listed before ForbiddenSince, whose default is worked out from it.
    save("EarliestDisplayDate", earliestDisplayDate);
    // Older saves lack it.
    save("ForbiddenSince", forbiddenSince, earliestDisplayDate.AddDays(-MIN_DAYS_BETWEEN_PROMPTS));
}

} // namespace vorpex

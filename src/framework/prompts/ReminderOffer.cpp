#include "framework/prompts/ReminderOffer.h"

#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"

#include <algorithm>

namespace vorpex
{

namespace
{
constexpr std::string_view NUM_TIMES_DISPLAYED_KEY = "NumTimesDisplayed";
constexpr std::string_view LAST_TIME_DISPLAYED_KEY = "LastTimeDisplayed";
constexpr std::string_view EARLIEST_DISPLAY_DATE_KEY = "EarliestDisplayDate";
} // namespace

bool ReminderOffer::ShouldShow(int argNumTimesDisplayed, bool argNotificationsEnabled, DateTime argCurrTime,
                               DateTime argEarliestDisplayDate, DateTime argLastTimeDisplayed)
{
    return argNumTimesDisplayed < MAX_NUM_TIMES_SHOWN && !argNotificationsEnabled &&
           argCurrTime >= argEarliestDisplayDate &&
           (argCurrTime - argLastTimeDisplayed).TotalDays() >= MIN_DAYS_BETWEEN_PROMPTS;
}

bool ReminderOffer::IsDue(bool argNotificationsEnabled) const
{
    return ShouldShow(numTimesDisplayed, argNotificationsEnabled, KESDateTime::Now(), earliestDisplayDate,
                      lastTimeDisplayed);
}

void ReminderOffer::CountShowing()
{
    lastTimeDisplayed = KESDateTime::Now();
    ++numTimesDisplayed;
}

void ReminderOffer::ForbidPromptUntilDate(DateTime argAllowedDate)
{
    earliestDisplayDate = std::max(earliestDisplayDate, argAllowedDate);
}

void ReminderOffer::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetInt(NUM_TIMES_DISPLAYED_KEY, numTimesDisplayed);
    argWriter.SetDateTime(LAST_TIME_DISPLAYED_KEY, lastTimeDisplayed);
    argWriter.SetDateTime(EARLIEST_DISPLAY_DATE_KEY, earliestDisplayDate);
}

void ReminderOffer::LoadMyData(KESIStorageReader& argReader)
{
    numTimesDisplayed = argReader.GetCount(NUM_TIMES_DISPLAYED_KEY);
    lastTimeDisplayed = argReader.GetDateTime(LAST_TIME_DISPLAYED_KEY, {});
    earliestDisplayDate = argReader.GetDateTime(EARLIEST_DISPLAY_DATE_KEY, {});
}

} // namespace vorpex

/*
 * Converts foreign timestamps and date texts into DateTime values and computes calendar days, week
 * numbers and clock texts. The timestamp functions share LocalTimeAfter, and the weekday ones
 * calculate modulo 7 on the enum's numbers. GetWeekOfYear takes the week rule as an argument,
 * while GetStartDateForWeekOfYear has a fixed one, so their week numbers need not match.
 */
#include "core/time/KESUtilCalendar.h"

#include "core/containers/KESLogger.h"
#include "core/localization/KESLocalization.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

#include <algorithm>
#include <cmath>

namespace vorpex::KESUtil
{
namespace
{

DateTime LocalTimeAfter(DateTime start, double seconds)
{
    return (start + TimeSpan::FromSeconds(seconds)).ToLocalTime();
}

int ToNumber(const std::string& piece)
{
    const std::optional<int> number = ParseInt(piece);
    if (!number)
        throw std::invalid_argument("\"" + piece + "\" is no number");
    return *number;
}

/// Days from one weekday to the next other one: 0 to 6.
int DaysBetween(Weekday from, Weekday to)
{
    // The added 7 keeps the dividend positive: from 6 to 1 gives (1 - 6 + 7) % 7 = 2.
    return (static_cast<int>(to) - static_cast<int>(from) + 7) % 7;
}

} // namespace

DateTime DateFromUnixTimestamp(double timestamp)
{
    return LocalTimeAfter(DateTimeExtensions::EPOCH_TIME, timestamp);
}

DateTime DateFromJavaTimestamp(std::int64_t millisTimestamp)
{
    // A floating-point division keeps the milliseconds: 1500 becomes 1.5 seconds.
    return DateFromUnixTimestamp(static_cast<double>(millisTimestamp) / 1000.0);
}

DateTime DateFromTimeIntervalSinceReferenceDate(double timestamp)
{
    return LocalTimeAfter(DateTime(2001, 1, 1, 0, 0, 0, DateTime::Kind::Utc), timestamp);
}

DateTime DateFromMonthDayYearString(std::string_view dateString, char splitChar)
{
    if (dateString.empty())
        return DateTime();
    try {
        const std::vector<std::string> pieces = Split(dateString, splitChar);
        if (pieces.size() < 3)
            throw std::invalid_argument("a date needs month, day and year");
        return DateTime(ToNumber(pieces[2]), ToNumber(pieces[0]), ToNumber(pieces[1]));
    } catch (const std::exception& ex) {
        KESLogger::LogErrorFormat("Error parsing Date String: {0}", ex.what());
        return DateTime();
    }
}

std::string GetCultureAppropriateDateTimeString(DateTime date)
{
    return KESLocalization::FormatDateToMoreFriendlyDisplay(date);
}

int GetMonthDifference(DateTime date1, DateTime date2)
{
    // Days don't count: 31 January to 1 February is one month. November 2020 to February 2021
    // gives 12 + 2 - 11 = 3.
    return std::abs((date2.Year() - date1.Year()) * 12 + date2.Month() - date1.Month());
}

DateTime GetFirstDayOfMonth(DateTime date)
{
    return DateTime(date.Year(), date.Month(), 1);
}

DateTime GetLastDayOfMonth(DateTime date)
{
    return DateTime(date.Year(), date.Month(), DateTime::DaysInMonth(date.Year(), date.Month()));
}

DateTime GetFirstDayOfYear(DateTime date)
{
    return DateTime(date.Year(), 1, 1);
}

DateTime GetLastDayOfYear(DateTime date)
{
    return DateTime(date.Year(), 12, 31);
}

DateTime FindNextDayAfterDate(DateTime startingDate, Weekday targetDayOfWeek)
{
    const int days = DaysBetween(startingDate.DayOfWeek(), targetDayOfWeek);
    return startingDate.AddDays(days == 0 ? 7 : days);
}

DateTime FindNextDayAfterToday(Weekday targetDayOfWeek)
{
    return FindNextDayAfterDate(KESDateTime::Today(), targetDayOfWeek);
}

Weekday GetDayOfWeekBefore(Weekday dayOfWeek)
{
    return static_cast<Weekday>((static_cast<int>(dayOfWeek) + 6) % 7);
}

int GetWeekOfYear(DateTime date, CalendarWeekRule calendarWeekRule, Weekday firstDayOfWeek)
{
    const int day = date.DayOfYear() - 1;
    const DateTime newYear = GetFirstDayOfYear(date);
    const int daysBeforeNewYear = DaysBetween(firstDayOfWeek, newYear.DayOfWeek()); // in its week
    // 1 January 2021 was a Friday: with weeks from Sunday, 5 days precede it, so 3 January is in
    // week (2 + 5) / 7 + 1 = 2.
    if (calendarWeekRule == CalendarWeekRule::FirstDay)
        return (day + daysBeforeNewYear) / 7 + 1;
    // The week of New Year is the first one when enough of its days lie in the new year.
    const int fewestDays = calendarWeekRule == CalendarWeekRule::FirstFullWeek ? 7 : 4;
    const bool countsAsFirst = 7 - daysBeforeNewYear >= fewestDays;
    // Counted in days from 1 January, negative when week 1 began in December. For 2021 with weeks
    // from Monday and the four-day rule, 4 days precede New Year and only 3 remain, so week 1
    // starts at 7 - 4 = 3, on 4 January; 1 January then takes the number of 31 December 2020,
    // which is 53.
    const int startOfWeekOne = countsAsFirst ? -daysBeforeNewYear : 7 - daysBeforeNewYear;
    if (day < startOfWeekOne) // in the last week of the year before, which "no date" doesn't have
        return newYear.Year() == 1 ? 53
                                   : GetWeekOfYear(newYear.AddDays(-1), calendarWeekRule, firstDayOfWeek);
    return (day - startOfWeekOne) / 7 + 1;
}

int GetTotalNumberOfWeeksInYear(int year, CalendarWeekRule calendarWeekRule, Weekday firstDayOfWeek)
{
    // The last day gets the highest number, as GetWeekOfYear never moves late December days into
    // week 1 of the next year.
    return GetWeekOfYear(DateTime(year, 12, 31), calendarWeekRule, firstDayOfWeek);
}

DateTime GetStartDateForWeekOfYear(int weekNumber, int year)
{
    const DateTime newYear(year, 1, 1);
    const int weeks = std::clamp(weekNumber - 1, 0, 53);
    // For 2021, 0 - 5 + 7 = 2 days lead to Sunday 3 January, and week 2 to the 10th. If 1 January
    // is itself a Sunday, week 1 starts on the 8th.
    return newYear.AddDays(weeks * 7 - static_cast<int>(newYear.DayOfWeek()) + 7);
}

std::string GetUserFriendlyTimeString(int secondsCount, const Culture& culture)
{
    const int seconds = secondsCount % 60;
    if (secondsCount >= 3600 || secondsCount <= -3600) {
        const FormatArgument parts[] = {secondsCount / 3600, secondsCount % 3600 / 60, seconds};
        return FormatWith(culture, "{0}:{1:D2}:{2:D2}", parts);
    }
    const FormatArgument parts[] = {secondsCount / 60, seconds};
    return FormatWith(culture, "{0}:{1:D2}", parts);
}

} // namespace vorpex::KESUtil

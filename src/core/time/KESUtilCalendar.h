// Dates from other systems, particular days, week numbers, and remaining times as texts.
#pragma once

#include "platform/base/DateTime.h"

#include <string>
#include <string_view>

namespace vorpex
{

class Culture;

/// Which week is the first of a year.
enum class CalendarWeekRule { FirstDay, FirstFullWeek, FirstFourDayWeek };

namespace KESUtil
{

using Weekday = DateTime::Weekday;

/// In local time.
DateTime DateFromUnixTimestamp(double timestamp);
DateTime DateFromJavaTimestamp(std::int64_t millisTimestamp);
DateTime DateFromTimeIntervalSinceReferenceDate(double timestamp); // seconds since 2001

/// Parses "12/31/2020". Returns 1 January of year 1 on failure, and logs it unless the text is empty.
DateTime DateFromMonthDayYearString(std::string_view dateString, char splitChar = '/');
/// A short date as the player's country writes it.
std::string GetCultureAppropriateDateTimeString(DateTime date);

int GetMonthDifference(DateTime date1, DateTime date2);
DateTime GetFirstDayOfMonth(DateTime date);
DateTime GetLastDayOfMonth(DateTime date);
DateTime GetFirstDayOfYear(DateTime date);
DateTime GetLastDayOfYear(DateTime date);
/// The next date with this weekday, one to seven days later.
DateTime FindNextDayAfterDate(DateTime startingDate, Weekday targetDayOfWeek);
DateTime FindNextDayAfterToday(Weekday targetDayOfWeek);
Weekday GetDayOfWeekBefore(Weekday dayOfWeek);

int GetWeekOfYear(DateTime date, CalendarWeekRule calendarWeekRule, Weekday firstDayOfWeek);
int GetTotalNumberOfWeeksInYear(int year, CalendarWeekRule calendarWeekRule, Weekday firstDayOfWeek);
/// Week 1 starts on the first Sunday after 1 January, whatever the rule.
DateTime GetStartDateForWeekOfYear(int weekNumber, int year);

/// "1:02:05" or "59:59".
std::string GetUserFriendlyTimeString(int secondsCount, const Culture& culture);

} // namespace KESUtil
} // namespace vorpex

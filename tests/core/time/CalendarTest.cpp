/*
 * Checks date arithmetic against fixed calendar examples: week numbers, day searches, short date
 * and time texts, epoch counts and yearly event periods. Tests that depend on the present time set
 * a shared Clock and release it at the end, so that later tests do not inherit the set time. The
 * saved-date test moves this clock back and forth to see how dates written under a wrong clock are
 * judged.
 */
#include "core/managers/KESTimeVals.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESUtilCalendar.h"
#include "platform/base/Culture.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(Calendar, CountsWeeksByEachRule)
{
    using enum CalendarWeekRule;
    using enum DateTime::Weekday;
    // The rule decides which week is the first. 1 January 2022 is a Saturday, so the first full
    // week starts on Monday the 3rd and the 1st still counts as week 52 of 2021. 3 January 2021 is
    // a Sunday whose week has only three days in the new year, too few for the four-day rule,
    // hence 53.
    const struct {
        DateTime date;
        CalendarWeekRule rule;
        DateTime::Weekday firstDay;
        int week;
    } examples[] = {
        {DateTime(2023, 1, 1), FirstDay, Sunday, 1},
        {DateTime(2023, 1, 7), FirstDay, Sunday, 1},
        {DateTime(2023, 1, 8), FirstDay, Sunday, 2},
        {DateTime(2022, 1, 1), FirstFullWeek, Monday, 52},
        {DateTime(2022, 1, 3), FirstFullWeek, Monday, 1},
        {DateTime(2021, 1, 3), FirstFourDayWeek, Monday, 53},
        {DateTime(2021, 1, 4), FirstFourDayWeek, Monday, 1},
        {DateTime(2020, 1, 1), FirstFourDayWeek, Monday, 1},
        {DateTime(2024, 12, 31), FirstFourDayWeek, Monday, 53}, // never the next year's first
        {DateTime(), FirstFullWeek, Sunday, 53},                // no date
    };
    for (const auto& example : examples)
        EXPECT_EQ(KESUtil::GetWeekOfYear(example.date, example.rule, example.firstDay), example.week)
            << Format("{0}", example.date);
    // 2000 is a leap year that starts on a Saturday: that day alone is week 1, and Sunday, 31
    // December, opens week 54.
    EXPECT_EQ(KESUtil::GetTotalNumberOfWeeksInYear(2000, FirstDay, Sunday), 54);
    EXPECT_EQ(KESUtil::GetStartDateForWeekOfYear(1, 2023), DateTime(2023, 1, 8));
    // Week numbers that are too high are held down, so 60 gives the same date as 54.
    EXPECT_EQ(KESUtil::GetStartDateForWeekOfYear(60, 2023), KESUtil::GetStartDateForWeekOfYear(54, 2023));
}

TEST(Calendar, FindsDays)
{
    using enum DateTime::Weekday;
    const DateTime wednesday(2024, 2, 14, 9);
    // The search starts after the given date, so a Wednesday finds the one a week later; the time
    // of day is kept.
    EXPECT_EQ(KESUtil::FindNextDayAfterDate(wednesday, Wednesday), DateTime(2024, 2, 21, 9));
    EXPECT_EQ(KESUtil::FindNextDayAfterDate(wednesday, Tuesday), DateTime(2024, 2, 20, 9));
    EXPECT_EQ(KESUtil::GetDayOfWeekBefore(Sunday), Saturday);
    EXPECT_EQ(KESUtil::GetLastDayOfMonth(wednesday), DateTime(2024, 2, 29));
    // Only year and month count, not the days: 12 + 1 - 2 is 11.
    EXPECT_EQ(KESUtil::GetMonthDifference(DateTime(2024, 1, 31), DateTime(2023, 2, 1)), 11);
    // The timestamp is in milliseconds, so 1500 is 1.5 seconds.
    EXPECT_EQ(KESUtil::DateFromJavaTimestamp(1500).ToUniversalTime(),
              DateTimeExtensions::EPOCH_TIME + TimeSpan::FromSeconds(1.5));
}

TEST(Calendar, ReadsAndWritesShortTexts)
{
    const LogCapture log;
    // Parts after the year are ignored.
    EXPECT_EQ(KESUtil::DateFromMonthDayYearString("2/29/2020/x"), DateTime(2020, 2, 29));
    EXPECT_EQ(KESUtil::DateFromMonthDayYearString(""), DateTime());
    // An empty text yields the default date silently. This has to be checked before the next call,
    // which does log.
    EXPECT_EQ(log.Text(), "");
    // 2021 has no 29 February, so the default date comes back along with a logged error.
    EXPECT_EQ(KESUtil::DateFromMonthDayYearString("2/29/2021"), DateTime());
    EXPECT_TRUE(log.Contains("Error parsing Date String: "));
    const std::pair<int, const char*> times[] = {
        {3725, "1:02:05"}, {59, "0:59"}, {3599, "59:59"}, {-30, "0:-30"}};
    for (const auto& [seconds, text] : times)
        EXPECT_EQ(KESUtil::GetUserFriendlyTimeString(seconds, Culture::Invariant()), text);
}

TEST(DateTimes, CountFromTheEpochAndBetweenDays)
{
    const DateTime epoch(1970, 1, 1);
    // Part of a second before the epoch is cut off towards zero, not rounded down to -1.
    EXPECT_EQ(DateTimeExtensions::SecondsSinceEpoch(epoch + TimeSpan::FromSeconds(-0.5)), 0);
    EXPECT_EQ(DateTimeExtensions::SecondsSinceEpoch(epoch + TimeSpan::FromSeconds(-1)), -1);
    EXPECT_EQ(DateTimeExtensions::DaysSinceEpoch(DateTime(2024, 3, 9, 23)), 19791);
    const KESTimeSpan span(DateTime(2024, 3, 9, 23, 59), DateTime(2024, 3, 10, 0, 1));
    EXPECT_EQ(span.spanBetweenTimes.TotalMinutes(), 2);
    // Two minutes across midnight still make one day between the dates.
    EXPECT_EQ(span.spanBetweenDates.Days(), 1);
    EXPECT_EQ((KESTimeVals{0.2f, 0.5f} * KESTimeVals{2, 3}), (KESTimeVals{0.4f, 1.5f}));

    Clock::Set(DateTime(2024, 3, 9, 12, 0, 0, DateTime::Kind::Utc));
    EXPECT_EQ(KESDateTime::Today().TimeOfDay(), TimeSpan{});
    Clock::Release();
}

TEST(SavedDates, AreJudgedByAClockThatWasSetBack)
{
    const DateTime right(2024, 5, 17, 12, 0, 0, DateTime::Kind::Utc);
    Clock::Set(right);
    const DateTime now = KESDateTime::Now();
    // Five seconds back is an ordinary clock correction, so a date slightly in the future is left
    // as it is.
    Clock::Advance(TimeSpan::FromSeconds(-5));
    EXPECT_EQ(KESDateTime::AtLatest(now), now) << "corrected by seconds";

    Clock::Set(right.AddDays(365));
    // These dates are written while the clock runs a year ahead, one in local time and one in UTC.
    const DateTime written[] = {KESDateTime::Now(), KESDateTime::UtcNow()};
    Clock::Set(right);
    for (const DateTime date : written)
        EXPECT_EQ(KESDateTime::Since(date), TimeSpan());
    const std::pair<const char*, DateTime> shortVisits[] = {{"a flight west", {2024, 5, 17, 9}},
                                                            {"years behind", {2019, 5, 17, 9}},
                                                            {"an empty battery", {1970, 5, 17, 9}},
                                                            {"a day ahead", {2024, 5, 21, 9}}};
    for (const auto& [why, visit] : shortVisits) {
        Clock::Set(visit);
        // The result is not needed; the call lets KESDateTime notice the wrong time.
        KESDateTime::Now();
        Clock::Set(right.AddDays(3));
        // Three days have passed since the clock was put right, and the short visit to another
        // time must not change that count.
        for (const DateTime date : written)
            EXPECT_EQ(KESDateTime::Since(date).TotalDays(), 3) << why;
    }
    Clock::Release();
}

TEST(EventPeriod, MayWrapOverTheTurnOfTheYearAndHaveHoles)
{
    KESEventPeriod winter(KESMonth::December, 1, KESMonth::January, 10);
    // Both the first and the last day belong to the period.
    const std::tuple<int, int, bool> days[] = {{15, 12, true}, {31, 12, true}, {1, 1, true},
                                               {10, 1, true},  {11, 1, false}, {30, 11, false}};
    for (const auto& [day, month, isInside] : days)
        EXPECT_EQ(winter.ContainsDayMonth({day, month}), isInside) << day << '.' << month;
    EXPECT_EQ(winter.GetStartYearForDate(DateTime(2025, 1, 5)), 2024);
    // Year 1 is the answer for a date outside the period.
    EXPECT_EQ(winter.GetStartYearForDate(DateTime(2025, 3, 1)), 1);
    winter.AddEmbeddedPeriod({KESMonth::December, 24, KESMonth::December, 26});
    EXPECT_FALSE(winter.ContainsDayMonth({25, 12}));
    // The second argument makes the check ignore embedded holes.
    EXPECT_TRUE(winter.ContainsDayMonth({25, 12}, true));
}

} // namespace
} // namespace vorpex

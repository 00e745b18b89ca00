/*
 * Checks calendar arithmetic, the saved form, conversion between time zones and the clock that
 * tests can set. Dates that are calculated past either end of the range stop at that end, whereas
 * impossible dates given to the constructor throw. The zone tests rely on a fixed Central European
 * zone instead of the computer's own.
 */
#include "platform/base/DateTime.h"

#include "support/CentralEuropeanTime.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>
#include <stdexcept>

namespace vorpex
{
namespace
{

TEST(DateTimes, FollowTheCalendar)
{
    const DateTime leapDay(2024, 2, 29, 23, 59, 59);
    EXPECT_EQ(leapDay.DayOfYear(), 60);
    EXPECT_EQ(leapDay.DayOfWeek(), DateTime::Weekday::Thursday);
    EXPECT_EQ(leapDay + TimeSpan::FromSeconds(1), DateTime(2024, 3, 1));
    // The month stays and the day gives way: 29 February plus 12 months becomes 28 February, as
    // 2025 has no leap day. The next line covers 1900, a century year without one.
    EXPECT_EQ(leapDay.AddMonths(12).Date(), DateTime(2025, 2, 28));
    EXPECT_EQ(DateTime(1900, 3, 1).AddDays(-1).Day(), 28);
    EXPECT_EQ(DateTime().Year(), 1);
    EXPECT_EQ(DateTime(DateTime::MAXIMUM_TICKS).Year(), 9999);
    EXPECT_EQ(DateTime().AddDays(-1), DateTime());
    // 1.7e12 seconds are more than 50,000 years, so the sum stops at the last date instead of
    // overflowing.
    EXPECT_EQ(leapDay + TimeSpan::FromSeconds(1.7e12), DateTime(DateTime::MAXIMUM_TICKS)); // sent in ms
    EXPECT_EQ(leapDay.AddDays(-1e300), DateTime());
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
    EXPECT_THROW(DateTime(2023, 2, 1, 24), std::out_of_range);
}

TEST(DateTimes, KeepTheirKindWhenSaved)
{
    for (const auto kind : {DateTime::Kind::Unspecified, DateTime::Kind::Utc, DateTime::Kind::Local}) {
        const DateTime date(2024, 3, 9, 1, 2, 3, kind);
        EXPECT_EQ(DateTime::FromBinary(date.ToBinary()), date);
        EXPECT_EQ(DateTime::FromBinary(date.ToBinary()).GetKind(), kind);
    }
    EXPECT_EQ(DateTime::FromBinary(-1), DateTime(DateTime::MAXIMUM_TICKS)); // damaged data gives a date too
}

TEST(DateTimes, ConvertByTheSystemsZone)
{
    // Has to be in place before the first conversion and stay until the last one.
    const CentralEuropeanTime zone;
    const DateTime winter(2024, 1, 15, 12, 0, 0, DateTime::Kind::Utc);
    const DateTime summer(2024, 7, 15, 12, 0, 0, DateTime::Kind::Utc);
    EXPECT_EQ(winter.ToLocalTime().Hour(), 13);
    EXPECT_EQ(summer.ToLocalTime().Hour(), 14);
    // On either side of the change at 1:00 UTC on 31 March.
    for (const int minutes : {-90, -1, 1, 90}) {
        // At this change local time jumps from 2:00 to 3:00, so one minute before is 1:59 and one
        // minute after is 3:01. Both must find their way back to the same moment.
        const DateTime moment =
            DateTime(2024, 3, 31, 1, 0, 0, DateTime::Kind::Utc) + TimeSpan::FromSeconds(minutes * 60);
        EXPECT_EQ(moment.ToLocalTime().ToUniversalTime(), moment) << minutes;
        EXPECT_EQ(DateTime::FromUnixSeconds(moment.ToLocalTime().ToUnixSeconds()), moment);
    }
}

TEST(Clock, StandsStillForTests)
{
    Clock::Set(DateTime(2030, 1, 1, 0, 0, 0, DateTime::Kind::Utc));
    Clock::Advance(TimeSpan::FromDays(2));
    EXPECT_EQ(Clock::UtcNow(), DateTime(2030, 1, 3));
    // The set time would otherwise remain in force for tests that run later in the same process.
    Clock::Release();
    EXPECT_NE(Clock::UtcNow(), DateTime(2030, 1, 3));
}

} // namespace
} // namespace vorpex

/*
 * Keeps a moment as a count of 100-nanosecond ticks with a kind, and works out year, month and day
 * from the count at each call. Fields that name no real date or time throw, whereas sums and
 * conversions that leave the range stop at its ends. Conversions between local time and UTC ask
 * the system's zone by way of UnixSeconds. Clock gives the system time, or a stopped moment shared
 * by the whole program when one is set.
 */
#include "platform/base/DateTime.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>
#include <stdexcept>

namespace vorpex
{
namespace
{

constexpr std::int64_t UNIX_EPOCH_TICKS = 621'355'968'000'000'000;

std::chrono::year_month_day Calendar(std::int64_t ticks)
{
    const std::int64_t days = (ticks - UNIX_EPOCH_TICKS) / TimeSpan::TICKS_PER_DAY;
    // Division cuts towards zero, so a time of day before 1970 needs one day less: the last tick
    // of 1969 gives 0 days, then -1.
    const bool cutUp = ticks < UNIX_EPOCH_TICKS && (ticks - UNIX_EPOCH_TICKS) % TimeSpan::TICKS_PER_DAY != 0;
    return std::chrono::sys_days(std::chrono::days(days - cutUp));
}

std::int64_t DateTicks(int year, int month, int day)
{
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month),
                                           std::chrono::day(day)};
    if (year < 1 || year > 9999 || !date.ok())
        throw std::out_of_range("There is no such date.");
    const std::int64_t days = std::chrono::sys_days(date).time_since_epoch().count();
    return UNIX_EPOCH_TICKS + days * TimeSpan::TICKS_PER_DAY;
}

/// What the system's zone adds to UTC at that moment.
TimeSpan ZoneOffset(std::int64_t unixSeconds)
{
    const std::time_t moment = unixSeconds;
    std::tm local{};
    // A moment the system cannot convert gets no offset, as if the zone were UTC.
    if (!localtime_r(&moment, &local))
        return {};
    return {local.tm_gmtoff * TimeSpan::TICKS_PER_SECOND};
}

std::int64_t UnixSeconds(std::int64_t ticks)
{
    const std::int64_t past = ticks - UNIX_EPOCH_TICKS;
    // Rounds down also before 1970: half a second earlier gives -1, not 0.
    return past / TimeSpan::TICKS_PER_SECOND - (past % TimeSpan::TICKS_PER_SECOND < 0 ? 1 : 0);
}

DateTime Clamped(std::int64_t ticks, DateTime::Kind kind)
{
    return DateTime(std::clamp<std::int64_t>(ticks, 0, DateTime::MAXIMUM_TICKS), kind);
}

// Moments count from 0 upwards, so -1 is free to mean that the clock runs.
constexpr std::int64_t RUNNING = -1;
std::atomic<std::int64_t> stoppedAt = RUNNING;

} // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Kind argKind)
    : ticks(DateTicks(year, month, day)), kind(argKind)
{
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59)
        throw std::out_of_range("There is no such time of day.");
    ticks += (hour * 3600 + minute * 60 + second) * TimeSpan::TICKS_PER_SECOND;
}

int DateTime::Year() const
{
    return int(Calendar(ticks).year());
}

int DateTime::Month() const
{
    return static_cast<int>(unsigned(Calendar(ticks).month()));
}

int DateTime::Day() const
{
    return static_cast<int>(unsigned(Calendar(ticks).day()));
}

int DateTime::DayOfYear() const
{
    // DateTicks gives midnight, so this counts whole days since 1 January; 1 February gives 31 + 1
    // = 32.
    return static_cast<int>((ticks - DateTicks(Year(), 1, 1)) / TimeSpan::TICKS_PER_DAY) + 1;
}

DateTime DateTime::operator+(TimeSpan span) const
{
    std::int64_t sum = 0;
    // The true sum is lost on overflow, but the sign of the span tells which end was passed.
    if (__builtin_add_overflow(ticks, span.ticks, &sum))
        sum = span.ticks < 0 ? 0 : MAXIMUM_TICKS;
    return Clamped(sum, kind);
}

DateTime DateTime::AddMonths(int months) const
{
    // Months counted from year 0, with January as 0. 31 January 2024 plus one month is 24289: year
    // 2024, month 2, and the day drops to 29.
    const std::int64_t count = std::int64_t(Year()) * 12 + Month() - 1 + months;
    if (count < 12)
        return DateTime(0, kind);
    if (count >= 10'000 * 12)
        return DateTime(MAXIMUM_TICKS, kind);
    const int year = static_cast<int>(count / 12);
    const int month = static_cast<int>(count % 12) + 1;
    const int day = std::min(Day(), DaysInMonth(year, month));
    return DateTime(DateTicks(year, month, day) + TimeOfDay().ticks, kind);
}

DateTime DateTime::ToLocalTime() const
{
    // Any kind but Local is read as UTC here, while ToUniversalTime reads any kind but Utc as
    // local.
    if (kind == Kind::Local)
        return *this;
    return Clamped(ticks + ZoneOffset(UnixSeconds(ticks)).ticks, Kind::Local);
}

DateTime DateTime::ToUniversalTime() const
{
    if (kind == Kind::Utc)
        return *this;
    // The offset at the local time read as UTC may lie beyond a change of summer time, so look again there.
    const TimeSpan guess = ZoneOffset(UnixSeconds(ticks));
    // Take a zone that goes from +1 to +2 hours at 01:00 UTC. Local 01:30 read as UTC gives +2,
    // but the second look, at 23:30 UTC, gives the right +1.
    const TimeSpan offset = ZoneOffset(UnixSeconds(ticks - guess.ticks));
    return Clamped(ticks - offset.ticks, Kind::Utc);
}

std::int64_t DateTime::ToUnixSeconds() const
{
    return UnixSeconds(kind == Kind::Local ? ToUniversalTime().ticks : ticks);
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds)
{
    // Clamping before the multiplication keeps it from overflowing.
    constexpr std::int64_t LIMIT = MAXIMUM_TICKS / TimeSpan::TICKS_PER_SECOND;
    return Clamped(UNIX_EPOCH_TICKS + std::clamp(seconds, -LIMIT, LIMIT) * TimeSpan::TICKS_PER_SECOND,
                   Kind::Utc);
}

std::int64_t DateTime::ToBinary() const
{
    // The ticks stay below 2^62, which leaves the top two bits for the kind.
    return static_cast<std::int64_t>(std::uint64_t(ticks) | std::uint64_t(kind) << 62);
}

DateTime DateTime::FromBinary(std::int64_t data)
{
    const std::uint64_t bits = static_cast<std::uint64_t>(data);
    const std::uint64_t kind = bits >> 62;
    const std::int64_t ticks = static_cast<std::int64_t>(bits & ~(std::uint64_t(3) << 62));
    // Two bits can also hold 3, which is read as Local.
    return Clamped(ticks, kind <= 2 ? static_cast<Kind>(kind) : Kind::Local);
}

int DateTime::DaysInMonth(int year, int month)
{
    constexpr int DAYS[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    if (month < 1 || month > 12)
        throw std::out_of_range("There is no such month.");
    return month == 2 && IsLeapYear(year) ? 29 : DAYS[month - 1];
}

DateTime Clock::UtcNow()
{
    // Read once, so that a Release on another thread cannot come between the test and the use.
    if (const std::int64_t stopped = stoppedAt; stopped != RUNNING)
        return DateTime(stopped, DateTime::Kind::Utc);
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    const std::int64_t nanoseconds = std::chrono::duration_cast<std::chrono::nanoseconds>(sinceEpoch).count();
    return DateTime(UNIX_EPOCH_TICKS + nanoseconds / 100, DateTime::Kind::Utc);
}

void Clock::Set(DateTime moment)
{
    stoppedAt = moment.GetKind() == DateTime::Kind::Local ? moment.ToUniversalTime().Ticks() : moment.Ticks();
}

void Clock::Advance(TimeSpan span)
{
    // Also stops a running clock, at the present plus the span.
    stoppedAt = (UtcNow() + span).Ticks();
}

void Clock::Release()
{
    stoppedAt = RUNNING;
}

} // namespace vorpex

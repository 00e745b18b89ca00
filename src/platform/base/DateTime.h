// Dates and spans in ticks of 100 ns, and the clock that tells the time.
#pragma once

#include <compare>
#include <cstdint>

namespace vorpex
{

struct TimeSpan {
    static constexpr std::int64_t TICKS_PER_SECOND = 10'000'000;
    static constexpr std::int64_t TICKS_PER_DAY = 86'400 * TICKS_PER_SECOND;

    std::int64_t ticks = 0;
    auto operator<=>(const TimeSpan&) const = default;

    /// Clamped to 10,000 years.
    static constexpr TimeSpan FromSeconds(double seconds)
    {
        constexpr double LONGEST = 3'652'500.0 * TICKS_PER_DAY;
        const double exact = seconds * TICKS_PER_SECOND;
        if (exact > -LONGEST && exact < LONGEST)
            return {static_cast<std::int64_t>(exact)};
        return {static_cast<std::int64_t>(exact < 0 ? -LONGEST : LONGEST)};
    }
    static constexpr TimeSpan FromDays(double days) { return FromSeconds(days * 86'400); }
    double TotalSeconds() const { return ticks / 1e7; }
    double TotalMinutes() const { return ticks / 6e8; }
    double TotalHours() const { return ticks / 3.6e10; }
    double TotalDays() const { return ticks / double(TICKS_PER_DAY); }
    /// Whole parts, cut towards zero.
    int Days() const { return static_cast<int>(ticks / TICKS_PER_DAY); }
    int Hours() const { return static_cast<int>(ticks / (3600 * TICKS_PER_SECOND) % 24); }
    int Minutes() const { return static_cast<int>(ticks / (60 * TICKS_PER_SECOND) % 60); }
    int Seconds() const { return static_cast<int>(ticks / TICKS_PER_SECOND % 60); }
    TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
    TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
    TimeSpan operator-() const { return {-ticks}; }
};

/// A calendar date and time of day. Comparing and subtracting look at the ticks alone, never at the kind.
class DateTime
{
public:
    enum class Kind : std::uint8_t { Unspecified = 0, Utc = 1, Local = 2 };
    enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

    static constexpr std::int64_t MAXIMUM_TICKS = 3'155'378'975'999'999'999; // the last tick of year 9999

    constexpr DateTime() = default; // 1 January of year 1, "none"
    constexpr explicit DateTime(std::int64_t argTicks, Kind argKind = Kind::Unspecified)
        : ticks(argTicks), kind(argKind)
    {
    }
    /// Throws std::out_of_range for a date that doesn't exist.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             Kind argKind = Kind::Unspecified);

    std::int64_t Ticks() const { return ticks; }
    Kind GetKind() const { return kind; }
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return static_cast<int>(ticks / (3600 * TimeSpan::TICKS_PER_SECOND) % 24); }
    int Minute() const { return static_cast<int>(ticks / (60 * TimeSpan::TICKS_PER_SECOND) % 60); }
    int Second() const { return static_cast<int>(ticks / TimeSpan::TICKS_PER_SECOND % 60); }
    int DayOfYear() const;
    Weekday DayOfWeek() const { return static_cast<Weekday>((ticks / TimeSpan::TICKS_PER_DAY + 1) % 7); }

    DateTime Date() const { return DateTime(ticks - ticks % TimeSpan::TICKS_PER_DAY, kind); }
    TimeSpan TimeOfDay() const { return {ticks % TimeSpan::TICKS_PER_DAY}; }
    /// Sums stay between the first and the last representable date.
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    TimeSpan operator-(DateTime o) const { return {ticks - o.ticks}; }
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTime AddMonths(int months) const;

    /// Converts by the system's time zone. A time of unspecified kind counts as UTC here, and as local in
    /// ToUniversalTime.
    DateTime ToLocalTime() const;
    DateTime ToUniversalTime() const;
    /// Seconds since 1970 in UTC.
    std::int64_t ToUnixSeconds() const;
    static DateTime FromUnixSeconds(std::int64_t seconds);

    /// Packs the ticks (62 bits) and the kind (upper 2 bits) into one number, for saves.
    std::int64_t ToBinary() const;
    static DateTime FromBinary(std::int64_t data);

    bool operator==(const DateTime& o) const { return ticks == o.ticks; }
    auto operator<=>(const DateTime& o) const { return ticks <=> o.ticks; }

    static int DaysInMonth(int year, int month);
    static bool IsLeapYear(int year) { return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0); }

private:
    std::int64_t ticks = 0;
    Kind kind = Kind::Unspecified;
};

/// The source of the current time; tests can set it to any moment.
class Clock
{
public:
    static DateTime UtcNow();
    static DateTime LocalNow() { return UtcNow().ToLocalTime(); }

    /// Stops the clock at this moment until Advance, another Set or Release.
    static void Set(DateTime moment);
    static void Advance(TimeSpan span);
    static void Release();
};

} // namespace vorpex

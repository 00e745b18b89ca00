// The clock of all daily and weekly features, and days of the year.
#pragma once

#include "platform/base/DateTime.h"
#include "platform/base/FieldList.h"

#include <string>
#include <vector>

namespace vorpex
{

class Saved;

class KESDateTime
{
public:
    /// Local time. It notes when the clock was set back.
    static DateTime Now();
    /// For spans of minutes and hours: neither summer time nor a new time zone changes them.
    static DateTime UtcNow();
    /// Midnight of the present local day.
    static DateTime Today() { return Now().Date(); }
    /// The game's clock has no offset of its own: tests and testers set the platform's Clock.
    static DateTime ApplyDebugSystemTimeOffset(DateTime origDateTime) { return origDateTime; }

    // A device's clock may be wrong by years for an hour, such as after an empty battery. Saved dates are
    // never corrected. Instead they are checked when they are used: a date in the future was saved before the
    // clock was set back, so it is replaced by the moment when that happened.

    /// The date itself, or the moment when the clock was set back if the date is in the future.
    static DateTime AtLatest(DateTime date);
    static DateTime AtLatest(DateTime date, DateTime now);
    /// The same for calendar days. A day that has begun stays so when the player flies west.
    static DateTime DayAtLatest(DateTime date) { return AtLatest(date.Date()).Date(); }
    /// The same for the end of something that lasts `longest` at most.
    static DateTime EndAtLatest(DateTime end, TimeSpan longest) { return AtLatest(end - longest) + longest; }
    static TimeSpan Since(DateTime date);
    /// The clock had come to the end of this span before it was set back.
    static bool WasOver(DateTime begin, DateTime end);

    static void ListSaved(Saved& save);
};

enum class KESMonth {
    January = 1,
    February,
    March,
    April,
    May,
    June,
    July,
    August,
    September,
    October,
    November,
    December
};

/// A day of any year.
struct KESDayMonth {
    int day = 0;
    int month = 0;

    KESDayMonth() = default;
    explicit KESDayMonth(DateTime date) : day(date.Day()), month(date.Month()) {}
    KESDayMonth(int argDay, int argMonth) : day(argDay), month(argMonth) {}
    KESDayMonth(int argDay, KESMonth argMonth) : day(argDay), month(static_cast<int>(argMonth)) {}
    bool operator==(const KESDayMonth&) const = default;

    template <class Visitor> void Describe(Visitor& fields) { VORPEX_FIELDS(fields, day, month); }
};

/// The span between two moments, as elapsed time and as calendar days.
struct KESTimeSpan {
    TimeSpan spanBetweenTimes;
    TimeSpan spanBetweenDates; // whole days: from 23:59 to 00:01 is one

    KESTimeSpan(DateTime startDate, DateTime endDate)
        : spanBetweenTimes(endDate - startDate), spanBetweenDates(endDate.Date() - startDate.Date())
    {
    }
};

/// A yearly period, both ends included. It may span New Year and have other periods cut out of it.
class KESEventPeriod
{
public:
    std::string title;
    int yearLastHandled = 0; // kept for the owner
    KESDayMonth startDate;
    KESDayMonth endDate;

    KESEventPeriod() = default;
    KESEventPeriod(KESMonth startMonth, int startDay, KESMonth endMonth, int endDay)
        : startDate(startDay, startMonth), endDate(endDay, endMonth)
    {
    }

    std::vector<KESEventPeriod> embeddedPeriods() const { return _embeddedPeriods; }
    /// Cuts a period out of this one.
    void AddEmbeddedPeriod(KESEventPeriod eventPeriod) { _embeddedPeriods.push_back(std::move(eventPeriod)); }

    bool ContainsDayMonth(KESDayMonth date, bool ignoreEmbeddedPeriods = false) const;
    bool ContainsDate(DateTime date, bool ignoreEmbeddedPeriods = false) const
    {
        return ContainsDayMonth(KESDayMonth(date), ignoreEmbeddedPeriods);
    }
    /// Whether this period contains both ends of the other.
    bool ContainsEventPeriod(const KESEventPeriod& eventPeriod) const;
    /// The year in which the period around this date began; 1 for a date outside.
    int GetStartYearForDate(DateTime date) const;

    template <class Visitor> void Describe(Visitor& fields)
    {
        VORPEX_FIELDS(fields, title);
        fields("start", startDate);
        fields("end", endDate);
        fields("exclusions", _embeddedPeriods);
    }

private:
    std::vector<KESEventPeriod> _embeddedPeriods;
};

/// Time since 1970, ignoring the date's time zone: pass a UTC date for true Unix time.
namespace DateTimeExtensions
{

inline constexpr DateTime EPOCH_TIME{621'355'968'000'000'000, DateTime::Kind::Utc};
std::int64_t MillisecondsSinceEpoch(DateTime dateTime);
std::int64_t SecondsSinceEpoch(DateTime dateTime);
std::int64_t MinutesSinceEpoch(DateTime dateTime);
std::int64_t HoursSinceEpoch(DateTime dateTime);
std::int64_t DaysSinceEpoch(DateTime dateTime);
/// "3/9/24".
std::string ToShortDateStringNoLeadingZero(DateTime dateTime);

} // namespace DateTimeExtensions

} // namespace vorpex

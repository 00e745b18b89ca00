#include "core/time/KESDateTime.h"

#include "core/managers/Saved.h"
#include "platform/base/Culture.h"
#include "platform/base/Format.h"

#include <algorithm>

namespace vorpex
{
namespace
{

/// Smaller steps back are ignored: devices correct their clocks by seconds now and then.
constexpr TimeSpan SMALL_CORRECTION = TimeSpan::FromSeconds(60);

/// The clock was set back from one time to another. The record is dropped once the clock reaches the former
/// time again: after hours on a flight west, after a year if the year was wrong.
struct SetBack {
    DateTime from;
    DateTime to;
};
constexpr int MOST_SET_BACKS = 8;
constexpr DateTime NEVER(DateTime::MAXIMUM_TICKS);

/// Remembers when a clock was set back.
struct WatchedClock {
    DateTime (*read)();
    std::string keyPrefix;
    /// The latest last. The first entry always stays: it covers dates saved before the clock was watched.
    std::vector<SetBack> setBacks = {{NEVER, DateTime()}};
    DateTime lastRead;

    DateTime Now();
    void ListSaved(Saved& save);
};
/// Two, since a new time zone sets back only the local one.
WatchedClock localClock = {&Clock::LocalNow, "Clock"};
WatchedClock utcClock = {&Clock::UtcNow, "UtcClock"};

WatchedClock& ClockOf(DateTime date)
{
    return date.GetKind() == DateTime::Kind::Utc ? utcClock : localClock;
}

/// Orders the days of a year; no calendar is needed for that.
int YearKey(KESDayMonth date)
{
    return date.month * 32 + date.day;
}

std::int64_t UnitsSinceEpoch(DateTime date, std::int64_t ticksInUnit)
{
    return (date - DateTimeExtensions::EPOCH_TIME).ticks / ticksInUnit;
}

} // namespace

DateTime WatchedClock::Now()
{
    const DateTime now = read();
    std::erase_if(setBacks, [now](const SetBack& past) { return past.from <= now; });
    if (lastRead > now + SMALL_CORRECTION) {
        if (std::ssize(setBacks) < MOST_SET_BACKS)
            setBacks.push_back({lastRead, now});
        setBacks.back().to = now;
    }
    lastRead = now;
    return now;
}

DateTime KESDateTime::Now()
{
    return localClock.Now();
}

DateTime KESDateTime::UtcNow()
{
    return utcClock.Now();
}

DateTime KESDateTime::AtLatest(DateTime date)
{
    return AtLatest(date, ClockOf(date).Now());
}

DateTime KESDateTime::AtLatest(DateTime date, DateTime now)
{
    if (date <= now + SMALL_CORRECTION)
        return date;
    // The date was saved before the clock was last set back from that time or a later one. Set-backs after
    // that matter only if it leads to the future, too.
    DateTime latest = date;
    for (const SetBack& past : ClockOf(date).setBacks)
        if (past.from >= date - SMALL_CORRECTION || latest > now)
            latest = past.to;
    return latest;
}

TimeSpan KESDateTime::Since(DateTime date)
{
    return ClockOf(date).Now() - AtLatest(date);
}

bool KESDateTime::WasOver(DateTime begin, DateTime end)
{
    // Only the set-back that AtLatest finds for `begin` counts: those before it say nothing about the span.
    DateTime from = NEVER;
    for (const SetBack& past : ClockOf(begin).setBacks)
        if (past.from >= begin - SMALL_CORRECTION)
            from = past.from;
    return from != NEVER && from >= end;
}

void WatchedClock::ListSaved(Saved& save)
{
    save(keyPrefix + "LastRead", lastRead);
    int count = static_cast<int>(setBacks.size());
    save.InRange(keyPrefix + "SetBacks", count, 1, 1, MOST_SET_BACKS);
    setBacks.resize(count);
    for (int i = 0; i < count; ++i) {
        save(Format("{0}SetBack{1}.From", keyPrefix, i), setBacks[i].from);
        save(Format("{0}SetBack{1}.To", keyPrefix, i), setBacks[i].to, read());
    }
    setBacks.front().from = NEVER;
}

void KESDateTime::ListSaved(Saved& save)
{
    localClock.ListSaved(save);
    utcClock.ListSaved(save);
}

bool KESEventPeriod::ContainsDayMonth(KESDayMonth date, bool ignoreEmbeddedPeriods) const
{
    const auto containsDate = [&](const KESEventPeriod& embedded) { return embedded.ContainsDayMonth(date); };
    if (!ignoreEmbeddedPeriods && std::ranges::any_of(_embeddedPeriods, containsDate))
        return false;
    const int start = YearKey(startDate);
    const int end = YearKey(endDate);
    const int key = YearKey(date);
    if (end >= start)
        return start <= key && key <= end;
    return key <= end || key >= start; // over the turn of the year
}

bool KESEventPeriod::ContainsEventPeriod(const KESEventPeriod& eventPeriod) const
{
    return ContainsDayMonth(eventPeriod.startDate) && ContainsDayMonth(eventPeriod.endDate);
}

int KESEventPeriod::GetStartYearForDate(DateTime date) const
{
    if (!ContainsDate(date))
        return 1;
    return date.Month() < startDate.month ? date.Year() - 1 : date.Year();
}

namespace DateTimeExtensions
{

std::int64_t MillisecondsSinceEpoch(DateTime dateTime)
{
    return UnitsSinceEpoch(dateTime, TimeSpan::TICKS_PER_SECOND / 1000);
}

std::int64_t SecondsSinceEpoch(DateTime dateTime)
{
    return UnitsSinceEpoch(dateTime, TimeSpan::TICKS_PER_SECOND);
}

std::int64_t MinutesSinceEpoch(DateTime dateTime)
{
    return UnitsSinceEpoch(dateTime, TimeSpan::TICKS_PER_SECOND * 60);
}

std::int64_t HoursSinceEpoch(DateTime dateTime)
{
    return UnitsSinceEpoch(dateTime, TimeSpan::TICKS_PER_SECOND * 3600);
}

std::int64_t DaysSinceEpoch(DateTime dateTime)
{
    return UnitsSinceEpoch(dateTime, TimeSpan::TICKS_PER_DAY);
}

std::string ToShortDateStringNoLeadingZero(DateTime dateTime)
{
    return Culture::Invariant().FormatDate(dateTime, "M/d/yy");
}

} // namespace DateTimeExtensions
} // namespace vorpex

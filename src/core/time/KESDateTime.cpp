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

/// The clock was set back from one local time to another. The record is dropped once the clock reaches the
/// former time again: after hours on a flight west, after a year if the year was wrong.
struct SetBack {
    DateTime from;
    DateTime to;
};
constexpr int MOST_SET_BACKS = 8;
constexpr DateTime NEVER(DateTime::MAXIMUM_TICKS);
/// The latest last. The first entry always stays: it covers dates saved before the clock was watched.
std::vector<SetBack> setBacks = {{NEVER, DateTime()}};
DateTime lastRead;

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

DateTime KESDateTime::Now()
{
    const DateTime now = Clock::LocalNow();
    std::erase_if(setBacks, [now](const SetBack& past) { return past.from <= now; });
    if (lastRead > now + SMALL_CORRECTION) {
        if (std::ssize(setBacks) < MOST_SET_BACKS)
            setBacks.push_back({lastRead, now});
        setBacks.back().to = now;
    }
    lastRead = now;
    return now;
}

DateTime KESDateTime::UtcNow()
{
    Now(); // notes when the clock was set back
    return Clock::UtcNow();
}

DateTime KESDateTime::AtLatest(DateTime date)
{
    const DateTime now = Now();
    return AtLatest(date, date.GetKind() == DateTime::Kind::Utc ? UtcNow() : now);
}

DateTime KESDateTime::AtLatest(DateTime date, DateTime now)
{
    if (date <= now + SMALL_CORRECTION)
        return date;
    if (date.GetKind() == DateTime::Kind::Utc)
        return AtLatest(date.ToLocalTime(), now.ToLocalTime()).ToUniversalTime();
    // The date was saved before the clock was last set back from that time or a later one. Set-backs after
    // that matter only if it leads to the future, too.
    DateTime latest = date;
    for (const SetBack& past : setBacks)
        if (past.from >= date - SMALL_CORRECTION || latest > now)
            latest = past.to;
    return latest;
}

TimeSpan KESDateTime::Since(DateTime date)
{
    return (date.GetKind() == DateTime::Kind::Utc ? UtcNow() : Now()) - AtLatest(date);
}

bool KESDateTime::WasOver(DateTime begin, DateTime end)
{
    // Only the set-back that AtLatest finds for `begin` counts: those before it say nothing about the span.
    DateTime from = NEVER;
    for (const SetBack& past : setBacks)
        if (past.from >= begin.ToLocalTime() - SMALL_CORRECTION)
            from = past.from;
    return from != NEVER && from >= end.ToLocalTime();
}

void KESDateTime::ListSaved(Saved& save)
{
    save("ClockLastRead", lastRead);
    int count = static_cast<int>(setBacks.size());
    save.InRange("ClockSetBacks", count, 1, 1, MOST_SET_BACKS);
    setBacks.resize(count);
    for (int i = 0; i < count; ++i) {
        save(Format("ClockSetBack{0}.From", i), setBacks[i].from);
        save(Format("ClockSetBack{0}.To", i), setBacks[i].to, Clock::LocalNow());
    }
    setBacks.front().from = NEVER;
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

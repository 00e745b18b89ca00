/*
 * Supplies a notification's default large icon and converts its repeat interval to a time span or
 * to milliseconds.
 */
#include "services/notifications/KESNotification.h"

#include "services/notifications/KESNotificationManager.h"

namespace vorpex
{

std::string KESNotification::DefaultLargeIconName()
{
    return KESNotificationManager::instance ? KESNotificationManager::instance->DefaultIconName() : "";
}

TimeSpan KESNotification::GetRepeatIntervalAsTimeSpan(RepeatInterval argInterval)
{
    // The enum's numbers are not durations (Day is 16), so each is mapped by hand. NoRepeat leaves
    // the switch and gets the empty span.
    switch (argInterval) {
    case RepeatInterval::NoRepeat:
        break;
    case RepeatInterval::Second:
        return TimeSpan::FromSeconds(1);
    case RepeatInterval::Minute:
        return TimeSpan::FromSeconds(60);
    case RepeatInterval::Hour:
        return TimeSpan::FromSeconds(3600);
    case RepeatInterval::Day:
        return TimeSpan::FromDays(1);
    case RepeatInterval::Week:
        return TimeSpan::FromDays(7);
    }
    return {};
}

std::int64_t KESNotification::RepeatIntervalToMilliseconds(RepeatInterval argInterval)
{
    // The divisor is the number of ticks in a millisecond, so Minute gives 60000.
    return GetRepeatIntervalAsTimeSpan(argInterval).ticks / (TimeSpan::TICKS_PER_SECOND / 1000);
}

} // namespace vorpex

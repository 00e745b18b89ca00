// A message that the device shows at a set time while the game is closed.
#pragma once

#include "core/time/KESDateTime.h"
#include "platform/base/Json.h"

#include <string>

namespace vorpex
{

/// `KESNotification{.requestCode = 7, .title = title, .body = body, .fireDate = tomorrow}`.
struct KESNotification {
    enum class RepeatInterval { NoRepeat = 0, Day = 16, Hour = 32, Minute = 64, Second = 128, Week = 256 };

    int requestCode = -1; // what cancels it
    int notificationID = -1;
    std::string notificationChannelID;
    std::string title;
    std::string body;
    std::string actionTitle; // not shown on Android
    std::string iconName = DEFAULT_SMALL_ICON_NAME;
    std::string largeIconName = DefaultLargeIconName();
    int badgeCount = 1;                     // not shown on Android
    DateTime fireDate = KESDateTime::Now(); // local wall time
    RepeatInterval interval = RepeatInterval::NoRepeat;
    JsonObject userInfo; // the launch data when the player opens the game by it

    static constexpr const char* DEFAULT_SMALL_ICON_NAME = "ic_stat_onesignal_default";
    /// The notification manager's; empty without one.
    static std::string DefaultLargeIconName();

    /// Zero for no repetition.
    static TimeSpan GetRepeatIntervalAsTimeSpan(RepeatInterval argInterval);
    static std::int64_t RepeatIntervalToMilliseconds(RepeatInterval argInterval);
};

} // namespace vorpex

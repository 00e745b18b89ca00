#pragma once

#include <string>
#include <vector>

namespace vorpex
{

/// One feature's notifications, as the player finds them in the device's settings.
struct KESNotificationChannel {
    std::string channelID;
    std::string channelName;
    std::string channelDescription;
    int channelImportance = 2;            // Android's scale; 2 makes no sound
    std::vector<int> channelRequestCodes; // all that the feature schedules with

    bool operator==(const KESNotificationChannel&) const = default;
};

} // namespace vorpex

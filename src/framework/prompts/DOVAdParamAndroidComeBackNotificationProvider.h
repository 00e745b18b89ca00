#pragma once

#include "platform/base/Referable.h"
#include "services/notifications/KESNotificationChannel.h"

#include <array>

namespace vorpex
{

/// Three reminders for a player who has stopped playing. Once the ad params are there, schedules them for
/// 19:00 on the days that these name: 14, 28 and 60 days from today unless they say otherwise. Every run
/// moves them on, so they count from the last one.
class DOVAdParamAndroidComeBackNotificationProvider : public Referable
{
public:
    /// In a reminder's launch data, with 1, 2 or 3.
    static constexpr const char* COMEBACK_NOTIFICATION_DAY_ID_FIELD = "comeBackNotificationDay";

    /// Needs the notification manager, after its first update. An empty message gets the framework's text.
    DOVAdParamAndroidComeBackNotificationProvider(std::string argAppName,
                                                  std::array<std::string, 3> argMessages);

    /// Does nothing before the ad params have arrived.
    void RefreshComeBackNotifications();

private:
    void OnAdParamsReady();
    void ScheduleComeBackNotification(int requestCode, int dayId, int day, const std::string& message);

    std::string appName;
    std::array<std::string, 3> messages;
    KESNotificationChannel notificationChannel;
    bool adParamsReady = false;
};

} // namespace vorpex

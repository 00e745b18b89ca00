#pragma once

#include "services/notifications/KESLocalNotificationServiceBase.h"
#include "services/notifications/KESNotificationChannel.h"

namespace vorpex
{

/// Hands notifications to the device's `NotificationService`. Where there is none, that is reported once and
/// nothing is scheduled.
class KESAndroidNotificationService : public KESLocalNotificationServiceBase
{
public:
    static constexpr int MIN_ANDROID_SDK_LEVEL_NOTIFICATION_CHANNELS = 26;
    static constexpr int MIN_ANDROID_SDK_LEVEL_NOTIFICATION_PERMISSION_REQUIRED = 33;

    KESAndroidNotificationService();
    /// Whether this device asks the player before an app may notify.
    static bool IsPermissionRequired();

    bool localNotificationsEnabled() const override;
    void CreateNotificationChannel(const KESNotificationChannel& channel) override;
    void ScheduleLocalNotification(const KESNotification& notification) override;
    void CancelLocalNotifications(const std::vector<int>& requestCodes) override;
    void CancelAllLocalNotifications() override;
    void ClearAllLocalNotifications() override;
    void RegisterForLocalNotifications(const NotificationRequestCallback& callback) override;

private:
    std::vector<KESNotificationChannel> openChannels;
};

} // namespace vorpex

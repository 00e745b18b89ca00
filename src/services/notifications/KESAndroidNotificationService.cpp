#include "services/notifications/KESAndroidNotificationService.h"

#include "core/containers/KESLogger.h"
#include "core/device/AndroidServices.h"
#include "platform/services/FirstAnswer.h"
#include "platform/services/Services.h"
#include "services/notifications/KESNotification.h"

#include <algorithm>

namespace vorpex
{

namespace
{

NotificationService* NativeNotifications()
{
    return Services::Current().notifications.get();
}

} // namespace

KESAndroidNotificationService::KESAndroidNotificationService()
{
    if (!NativeNotifications())
        KESLogger::LogError(
            "Failed to get the Android Notification Manager!\nThe device has no such service.");
}

bool KESAndroidNotificationService::IsPermissionRequired()
{
    return AndroidServices::Current().SdkLevel() >= MIN_ANDROID_SDK_LEVEL_NOTIFICATION_PERMISSION_REQUIRED;
}

bool KESAndroidNotificationService::localNotificationsEnabled() const
{
    try {
        return NativeNotifications() && NativeNotifications()->AreEnabled();
    } catch (const std::exception&) {
        KESLogger::LogError("Could not check if Android notifications are enabled");
        return false;
    }
}

void KESAndroidNotificationService::CreateNotificationChannel(const KESNotificationChannel& argChannel)
{
    if (!NativeNotifications() ||
        AndroidServices::Current().SdkLevel() < MIN_ANDROID_SDK_LEVEL_NOTIFICATION_CHANNELS ||
        std::ranges::count(openChannels, argChannel) > 0)
        return;
    openChannels.push_back(argChannel);
    NativeNotifications()->CreateChannel(argChannel.channelID, argChannel.channelName,
                                         argChannel.channelDescription, argChannel.channelImportance);
}

void KESAndroidNotificationService::ScheduleLocalNotification(const KESNotification& argNotification)
{
    if (!NativeNotifications())
        return;
    NativeNotifications()->Schedule({
        .fireTimeMs = DateTimeExtensions::MillisecondsSinceEpoch(argNotification.fireDate.ToUniversalTime()),
        .repeatIntervalMs = KESNotification::RepeatIntervalToMilliseconds(argNotification.interval),
        .requestCode = argNotification.requestCode,
        .notificationId = argNotification.notificationID,
        .channelId = argNotification.notificationChannelID,
        .title = argNotification.title,
        .body = argNotification.body,
        .icon = argNotification.iconName,
        .largeIcon = argNotification.largeIconName,
        .userData = argNotification.userInfo.empty() ? "" : Json(argNotification.userInfo).Write(),
    });
}

void KESAndroidNotificationService::CancelLocalNotifications(const std::vector<int>& argRequestCodes)
{
    if (!NativeNotifications())
        return;
    for (const int requestCode : argRequestCodes)
        NativeNotifications()->Cancel(requestCode);
}

void KESAndroidNotificationService::CancelAllLocalNotifications()
{
    for (const KESNotificationChannel& channel : openChannels)
        CancelLocalNotifications(channel.channelRequestCodes);
}

void KESAndroidNotificationService::ClearAllLocalNotifications()
{
    if (NativeNotifications())
        NativeNotifications()->ClearAll();
}

void KESAndroidNotificationService::RegisterForLocalNotifications(
    const NotificationRequestCallback& argCallback)
{
    if (NativeNotifications() && IsPermissionRequired())
        NativeNotifications()->RequestPermission(FirstAnswerOnly(argCallback));
    else
        argCallback(localNotificationsEnabled());
}

} // namespace vorpex

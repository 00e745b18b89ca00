/*
 * Passes scheduling, cancelling and permission requests on to the platform's notification service,
 * fetched anew for each call. Without that service the calls do nothing, and a permission request
 * is answered with false. Channels registered through this object gather in openChannels, and
 * CancelAllLocalNotifications takes its request codes from there, so a feature has to register its
 * channel before that call can reach its notifications.
 */
#include "services/notifications/KESAndroidNotificationService.h"

#include "core/containers/KESLogger.h"
#include "core/device/AndroidServices.h"
#include "platform/base/Ranges.h"
#include "platform/services/FirstAnswer.h"
#include "platform/services/Services.h"
#include "services/notifications/KESNotification.h"

#include <algorithm>

namespace vorpex
{

static NotificationService* NativeNotifications()
{
    // The pointer is borrowed from the current services and is null when they hold no notification
    // service, hence the test before each use.
    return Services::Current().notifications.get();
}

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
    // An exception from the platform counts as disabled, so callers need no handling of their own.
    try {
        return NativeNotifications() && NativeNotifications()->AreEnabled();
    } catch (const std::exception&) {
        KESLogger::LogError("Could not check if Android notifications are enabled");
        return false;
    }
}

void KESAndroidNotificationService::CreateNotificationChannel(const KESNotificationChannel& channel)
{
    // Channels are compared by all their fields. One with a known channelID but different request
    // codes counts as new, so it is remembered and sent to the platform again.
    if (!NativeNotifications() ||
        AndroidServices::Current().SdkLevel() < MIN_ANDROID_SDK_LEVEL_NOTIFICATION_CHANNELS ||
        Contains(openChannels, channel))
        return;
    openChannels.push_back(channel);
    NativeNotifications()->CreateChannel(channel.channelID, channel.channelName, channel.channelDescription,
                                         channel.channelImportance);
}

void KESAndroidNotificationService::ScheduleLocalNotification(const KESNotification& notification)
{
    if (!NativeNotifications())
        return;
    // fireDate is local wall time and must become UTC before it is counted from the epoch, or the
    // notification would be off by the time zone's offset. A daily repetition is passed as
    // 86400000 ms, none as 0. Empty userInfo goes out as empty text instead of an empty JSON
    // object.
    NativeNotifications()->Schedule({
        .fireTimeMs = DateTimeExtensions::MillisecondsSinceEpoch(notification.fireDate.ToUniversalTime()),
        .repeatIntervalMs = KESNotification::RepeatIntervalToMilliseconds(notification.interval),
        .requestCode = notification.requestCode,
        .notificationId = notification.notificationID,
        .channelId = notification.notificationChannelID,
        .title = notification.title,
        .body = notification.body,
        .icon = notification.iconName,
        .largeIcon = notification.largeIconName,
        .userData = notification.userInfo.empty() ? "" : Json(notification.userInfo).Write(),
    });
}

void KESAndroidNotificationService::CancelLocalNotifications(const std::vector<int>& requestCodes)
{
    if (!NativeNotifications())
        return;
    for (const int requestCode : requestCodes)
        NativeNotifications()->Cancel(requestCode);
}

void KESAndroidNotificationService::CancelAllLocalNotifications()
{
    // A notification scheduled with a code that is missing from its channel's channelRequestCodes
    // is not cancelled here.
    for (const KESNotificationChannel& channel : openChannels)
        CancelLocalNotifications(channel.channelRequestCodes);
}

void KESAndroidNotificationService::ClearAllLocalNotifications()
{
    if (NativeNotifications())
        NativeNotifications()->ClearAll();
}

void KESAndroidNotificationService::RegisterForLocalNotifications(const NotificationRequestCallback& callback)
{
    // From SDK level 33 on, the platform's request supplies the answer. On level 32, or without a
    // service, the callback runs before this method returns, with the present state.
    if (NativeNotifications() && IsPermissionRequired())
        NativeNotifications()->RequestPermission(FirstAnswerOnly(callback));
    else
        callback(localNotificationsEnabled());
}

} // namespace vorpex

/*
 * Forwards the features' notification calls to one platform service, which is created by the first
 * call that needs it. Stop sets a flag that blocks later scheduling, while registering, cancelling
 * and clearing still go through.
 */
#include "services/notifications/KESNotificationManager.h"

#include "services/notifications/KESAndroidNotificationService.h"

namespace vorpex
{

VORPEX_COMPONENT(KESNotificationManager);

KESLocalNotificationServiceBase& KESNotificationManager::localNotificationService()
{
    // The same object is kept from then on, because it remembers the channels registered in this
    // run.
    if (!service)
        service = std::make_shared<KESAndroidNotificationService>();
    return *service;
}

void KESNotificationManager::RegisterForLocalNotifications(const NotificationRequestCallback& callback)
{
    localNotificationService().RegisterForLocalNotifications(callback);
}

void KESNotificationManager::RegisterNotificationChannel(const KESNotificationChannel& channel)
{
    localNotificationService().CreateNotificationChannel(channel);
}

void KESNotificationManager::ScheduleLocalNotification(const KESNotification& notification)
{
    if (!hasStopped)
        localNotificationService().ScheduleLocalNotification(notification);
}

void KESNotificationManager::Stop()
{
    // The flag is set before the clearing, so nothing scheduled through this manager can slip in
    // after it.
    hasStopped = true;
    ClearAllLocalNotifications();
}

void KESNotificationManager::CancelLocalNotifications(const std::vector<int>& requestCodes)
{
    localNotificationService().CancelLocalNotifications(requestCodes);
}

int KESNotificationManager::scheduledLocalNotificationCount()
{
    return localNotificationService().scheduledLocalNotificationCount();
}

std::string KESNotificationManager::GetDefaultSmallNotificationIconName() const
{
    return KESNotification::DEFAULT_SMALL_ICON_NAME;
}

} // namespace vorpex

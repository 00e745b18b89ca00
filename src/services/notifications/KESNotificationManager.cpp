#include "services/notifications/KESNotificationManager.h"

#include "services/notifications/KESAndroidNotificationService.h"

namespace vorpex
{

VORPEX_COMPONENT(KESNotificationManager);

KESLocalNotificationServiceBase& KESNotificationManager::localNotificationService()
{
    if (!service)
        service = std::make_shared<KESAndroidNotificationService>();
    return *service;
}

void KESNotificationManager::RegisterForLocalNotifications(const NotificationRequestCallback& argCallback)
{
    localNotificationService().RegisterForLocalNotifications(argCallback);
}

void KESNotificationManager::RegisterNotificationChannel(const KESNotificationChannel& argChannel)
{
    localNotificationService().CreateNotificationChannel(argChannel);
}

void KESNotificationManager::ScheduleLocalNotification(const KESNotification& argNotification)
{
    if (!hasStopped)
        localNotificationService().ScheduleLocalNotification(argNotification);
}

void KESNotificationManager::Stop()
{
    hasStopped = true;
    ClearAllLocalNotifications();
}

void KESNotificationManager::CancelLocalNotifications(const std::vector<int>& argRequestCodes)
{
    localNotificationService().CancelLocalNotifications(argRequestCodes);
}

int KESNotificationManager::scheduledLocalNotificationCount()
{
    return localNotificationService().scheduledLocalNotificationCount();
}

std::string KESNotificationManager::GetDefaultSmallNotificationIconName() const
{
    return KESNotification::DefaultSmallIconName;
}

} // namespace vorpex

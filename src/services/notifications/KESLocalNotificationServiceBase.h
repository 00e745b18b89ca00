#pragma once

#include "platform/base/Listener.h"

#include <vector>

namespace vorpex
{

struct KESNotification;
struct KESNotificationChannel;

/// Gets whether notifications are enabled.
using NotificationRequestCallback = Listener<bool>;

/// What the notification manager asks of a platform. As it stands, it is a platform without notifications.
class KESLocalNotificationServiceBase
{
public:
    virtual ~KESLocalNotificationServiceBase() = default;

    virtual int receivedLocalNotificationCount() const { return 0; }
    virtual int scheduledLocalNotificationCount() const { return 0; }
    virtual bool localNotificationsEnabled() const { return false; }
    virtual void CreateNotificationChannel(const KESNotificationChannel&) {}
    virtual void ScheduleLocalNotification(const KESNotification&) {}
    virtual void CancelLocalNotifications(const std::vector<int>& /*requestCodes*/) {}
    /// Cancels the notifications of all channels that this run has registered.
    virtual void CancelAllLocalNotifications() {}
    virtual void ClearAllLocalNotifications() {}
    virtual void RegisterForLocalNotifications(const NotificationRequestCallback& callback)
    {
        callback(localNotificationsEnabled());
    }
};

} // namespace vorpex

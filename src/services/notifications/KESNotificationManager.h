#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "services/notifications/KESLocalNotificationServiceBase.h"
#include "services/notifications/KESNotification.h"
#include "services/notifications/KESNotificationChannel.h"

namespace vorpex
{

/// The one entry for local notifications. Every start clears all notifications. Each feature then registers
/// its channel and schedules what it wants shown, and cancels its own request codes before it schedules
/// again.
class KESNotificationManager : public KESSingletonManagerBehaviour<KESNotificationManager>
{
public:
    bool localNotificationsEnabled() { return localNotificationService().localNotificationsEnabled(); }
    /// Asks the player where the device wants that, and answers later; elsewhere it answers at once.
    void RegisterForLocalNotifications(const NotificationRequestCallback& callback);

    /// Once in each run is enough; more does no harm.
    void RegisterNotificationChannel(const KESNotificationChannel& channel);
    void ScheduleLocalNotification(const KESNotification& notification);
    void CancelLocalNotifications(const std::vector<int>& requestCodes);
    void ClearAllLocalNotifications() { localNotificationService().ClearAllLocalNotifications(); }
    /// Clears them, and ignores what is scheduled later in this run.
    void Stop();
    void ScheduleDebugNotification()
    {
        ScheduleLocalNotification({.title = "Test", .body = "This is a test"});
    }

    // Android tells neither: both are 0.
    int receivedLocalNotificationCount()
    {
        return localNotificationService().receivedLocalNotificationCount();
    }
    int scheduledLocalNotificationCount();

    /// The large icon; empty for none.
    virtual std::string DefaultIconName() const { return {}; }
    virtual std::string GetDefaultNotificationIconName() const { return DefaultIconName(); }
    virtual std::string GetDefaultSmallNotificationIconName() const;

    KESLocalNotificationServiceBase& localNotificationService();

    void DoFirstUpdate() override { ClearAllLocalNotifications(); }
    void DoUpdate(const KESTimeVals&) override {}

private:
    std::shared_ptr<KESLocalNotificationServiceBase> service; // made on first use
    bool hasStopped = false;
};

} // namespace vorpex

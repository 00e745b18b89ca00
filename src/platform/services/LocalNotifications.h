#pragma once

#include "platform/services/NotificationService.h"

namespace vorpex
{

/// Keeps what is scheduled in `vorpex-notifications.json` in the data folder, and shows nothing. One that
/// fails schedules nothing and gives no permission.
class LocalNotifications : public NotificationService
{
public:
    void CreateChannel(const std::string& id, const std::string& name, const std::string& description,
                       int importance) override;
    void Schedule(const LocalNotification& notification) override;
    void Cancel(int requestCode) override;
    void ClearAll() override;
    std::vector<LocalNotification> Scheduled() const override;
    bool AreEnabled() const override;
    void RequestPermission(Listener<bool> onAnswer) override;
};

} // namespace vorpex

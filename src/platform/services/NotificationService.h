#pragma once

#include "platform/base/Listener.h"

#include <cstdint>
#include <string>
#include <vector>

namespace vorpex
{

struct LocalNotification {
    std::int64_t fireTimeMs = 0;       // since 1970 in UTC
    std::int64_t repeatIntervalMs = 0; // 0 for once
    int requestCode = -1;              // what cancels it
    int notificationId = -1;
    std::string channelId;
    std::string title;
    std::string body;
    std::string icon;
    std::string largeIcon;
    std::string userData; // JSON that the game gets when the notification opens it
};

/// Messages that the device shows while the game is closed.
class NotificationService
{
public:
    virtual ~NotificationService() = default;
    virtual void CreateChannel(const std::string& id, const std::string& name, const std::string& description,
                               int importance) = 0;
    virtual void Schedule(const LocalNotification& notification) = 0;
    virtual void Cancel(int requestCode) = 0;
    virtual void ClearAll() = 0;
    virtual std::vector<LocalNotification> Scheduled() const = 0;

    /// Throws when the device can't tell.
    virtual bool AreEnabled() const = 0;
    /// The player's answer: whether notifications are allowed.
    virtual void RequestPermission(Listener<bool> onAnswer) = 0;
};

} // namespace vorpex

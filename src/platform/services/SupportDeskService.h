#pragma once

#include "platform/base/Json.h"
#include "platform/base/ListenerList.h"

#include <string>

namespace vorpex
{

/// Questions and answers, and conversations with the support team. `details` describe player and device.
class SupportDeskService
{
public:
    virtual ~SupportDeskService() = default;
    virtual void Install(const std::string& appId, const std::string& domain, const JsonObject& options) = 0;
    virtual void ShowFaqs(const JsonObject& details) = 0;
    virtual void ShowFaqSection(const std::string& section, const JsonObject& details) = 0;
    virtual void ShowFaqPage(const std::string& page, const JsonObject& details) = 0;
    virtual void ShowConversation(const JsonObject& details) = 0;
    virtual void RequestUnreadCount() = 0; // answered by an event

    /// From any thread. A desk may have more events than these three.
    ListenerList<const std::string& /*name*/, const JsonObject& /*data*/> onEvent;
    static constexpr const char* UNREAD_COUNT_EVENT = "receivedUnreadMessageCount"; // with "count"
    static constexpr const char* SESSION_STARTED_EVENT = "helpshiftSessionStarted";
    static constexpr const char* SESSION_ENDED_EVENT = "helpshiftSessionEnded";
};

} // namespace vorpex

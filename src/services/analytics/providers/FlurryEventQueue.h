#pragma once

#include "platform/services/EventParameters.h"
#include "services/analytics/WaitingQueue.h"

namespace vorpex
{

/// Sends events to Flurry, and keeps the newest of those that it can't take now.
class FlurryEventQueue
{
public:
    static constexpr std::size_t MAX_QUEUE_FLURRY_EVENTS = 100;

    /// False when the event has to wait: no session is active, or it was refused.
    bool SendOrKeep(const std::string& name, EventParameters parameters);
    /// Sends what waits, up to the first event that is refused.
    void Flush();

private:
    struct Event {
        std::string name;
        EventParameters parameters;
    };
    WaitingQueue<Event, MAX_QUEUE_FLURRY_EVENTS> queuedEvents;
};

} // namespace vorpex

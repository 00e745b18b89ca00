/*
 * Passes events to the session service, and holds those it doesn't take until a later call.
 */
#include "services/analytics/providers/FlurryEventQueue.h"

#include "platform/services/Services.h"

namespace vorpex
{

static bool TrySendToFlurry(const std::string& name, const EventParameters& parameters)
{
    SessionAnalyticsService& service = *Services::Current().sessionAnalytics;
    return service.IsSessionActive() && service.Log(name, parameters);
}

bool FlurryEventQueue::SendOrKeep(const std::string& name, EventParameters parameters)
{
    Flush(); // older events first
    if (TrySendToFlurry(name, parameters))
        return true;
    queuedEvents.Add({name, std::move(parameters)});
    return false;
}

void FlurryEventQueue::Flush()
{
    // An entry is removed after its send has succeeded, so a refused one stays at the front for
    // the next flush.
    while (!queuedEvents.IsEmpty() &&
           TrySendToFlurry(queuedEvents.Oldest().name, queuedEvents.Oldest().parameters))
        queuedEvents.TakeOldest();
}

} // namespace vorpex

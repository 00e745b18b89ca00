#pragma once

#include "core/managers/KESTimeVals.h"
#include "services/analytics/KESIAnalyticsEvent.h"

namespace vorpex
{

/// Takes events to one outside service. Main thread only.
class KESIAnalyticsProvider
{
public:
    virtual ~KESIAnalyticsProvider() = default;
    /// Ignores an event that lacks the service's interface. May keep the event until the service is ready.
    virtual void LogEventIfSupported(const KESAnalyticsEventPtr& event) = 0;
    virtual void DoUpdate(const KESTimeVals& timeVals) = 0;
    /// Adds the id by which the service knows this player, when there is one.
    virtual void RegisterUserIdentifiers(JsonObject& identifiers) const = 0;
};

} // namespace vorpex

#pragma once

#include "services/analytics/KESIAnalyticsProvider.h"
#include "services/analytics/providers/FlurryEventQueue.h"

namespace vorpex
{

/// Sends events to Flurry, which takes ten parameters at most.
class KESFlurryAnalyticsProvider : public KESIAnalyticsProvider
{
public:
    /// Starts the session, which becomes active a little later.
    explicit KESFlurryAnalyticsProvider(const std::string& flurryKey);

    bool IsSessionActive() const;
    void LogEventIfSupported(const KESAnalyticsEventPtr& event) override;
    void DoUpdate(const KESTimeVals&) override { queuedEvents.Flush(); }
    void RegisterUserIdentifiers(JsonObject&) const override {} // Flurry tells no id

private:
    FlurryEventQueue queuedEvents;
};

} // namespace vorpex

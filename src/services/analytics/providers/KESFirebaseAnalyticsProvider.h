#pragma once

#include "platform/base/Listener.h"
#include "services/analytics/KESIAnalyticsProvider.h"
#include "services/analytics/WaitingQueue.h"

namespace vorpex
{

/// Sends events to Firebase Analytics once its back end is ready, and tells it what the player allows.
class KESFirebaseAnalyticsProvider : public KESIAnalyticsProvider, public Referable
{
public:
    KESFirebaseAnalyticsProvider();

    void LogEventIfSupported(const KESAnalyticsEventPtr& event) override;
    void DoUpdate(const KESTimeVals&) override {} // nothing here depends on time
    void RegisterUserIdentifiers(JsonObject& identifiers) const override;
    void FireDailyEvent(const std::string& eventName);
    /// Answers on the main thread. The id is empty when the request failed.
    void GetInstanceIdAsync(Listener<const std::string&> callback);

    /// The kill switch, for the rest of the run.
    static void DisableAnalytics();
    /// For a new run within one process.
    static void Reset() { providerDisabled = false; }

private:
    void OnFirebaseInitialized();
    void SendQueuedEvents();

    static inline bool providerDisabled = false;
    WaitingQueue<std::shared_ptr<const KESIFirebaseAnalyticsEvent>, 100> firebaseAnalyticsEventQueue;
    std::string instanceId;
};

} // namespace vorpex

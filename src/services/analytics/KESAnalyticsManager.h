#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/Listener.h"
#include "services/analytics/KESIAnalyticsProvider.h"
#include "services/analytics/WaitingQueue.h"

#include <vector>

namespace vorpex
{

/// The one way by which analytics events leave the app. Callers use LogAnalyticsEvent. Hands each event to
/// all active providers, in their order. Until these are ready, the newest events wait.
class KESAnalyticsManager : public KESSingletonManagerBehaviour<KESAnalyticsManager>
{
public:
    static constexpr int QUEUE_LIMIT = 100; // the queue stays below it

    bool IsInitialized() const { return isInitialized; }
    /// A provider that throws is reported, and those after it miss this event.
    void LogEvent(const KESAnalyticsEventPtr& event);
    /// Calls back once: at once when the providers are ready, else when they are.
    void RegisterCallbackOnInitialization(const Listener<>& callback);
    /// Adds the ids by which the services know this player, for requests about the player's data.
    void RegisterUserIdentifiers(JsonObject& identifiers) const;
    /// For the rest of this run: nothing more is sent, and the events that wait are dropped.
    virtual void Stop();
    /// The system's answer to the request of KESUserDeviceInfo.
    void OnDeviceAdvertisingId(const std::string& advertisingId);

    /// The parameters that every Treasure Data event carries.
    virtual void PopulateAllTreasureDataParameters(JsonObject& /*params*/) {}
    /// Called once, when Firebase is ready.
    virtual void ReportFirebaseUserProperties() {}

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

protected:
    void OnCreated() override;
    /// Fills `activeProviders`, and calls back when they are ready.
    virtual void InitializeProviders(Listener<> onInitialized) = 0;

    bool HasStopped() const { return hasStopped; }

    std::vector<KESIAnalyticsProvider*> activeProviders; // owned by the subclass

private:
    void OnAfterInitialized();

    bool hasStopped = false;
    bool isInitialized = false;
    WaitingQueue<KESAnalyticsEventPtr, QUEUE_LIMIT - 1> queuedEvents;
    std::vector<Listener<>> waitingOnInit;
};

} // namespace vorpex

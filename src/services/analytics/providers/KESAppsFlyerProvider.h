#pragma once

#include "platform/base/Listener.h"
#include "services/analytics/KESIAnalyticsProvider.h"
#include "services/analytics/WaitingQueue.h"

namespace vorpex
{

/// Sends events to the attribution service, which tells which advertisement brought a player. Events wait
/// until the service has started and the player's cross-app id is settled. Until that id has been reported
/// once, the start is delayed, so that the advertising service has time to learn it.
class KESAppsFlyerProvider : public KESIAnalyticsProvider, public Referable
{
public:
    static constexpr float APPS_FLYER_SDK_START_DELAY_SECONDS = 7; // of game time

    struct Options {
        std::string developerKey; // without one the provider stays idle
        int minSecondsBetweenSessions = 30;
        bool wasVQIDEventSent = false; // in an earlier run
    };
    /// `argOnReady` is called when the service has started, perhaps within this call.
    KESAppsFlyerProvider(Options argOptions, Listener<> argOnReady);

    /// False once the service has started, and when it never will.
    bool IsStarting() const { return !isInitialized && !providerDisabled && !options.developerKey.empty(); }
    bool appsFlyerVQIDEventSent() const { return options.wasVQIDEventSent; }
    /// Empty while the service isn't running.
    std::string GetAppsFlyerId() const;

    void LogEventIfSupported(const KESAnalyticsEventPtr& event) override;
    void DoUpdate(const KESTimeVals&) override {} // the delay is a timer
    void RegisterUserIdentifiers(JsonObject& identifiers) const override;
    void FireDailyEvent(const std::string& eventName);
    /// An empty id settles that there is none.
    void SetAppsFlyerCustomerUserId(const std::string& id);
    /// The kill switch, for the rest of the run.
    void DisableAnalytics();

private:
    void StartSDK();
    void RequestCustomerUserId();
    void LogAppsFlyerOneTimeEventForVQID();
    bool CanSend() const { return isInitialized && isUserIdSet && !providerDisabled; }
    void SendQueuedEvents();

    Options options;
    Listener<> onReady;
    WaitingQueue<std::shared_ptr<const KESIAppsFlyerEvent>, 100> appsFlyerEventQueue;
    bool isInitialized = false;
    bool isUserIdSet = false;
    bool providerDisabled = false;
};

} // namespace vorpex

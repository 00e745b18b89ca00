#pragma once

#include "framework/analytics/DOVConversionValueAnalytics.h"
#include "services/analytics/KESAnalyticsManager.h"

#include <memory>

namespace vorpex
{

class KESAppsFlyerProvider;
class KESFirebaseAnalyticsProvider;
class KESFlurryAnalyticsProvider;
class KESTreasureDataAnalyticsProvider;

/// The four providers that all our games use: their start, their switches, and the events of a player's first
/// days. Analytics is initialized once the advertising id is known and the attribution service is no longer
/// starting. The ad params can switch each provider off; that lasts until they switch it on again, also into
/// later runs. The services' keys are the settings under `analytics`.
class DOVStandardAnalyticsManager : public KESAnalyticsManager
{
public:
    DOVStandardAnalyticsManager();
    ~DOVStandardAnalyticsManager() override;
    static Ref<DOVStandardAnalyticsManager> dovInstance()
    {
        return dynamic_cast<DOVStandardAnalyticsManager*>(instance.Get());
    }

    DOVConversionValueAnalytics& conversionAnalytics() { return *_conversionAnalytics; }
    /// Passes a counter to `conversionAnalytics`. In a scene without this manager, nothing is sent.
    static void LogConversionValue(DOVConversionEventType type, int value);

    /// Fetches a link that counts a click for an advertiser. Unless the player limits tracking, the
    /// advertising id takes the place of "device_id=device_id".
    static void TriggerAttributionUrl(std::string link);

    // Empty while they are unknown.
    static const std::string& treasureDataUdid();
    std::string treasureDataSessionId() const;

    void OnAppPause();
    void OnAppResume();
    /// Applies the ad params' kill switches.
    void HandleAdParamsReady();
    void Stop() override;

    void PopulateAllTreasureDataParameters(JsonObject& params) override;
    void DoFirstUpdate() override;
    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void Describe(FieldVisitor& fields) override;

protected:
    /// Subscribes to the events of the game's other managers. Called once, in the first update.
    virtual void RegisterGameSystemAnalytics() = 0;
    virtual std::unique_ptr<DOVConversionValueAnalytics> CreateConversionAnalytics() const;

    void OnCreated() override;
    void OnDestroyed() override;
    void InitializeProviders(Listener<> onInitialized) override;

    // Made when first wanted, and kept when switched off.
    std::unique_ptr<KESFlurryAnalyticsProvider> flurryDataProvider;
    std::unique_ptr<KESFirebaseAnalyticsProvider> firebaseAnalyticsProvider;
    std::unique_ptr<KESAppsFlyerProvider> appsFlyerProvider;
    std::unique_ptr<KESTreasureDataAnalyticsProvider> treasureDataProvider;

    bool flurryDataEnabled = true;
    bool firebaseAnalyticsEnabled = true;
    bool appsFlyerEnabled = true;
    bool treasureDataEnabled = true;

private:
    // Each adds or removes its provider, as the switch says.
    void ApplyFlurrySwitch();
    void ApplyFirebaseSwitch();
    void ApplyAppsFlyerSwitch();
    void ApplyTreasureDataSwitch();
    void SetProviderActive(KESIAnalyticsProvider* provider, bool isActive);

    void HandleAdvertisingId(const std::string& advertisingId);
    void CompleteInitializationIfReady();
    void FireDueDailyEvent();

    struct DailyAttribution {
        std::string eventName;
        int dayQty = 0; // calendar days since the installation
        bool hasBeenSent = false;
    };
    std::vector<DailyAttribution> dailyEvents;

    float uploadEventsEverySecs = 15;
    int appsFlyerMinTimeBetweenSessions = 30; // seconds

    std::unique_ptr<DOVConversionValueAnalytics> _conversionAnalytics;
    Listener<> onProvidersInitialized; // empty once it was called
    bool ranProviderInit = false;      // the advertising id has arrived
    bool hasRegisteredGameSystems = false;
    bool wasVQIDEventSent = false; // as last saved
    int eventSequence = 0;
};

} // namespace vorpex

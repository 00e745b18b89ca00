#pragma once

#include "platform/base/Listener.h"
#include "services/analytics/KESIAnalyticsProvider.h"
#include "services/analytics/providers/TreasureDataSessions.h"

#include <vector>

namespace vorpex
{

/// Turns events into records of the event-data service, and has them uploaded in batches. One session of the
/// service is one stretch in the foreground.
class KESTreasureDataAnalyticsProvider : public KESIAnalyticsProvider
{
public:
    static constexpr std::string_view TREASURE_DATA_EVENT_NAME_COLUMN = "td_session_event";

    /// Read anew for each record. A null value leaves the column out.
    struct Column {
        std::string name;
        std::function<Json()> getter;
    };
    struct Options {
        std::string writeKey;
        std::string database;
        std::string table;
        float sendQueueDelay = 15; // seconds from a record to the upload
        bool appendsModelInformation = true;
        std::vector<Column> alwaysAddParameters;
    };
    explicit KESTreasureDataAnalyticsProvider(Options argOptions);

    void LogEventIfSupported(const KESAnalyticsEventPtr& event) override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void RegisterUserIdentifiers(JsonObject& identifiers) const override;

    void StartSession();
    void EndSession();
    void OnAppPause() { EndSession(); }
    void OnAppResume() { StartSession(); }
    const std::string& GetCurentTreasureDataSession() const { return sessions.currentSessionID; }
    const std::string& previousTDSessionId() const { return sessions.previousSessionID; }
    DateTime previousTDSessionDate() const { return sessions.previousSessionDate; }
    DateTime firstTDSessionDate() const { return sessions.firstSessionDate; }
    void SerializeTreasureDataToPrefs() const { sessions.Save(); }

    /// The service's id of this player. Empty before there is a provider, and once it is disabled.
    static const std::string& GetTreasureDataUdid();
    /// Calls back once: with the id when it is known, or with an empty text when the provider is disabled.
    static void GetTreasureDataUdidAsync(const Listener<const std::string&>& callback);
    /// The kill switch, for the rest of the run.
    static void AnalyticsDisabled();
    /// For a new run within one process.
    static void Reset();

private:
    Options options;
    TreasureDataSessions sessions;
    float currQueueTime = 0; // seconds until the upload; 0 or less when none is due
};

} // namespace vorpex

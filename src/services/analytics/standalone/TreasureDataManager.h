#pragma once

#include "platform/base/Json.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"
#include "services/analytics/WaitingQueue.h"
#include "services/analytics/providers/TreasureDataSessions.h"

namespace vorpex
{

class EventDataService;

/// The event-data service for a scene without an analytics manager. It does nothing until it is initialized,
/// and then uploads at a fixed interval. The key is the setting `analytics.treasureDataKey`.
class TreasureDataManager : public Component
{
public:
    static constexpr float START_FLUSH_INTERVAL = 3; // seconds

    using PopulatePlayerDataDictionaryDel = Listener<JsonObject&>;
    struct TDEvent {
        std::string databaseName;
        std::string tableName;
        JsonObject parameters;
        Listener<> onSuccess;
        Listener<const std::string&> onError;
    };

    float eventFlushInterval = 15; // seconds

    TreasureDataManager() { RequestFrames(); }

    /// The populator adds to every record.
    void Initialize(const std::string& database, const std::string& table,
                    PopulatePlayerDataDictionaryDel populator, bool appendModel, bool appendLocale);
    void StartSession(const std::string& database, const std::string& table);
    /// Before the initialization, the newest records wait. Null values are left out.
    void LogEvent(TDEvent event);

    void RestartFlushTimer() { eventFlushTimer = eventFlushInterval; }
    /// Only ever postpones the upload.
    void ResetFlushTimeTo(float seconds) { eventFlushTimer = std::max(eventFlushTimer, seconds); }

    const std::string& UserId();
    void LoadData() { sessions.Load(); }
    void SaveData() const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnFrame(float seconds) override;

private:
    /// Starts the service on first use.
    EventDataService& Service();

    bool isServiceStarted = false;
    bool isInitialized = false;
    float eventFlushTimer = 0; // seconds until the upload
    PopulatePlayerDataDictionaryDel dataPopulator;
    WaitingQueue<TDEvent, 100> cachedEvents;
    std::string userId;
    TreasureDataSessions sessions;
};

} // namespace vorpex

/*
 * Records events with the event-data service and uploads them on a repeating timer. Events that
 * come before Initialize wait in a queue, which Initialize empties through LogEvent once a session
 * has begun. Service starts the service on first use, so the user id can be asked for earlier.
 */
#include "services/analytics/standalone/TreasureDataManager.h"

#include "core/containers/DictionaryExtensions.h"
#include "core/containers/KESLogger.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/MainThread.h"
#include "platform/device/Settings.h"
#include "platform/scene/Describe.h"
#include "platform/services/Services.h"

namespace vorpex
{

VORPEX_COMPONENT(TreasureDataManager);

void TreasureDataManager::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, eventFlushInterval);
}

EventDataService& TreasureDataManager::Service()
{
    EventDataService& service = *Services::Current().eventData;
    // The exchange sets the flag and returns its old value, so the start happens once, even with
    // an empty key.
    if (!std::exchange(isServiceStarted, true)) {
        const std::string key = Settings::Shared().Text("analytics.treasureDataKey");
        if (key.empty())
            KESLogger::LogError("Treasure Data API key is not set!");
        service.Start(key);
    }
    return service;
}

const std::string& TreasureDataManager::UserId()
{
    // Only an id that isn't empty is kept; until then each call asks the service again.
    if (userId.empty())
        userId = Service().UserId();
    return userId;
}

void TreasureDataManager::Initialize(const std::string& database, const std::string& table,
                                     PopulatePlayerDataDictionaryDel populator, bool appendModel,
                                     bool appendLocale)
{
    using enum EventDataService::Column;
    // Stored first, because LogEvent calls it for the waiting events below.
    dataPopulator = std::move(populator);
    EventDataService& service = Service();
    for (const auto column : {AppInformation, RecordId, EventDataService::Column::UserId})
        service.AppendColumn(column);
    service.AppendUploadTime("server_upload_time");
    service.RetryFailedUploads();
    if (appendModel)
        service.AppendColumn(ModelInformation);
    if (appendLocale)
        service.AppendColumn(Locale);

    // Must be set before the loop below. Otherwise LogEvent would put each event back into the
    // queue and the loop would never end.
    isInitialized = true;
    StartSession(database, table);
    service.TrackAppLifecycle();
    while (!cachedEvents.IsEmpty())
        LogEvent(cachedEvents.TakeOldest());
    service.Upload();
    eventFlushTimer = START_FLUSH_INTERVAL;
}

void TreasureDataManager::StartSession(const std::string& database, const std::string& table)
{
    Service().StartSession(database, table);
    sessions.KeepCurrentAsPrevious();
    sessions.Begin(Service().SessionId());
}

void TreasureDataManager::LogEvent(TDEvent event)
{
    // The event waits without the populator's values; they are added when it is sent, and so are
    // those of that moment.
    if (!isInitialized)
        return cachedEvents.Add(std::move(event));
    dataPopulator(event.parameters);
    // Runs after the populator, so that its null values are removed too.
    DictionaryExtensions::RemoveNullValues(event.parameters);
    // The callbacks are copied, because the event is gone when the answer comes.
    const auto onDone = [onSuccess = event.onSuccess, onError = event.onError](const std::string& error) {
        // On a thread of the library.
        if (error.empty())
            AnswerLater(onSuccess);
        else
            AnswerLater(onError, error);
    };
    Service().AddRecord(event.databaseName, event.tableName, event.parameters, onDone);
}

void TreasureDataManager::OnFrame(float seconds)
{
    if (!isInitialized)
        return;
    eventFlushTimer -= seconds;
    if (eventFlushTimer > 0)
        return;
    Service().Upload();
    // The full interval starts anew, without carrying over the overshoot: the first upload by
    // timer comes after 3 seconds, the next 15 seconds later by default.
    RestartFlushTimer();
}

void TreasureDataManager::SaveData() const
{
    sessions.Save();
    // Save only sets the values in the store, so they are flushed here.
    KeyValueStore::Shared().Flush();
}

} // namespace vorpex

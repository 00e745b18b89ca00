/*
 * Turns events into records and delays the upload, so that records close together share one batch.
 * LogEventIfSupported adds the record and starts a countdown, and DoUpdate uploads when it runs
 * out. The player's id and the disabled flag belong to the process and not to an instance, so
 * callers can ask for the id before a provider exists.
 */
#include "services/analytics/providers/KESTreasureDataAnalyticsProvider.h"

#include "core/containers/KESLogger.h"
#include "platform/services/Services.h"

#include <utility>

namespace vorpex
{
namespace
{

struct TreasureDataUser {
    std::string treasureDataUUID;
    bool providerDisabled = false;
    std::vector<Listener<const std::string&>> waitingOnTreasureDataId;
};
TreasureDataUser treasureDataUser;

void SettleUserId(const std::string& id)
{
    treasureDataUser.treasureDataUUID = id;
    // The list is emptied before the calls. Each callback thus runs once, and one that asks for
    // the id again can't change the list during the loop.
    for (const auto& callback : std::exchange(treasureDataUser.waitingOnTreasureDataId, {}))
        callback(id);
}

} // namespace

KESTreasureDataAnalyticsProvider::KESTreasureDataAnalyticsProvider(Options argOptions)
    : options(std::move(argOptions))
{
    if (options.writeKey.empty())
        KESLogger::LogError("Treasure Data API key is not set!");
    EventDataService& service = *Services::Current().eventData;
    service.Start(options.writeKey);
    // While the id is empty the callbacks keep waiting, since an empty answer means that the
    // provider is disabled.
    if (const std::string id = service.UserId(); !id.empty())
        SettleUserId(id);

    service.AppendColumn(EventDataService::Column::AppInformation);
    service.AppendColumn(EventDataService::Column::RecordId);
    service.AppendColumn(EventDataService::Column::UserId);
    service.AppendUploadTime("server_upload_time");
    service.RetryFailedUploads();
    if (options.appendsModelInformation)
        service.AppendColumn(EventDataService::Column::ModelInformation);

    // Loaded before the session starts, so that Begin sees the stored first date and sets a new
    // one only if there is none.
    sessions.Load();
    StartSession();
    service.TrackAppLifecycle();
}

void KESTreasureDataAnalyticsProvider::LogEventIfSupported(const KESAnalyticsEventPtr& event)
{
    const auto* own = dynamic_cast<const KESITreasureDataEvent*>(event.get());
    if (!own)
        return;
    JsonObject record{{std::string(TREASURE_DATA_EVENT_NAME_COLUMN), own->tdEventName()}};
    for (const Column& column : options.alwaysAddParameters)
        if (!column.name.empty() && column.getter)
            if (Json value = column.getter(); !value.IsNull())
                record[column.name] = std::move(value);
    // The event fills the record last, when the name and the common columns are already in it.
    own->FillTreasureDataParams(record);

    // A running countdown isn't restarted, so a steady stream of events can't put off the upload.
    // With a delay of 15, records at 0 and 10 seconds both go out at about 15.
    if (currQueueTime <= 0)
        currQueueTime = options.sendQueueDelay;
    Services::Current().eventData->AddRecord(options.database, options.table, record, {});
}

void KESTreasureDataAnalyticsProvider::DoUpdate(const KESTimeVals& timeVals)
{
    if (currQueueTime <= 0)
        return;
    currQueueTime -= timeVals.deltaRealTime;
    if (currQueueTime <= 0)
        Services::Current().eventData->Upload();
}

void KESTreasureDataAnalyticsProvider::RegisterUserIdentifiers(JsonObject& identifiers) const
{
    if (!GetTreasureDataUdid().empty())
        identifiers["TDUUID"] = GetTreasureDataUdid();
}

void KESTreasureDataAnalyticsProvider::StartSession()
{
    EventDataService& service = *Services::Current().eventData;
    service.StartSession(options.database, options.table);
    std::string id = service.SessionId();
    if (id != sessions.currentSessionID) // after a short pause the service may go on with the same session
        sessions.KeepCurrentAsPrevious();
    // If the id is unchanged, this only renews the current session's date.
    sessions.Begin(std::move(id));
}

void KESTreasureDataAnalyticsProvider::EndSession()
{
    Services::Current().eventData->EndSession(options.database, options.table);
}

const std::string& KESTreasureDataAnalyticsProvider::GetTreasureDataUdid()
{
    return treasureDataUser.treasureDataUUID;
}

void KESTreasureDataAnalyticsProvider::GetTreasureDataUdidAsync(const Listener<const std::string&>& callback)
{
    if (treasureDataUser.providerDisabled || !GetTreasureDataUdid().empty())
        callback(GetTreasureDataUdid());
    else
        treasureDataUser.waitingOnTreasureDataId.push_back(callback);
}

void KESTreasureDataAnalyticsProvider::AnalyticsDisabled()
{
    // Set before the callbacks run, so that one which asks again is answered at once and not put
    // on the list.
    treasureDataUser.providerDisabled = true;
    SettleUserId("");
}

void KESTreasureDataAnalyticsProvider::Reset()
{
    // Callbacks that still wait are dropped without an answer.
    treasureDataUser = {};
}

} // namespace vorpex

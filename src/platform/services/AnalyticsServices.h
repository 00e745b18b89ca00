// The three services that events are sent to.
#pragma once

#include "platform/base/Json.h"
#include "platform/base/Listener.h"
#include "platform/services/EventParameters.h"

#include <string>

namespace vorpex
{

/// Stores records in tables and uploads them in batches.
class EventDataService
{
public:
    virtual ~EventDataService() = default;
    virtual void Start(const std::string& writeKey) = 0;
    /// Added to every record by the service itself.
    enum class Column { AppInformation, RecordId, UserId, ModelInformation, Locale };
    virtual void AppendColumn(Column column) = 0;
    virtual void AppendUploadTime(const std::string& columnName) = 0;
    virtual void RetryFailedUploads() = 0;
    /// The service writes records of its own when the app is installed, opened and updated.
    virtual void TrackAppLifecycle() = 0;

    virtual void StartSession(const std::string& database, const std::string& table) = 0;
    virtual void EndSession(const std::string& database, const std::string& table) = 0;
    virtual std::string SessionId() const = 0;
    virtual std::string UserId() const = 0;

    /// Takes a copy of the record. The error is empty when it was stored. Answers on any thread.
    virtual void AddRecord(const std::string& database, const std::string& table, const JsonObject& record,
                           Listener<const std::string& /*error*/> onDone) = 0;
    virtual void Upload() = 0;
    /// Takes nothing more, and forgets the records that still wait for their upload.
    virtual void Stop() = 0;
};

/// Takes events while a session is active.
class SessionAnalyticsService
{
public:
    virtual ~SessionAnalyticsService() = default;
    enum class Location { Reported, Withheld };
    virtual void StartSession(const std::string& key, Location location) = 0;
    virtual bool IsSessionActive() const = 0;
    /// False when the event wasn't recorded.
    virtual bool Log(const std::string& event, const EventParameters& parameters) = 0;
    /// Whether the player forbids the sale of personal data.
    virtual void SetSaleOptOut(bool isOptedOut) = 0;
    virtual void Stop() = 0;
};

/// Takes events and the player's properties, and can be switched off.
class AppAnalyticsService
{
public:
    virtual ~AppAnalyticsService() = default;
    virtual void SetCollecting(bool isCollecting) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void AllowAdPersonalization(bool isAllowed) = 0;
    /// Forgets what was collected about this player.
    virtual void ResetData() = 0;
    virtual void Log(const std::string& event, const EventParameters& parameters) = 0;
    /// An empty id when there is none. Answers on any thread.
    virtual void RequestInstanceId(Listener<const std::string&> onAnswer) = 0;
};

} // namespace vorpex

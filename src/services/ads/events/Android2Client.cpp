/*
 * Forwards event calls to the platform's single EventUploadService, which is looked up anew on
 * each call. Settings pass straight through, while listeners, sessions, events and uploads are
 * dropped silently until InitVQES has opened the service. Because the open state is static, one
 * client's InitVQES opens or closes the way for the others too.
 */
#include "services/ads/events/Android2Client.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/services/Services.h"

#include <stdexcept>

namespace vorpex
{

static EventUploadService& EventService()
{
    return *Services::Current().eventUpload;
}

void Android2Client::SetEndpoint(const std::string& endpoint)
{
    EventService().SetEndpoint(endpoint);
}

void Android2Client::SetLogging(bool enabled)
{
    EventService().SetLogging(enabled);
}

void Android2Client::EnableAutoUploadEvents(int maxCacheSize)
{
    EventService().EnableAutoUpload(maxCacheSize);
}

bool Android2Client::IsAutoUploadEventsEnabled() const
{
    return EventService().IsAutoUploadEnabled();
}

void Android2Client::InitVQES(const std::string& database, const std::string& table,
                              const std::string& applicationName)
{
    // The result replaces the earlier state, so a failed second call shuts off a service that had
    // been open.
    isOpen = EventService().Open(database, table, applicationName);
    if (!isOpen)
        LogWarning("VQES: InitVQES() FAILED");
}

void Android2Client::SetCallback(IVQES_Listener& listener)
{
    if (!isOpen)
        return;
    // The function holds a bare reference, so the listener itself is handed over beside it.
    const auto report = [&listener](bool hasSucceeded) {
        hasSucceeded ? listener.FireEventDidSuccess() : listener.FireEventDidFail();
    };
    EventService().SetUploadListener({listener, report});
}

void Android2Client::AddEvent(const JsonObject& events, const std::string& table)
{
    if (!isOpen)
        return;
    // The values are checked before the event is passed on, so one null, array or object rejects
    // the whole event. While the service is closed, the return above comes first and nothing is
    // thrown.
    for (const auto& [key, value] : events)
        if (!value.AsText() && !value.IsNumber() && !value.AsBool())
            throw std::invalid_argument("The event service takes no value of the kind of \"" + key + "\".");
    EventService().AddEvent(table, events);
}

void Android2Client::StartSession(const std::string& table)
{
    // Session tables go out in lower case, "Scores" as "scores", whereas AddEvent passes its table
    // unchanged.
    if (isOpen)
        EventService().StartSession(ToLowerAscii(table));
}

void Android2Client::EndSession(const std::string& table)
{
    if (isOpen)
        EventService().EndSession(ToLowerAscii(table));
}

void Android2Client::UploadEvents()
{
    if (isOpen)
        EventService().Upload();
}

} // namespace vorpex

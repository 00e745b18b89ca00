/*
 * Gives the game one object for the event service: calls go on to the owned client, and upload
 * results come back as two callback lists. InitVQES must come before sessions, events and uploads,
 * since the client drops these while the service is closed. The control registers itself as the
 * listener during that call.
 */
#pragma once

#include "core/containers/CallbackList.h"
#include "services/ads/events/Android2Client.h"

#include <memory>

namespace vorpex
{

/// The door to the maker's own event service. The bubble game sends nothing through it.
class VQESControl : public Referable, public IVQES_Listener
{
public:
    // A second control takes the first one's place in GetInstance.
    VQESControl() { _instance = *this; }
    /// The control that was made last.
    static Ref<VQESControl> GetInstance() { return _instance; }

    // Raised on the service's threads.
    CallbackList<> eventSentSuccess;
    CallbackList<> eventSentFail;

    void SetEndpoint(const std::string& endpoint) { _ctrl->SetEndpoint(endpoint); }
    void SetLogging(bool enabled) { _ctrl->SetLogging(enabled); }
    void EnableAutoUploadEvents(int maxCacheSize) { _ctrl->EnableAutoUploadEvents(maxCacheSize); }
    bool IsAutoUploadEventsEnabled() const { return _ctrl->IsAutoUploadEventsEnabled(); }
    void InitVQES(const std::string& database, const std::string& table, const std::string& applicationName)
    {
        _ctrl->InitVQES(database, table, applicationName);
        // Has to follow InitVQES, because the client ignores a listener while the service is
        // closed. After a failed start the control is therefore not registered, and a later
        // successful InitVQES makes up for it.
        SetCallback(*this);
    }
    void SetCallback(IVQES_Listener& listener) { _ctrl->SetCallback(listener); }
    void AddEvent(const JsonObject& events, const std::string& table) { _ctrl->AddEvent(events, table); }
    void StartSession(const std::string& table) { _ctrl->StartSession(table); }
    void EndSession(const std::string& table) { _ctrl->EndSession(table); }
    void UploadEvents() { _ctrl->UploadEvents(); }

    // Subscribers run directly on the calling thread, with no hop to the main thread, so they must
    // do their own switching.
    void FireEventDidSuccess() override { eventSentSuccess(); }
    void FireEventDidFail() override { eventSentFail(); }

private:
    static inline Ref<VQESControl> _instance;
    std::unique_ptr<IVQES_Client> _ctrl = std::make_unique<Android2Client>();
};

} // namespace vorpex

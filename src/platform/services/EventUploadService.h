#pragma once

#include "platform/base/Json.h"
#include "platform/base/Listener.h"

#include <string>

namespace vorpex
{

/// The maker's own event service: keeps events in tables on the device, and uploads them.
class EventUploadService
{
public:
    virtual ~EventUploadService() = default;

    virtual void SetEndpoint(const std::string& address) = 0;
    virtual void SetLogging(bool isOn) = 0;
    /// Uploads by itself whenever this many events wait.
    virtual void EnableAutoUpload(int maxCacheSize) = 0;
    virtual bool IsAutoUploadEnabled() const = 0;

    /// Must have answered true before the calls below.
    virtual bool Open(const std::string& database, const std::string& table, const std::string& appName) = 0;
    /// Hears whether each upload succeeded, from any thread.
    virtual void SetUploadListener(Listener<bool> onUploaded) = 0;
    virtual void AddEvent(const std::string& table, const JsonObject& event) = 0;
    virtual void StartSession(const std::string& table) = 0;
    virtual void EndSession(const std::string& table) = 0;
    virtual void Upload() = 0;
};

} // namespace vorpex

/*
 * Separates the callers of the event service from its platform side. Calls go down through
 * IVQES_Client, and the outcome of an upload comes back through the IVQES_Listener given to
 * SetCallback. The inactive client takes the same calls and does nothing, so a caller needs no
 * platform check.
 */
#pragma once

#include "platform/base/Json.h"

#include <string>

namespace vorpex
{

/// Hears how uploads end, on the service's threads.
class IVQES_Listener
{
public:
    virtual ~IVQES_Listener() = default;
    // Carries no event or table, so a listener can't tell which upload has ended.
    virtual void FireEventDidSuccess() = 0;
    virtual void FireEventDidFail() = 0;
};

/// The maker's event service on one platform, behind VQESControl.
class IVQES_Client
{
public:
    virtual ~IVQES_Client() = default;
    virtual void SetEndpoint(const std::string& endpoint) = 0;
    virtual void SetLogging(bool enabled) = 0;
    virtual void EnableAutoUploadEvents(int maxCacheSize) = 0;
    virtual bool IsAutoUploadEventsEnabled() const = 0;
    // Returns nothing, so a caller can't learn from this call whether the service was opened.
    virtual void InitVQES(const std::string& database, const std::string& table,
                          const std::string& applicationName) = 0;
    /// The listener must be a Referable.
    virtual void SetCallback(IVQES_Listener& listener) = 0;
    virtual void AddEvent(const JsonObject& events, const std::string& table) = 0;
    virtual void StartSession(const std::string& table) = 0;
    virtual void EndSession(const std::string& table) = 0;
    virtual void UploadEvents() = 0;
};

/// For platforms without the service.
class InactiveVqes_Client : public IVQES_Client
{
public:
    void SetEndpoint(const std::string&) override {}
    void SetLogging(bool) override {}
    void EnableAutoUploadEvents(int) override {}
    // Stays false even after EnableAutoUploadEvents, which is ignored here.
    bool IsAutoUploadEventsEnabled() const override { return false; }
    void InitVQES(const std::string&, const std::string&, const std::string&) override {}
    // The listener is dropped and hears neither success nor failure, so nothing may wait for
    // either.
    void SetCallback(IVQES_Listener&) override {}
    void AddEvent(const JsonObject&, const std::string&) override {}
    void StartSession(const std::string&) override {}
    void EndSession(const std::string&) override {}
    void UploadEvents() override {}
};

} // namespace vorpex

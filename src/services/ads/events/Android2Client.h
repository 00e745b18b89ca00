#pragma once

#include "services/ads/events/IVQES_Client.h"

namespace vorpex
{

/// Drives the platform's EventUploadService. Until InitVQES has succeeded, only the settings have an effect.
class Android2Client : public IVQES_Client
{
public:
    void SetEndpoint(const std::string& endpoint) override;
    void SetLogging(bool enabled) override;
    void EnableAutoUploadEvents(int maxCacheSize) override;
    bool IsAutoUploadEventsEnabled() const override;
    void InitVQES(const std::string& database, const std::string& table,
                  const std::string& applicationName) override;
    void SetCallback(IVQES_Listener& listener) override;
    /// Throws std::invalid_argument for a value that is no text, number or bool.
    void AddEvent(const JsonObject& events, const std::string& table) override;
    void StartSession(const std::string& table) override;
    void EndSession(const std::string& table) override;
    void UploadEvents() override;

private:
    static inline bool isOpen = false; // there is one service for all clients
};

} // namespace vorpex

#pragma once

#include "platform/base/ListenerList.h"
#include "platform/services/EventParameters.h"

#include <string>
#include <vector>

namespace vorpex
{

/// Tells which advertisement brought a player.
class AttributionService
{
public:
    virtual ~AttributionService() = default;
    virtual void Initialize(const std::string& developerKey, const std::string& appId) = 0;
    /// Partners that get nothing; "all" for every one.
    virtual void SetSharingFilter(const std::vector<std::string>& partners) = 0;
    virtual void SetCustomerId(const std::string& id) = 0;
    virtual void SetMinimumSecondsBetweenSessions(int seconds) = 0;
    virtual void Start() = 0;
    virtual void Stop() = 0;
    virtual bool IsStopped() const = 0;
    virtual void Send(const std::string& event, const EventParameters& parameters) = 0;
    virtual std::string Id() const = 0;
    virtual void WriteLog(const std::string& tag, const std::string& text) = 0;

    // What led to the installation, and to this start of the app; or why that isn't known. From any thread.
    ListenerList<const std::string&> onConversionData;
    ListenerList<const std::string&> onConversionDataFailed;
    ListenerList<const std::string&> onAppOpenAttribution;
    ListenerList<const std::string&> onAppOpenAttributionFailed;
};

} // namespace vorpex

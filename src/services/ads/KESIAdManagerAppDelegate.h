#pragma once

#include "services/ads/sdk/AdEventArgs.h"

namespace vorpex
{

/// What the ad manager asks of the app.
class KESIAdManagerAppDelegate
{
public:
    virtual ~KESIAdManagerAppDelegate() = default;
    virtual bool IsRunningOnTablet() const = 0;
    virtual bool IsAudioEnabled() const = 0;
    virtual void LogAdCrashData(const KESAdCrashDataEventArgs& data) = 0;
    /// Empty for none.
    virtual std::string GetDebugAdParamUrl() const = 0;
};

} // namespace vorpex

#pragma once

#include "services/ads/KESIAdManagerAppDelegate.h"
#include "services/analytics/KESFirebaseCrashlytics.h"

namespace vorpex
{

/// Attaches what the advertising library knows to crash reports. A game answers the two other questions.
class DOVStandardAdManagerAppDelegate : public KESIAdManagerAppDelegate
{
public:
    void LogAdCrashData(const KESAdCrashDataEventArgs& data) override
    {
        KESFirebaseCrashlytics::SetCustomKey(data.key, data.value);
    }
    std::string GetDebugAdParamUrl() const override { return {}; }
};

} // namespace vorpex

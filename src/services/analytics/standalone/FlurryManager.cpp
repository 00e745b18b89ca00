#include "services/analytics/standalone/FlurryManager.h"

#include "platform/device/Settings.h"
#include "platform/scene/Describe.h"
#include "platform/services/Services.h"

namespace vorpex
{

namespace
{
VORPEX_COMPONENT(FlurryManager);
} // namespace

void FlurryManager::OnStarted()
{
    Services::Current().sessionAnalytics->StartSession(Settings::Shared().Text("analytics.flurryKey"),
                                                       SessionAnalyticsService::Location::Withheld);
}

bool FlurryManager::LogEvent(const std::string& argName, EventParameters argParameters)
{
    return flurryEventQueue.SendOrKeep(argName, std::move(argParameters));
}

bool FlurryManager::LogEvent(const std::string& argName, const std::string& argKey,
                             const std::string& argValue)
{
    return LogEvent(argName, {{argKey, argValue}});
}

void FlurryManager::SetDataSaleOptOut(bool argIsOptedOut)
{
    Services::Current().sessionAnalytics->SetSaleOptOut(argIsOptedOut);
}

} // namespace vorpex

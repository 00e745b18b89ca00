/*
 * Starts a Flurry session with the key from the settings, and sends events through a queue that is
 * retried every frame. Events logged before the session is active wait there.
 */
#include "services/analytics/standalone/FlurryManager.h"

#include "platform/device/Settings.h"
#include "platform/scene/Describe.h"
#include "platform/services/Services.h"

namespace vorpex
{

VORPEX_COMPONENT(FlurryManager);

void FlurryManager::OnStarted()
{
    Services::Current().sessionAnalytics->StartSession(Settings::Shared().Text("analytics.flurryKey"),
                                                       SessionAnalyticsService::Location::Withheld);
}

bool FlurryManager::LogEvent(const std::string& name, EventParameters parameters)
{
    return flurryEventQueue.SendOrKeep(name, std::move(parameters));
}

bool FlurryManager::LogEvent(const std::string& name, const std::string& key, const std::string& value)
{
    // The braces make a set with one parameter, which selects the overload above.
    return LogEvent(name, {{key, value}});
}

void FlurryManager::SetDataSaleOptOut(bool isOptedOut)
{
    Services::Current().sessionAnalytics->SetSaleOptOut(isOptedOut);
}

} // namespace vorpex

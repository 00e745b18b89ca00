/*
 * Opens a Flurry session and turns each event with the Flurry interface into a name and a limited
 * set of parameters. The queue does the sending, and each update retries what waits there.
 */
#include "services/analytics/providers/KESFlurryAnalyticsProvider.h"

#include "core/containers/KESLogger.h"
#include "platform/services/Services.h"

namespace vorpex
{

KESFlurryAnalyticsProvider::KESFlurryAnalyticsProvider(const std::string& flurryKey)
{
    Services::Current().sessionAnalytics->StartSession(flurryKey,
                                                       SessionAnalyticsService::Location::Reported);
}

bool KESFlurryAnalyticsProvider::IsSessionActive() const
{
    return Services::Current().sessionAnalytics->IsSessionActive();
}

void KESFlurryAnalyticsProvider::LogEventIfSupported(const KESAnalyticsEventPtr& event)
{
    const auto* own = dynamic_cast<const KESIFlurryEvent*>(event.get());
    if (!own)
        return;
    EventParameters parameters;
    own->FillFlurryParameters(parameters);

    constexpr std::size_t MAXIMUM_COUNT = 10;
    // Logged before the cut, so that the message gives the full count.
    if (parameters.size() > MAXIMUM_COUNT)
        KESLogger::LogErrorFormat(
            "[AnalyticsFlurry] Flurry event: {0} has too many parameters: {1}. Dropping excess!",
            own->flurryEventName(), parameters.size());
    // Each pass drops the first parameter in the container's order: of 13, three go and ten
    // remain.
    while (parameters.size() > MAXIMUM_COUNT)
        parameters.erase(parameters.begin());
    queuedEvents.SendOrKeep(own->flurryEventName(), std::move(parameters));
}

} // namespace vorpex

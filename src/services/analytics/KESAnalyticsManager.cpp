/*
 * Takes in analytics events and hands them to the active providers. The first update starts the
 * providers; until they call back, events wait in a bounded queue. Then the queue is emptied
 * through the same `LogEvent` that callers use, and waiting callbacks run. `Stop` ends delivery
 * for good.
 */
#include "services/analytics/KESAnalyticsManager.h"

#include "core/device/AndroidServices.h"
#include "core/device/KESUserDeviceInfo.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "platform/base/TypeName.h"
#include "services/analytics/KESFirebaseCrashlytics.h"

namespace vorpex
{

void KESAnalyticsManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    // Bound to `instance`, so the id goes to the object that is registered as the singleton.
    KESUserDeviceInfo::SetAdvertisingIdReceiver(Bind<&KESAnalyticsManager::OnDeviceAdvertisingId>(*instance));
}

void KESAnalyticsManager::DoFirstUpdate()
{
    if (!isInitialized)
        InitializeProviders(Bind<&KESAnalyticsManager::OnAfterInitialized>(*this));
}

void KESAnalyticsManager::OnAfterInitialized()
{
    // Must come before the loop: otherwise `LogEvent` would put each event back into the queue,
    // and the loop would not end.
    isInitialized = true;
    while (!queuedEvents.IsEmpty())
        LogEvent(queuedEvents.TakeOldest());
    // The list is emptied before the calls, so a callback that registers another does not change
    // the vector being walked. The new one runs at once, as the flag is already set.
    for (const Listener<>& callback : std::exchange(waitingOnInit, {}))
        callback();
}

void KESAnalyticsManager::DoUpdate(const KESTimeVals& timeVals)
{
    for (KESIAnalyticsProvider* provider : activeProviders)
        provider->DoUpdate(timeVals);
}

void KESAnalyticsManager::LogEvent(const KESAnalyticsEventPtr& event)
{
    if (!event || hasStopped)
        return;
    if (!isInitialized)
        return queuedEvents.Add(event);

    // Through this reference `typeid` yields the event's concrete class, which the error message
    // names.
    const KESIAnalyticsEvent& logged = *event;
    // The try block surrounds the whole loop, so an exception ends delivery of this event but does
    // not reach the caller.
    try {
        for (KESIAnalyticsProvider* provider : activeProviders)
            provider->LogEventIfSupported(event);
    } catch (const std::exception& error) {
        KESLogger::LogErrorFormat("KESAnalytics.LogEvent() - Unable to log Analytic: {0} Reason: {1}",
                                  ReplaceAll(TypeName(typeid(logged)), "::", "+"), error.what());
        KESLogger::LogException(error);
    }
    // Written even if a provider threw. An event that waited gets its breadcrumb on delivery, not
    // when it was queued.
    KESFirebaseCrashlytics::Log("[Analytics]: " + BreadcrumbNameOf(logged));
}

void KESAnalyticsManager::Stop()
{
    hasStopped = true;
    // Only the pointers go; the subclass still owns the providers. Callbacks in `waitingOnInit`
    // are kept.
    activeProviders.clear();
    queuedEvents = {};
}

void KESAnalyticsManager::RegisterCallbackOnInitialization(const Listener<>& callback)
{
    if (isInitialized)
        callback();
    else if (!Contains(waitingOnInit, callback))
        waitingOnInit.push_back(callback);
}

void KESAnalyticsManager::RegisterUserIdentifiers(JsonObject& identifiers) const
{
    for (const KESIAnalyticsProvider* provider : activeProviders)
        provider->RegisterUserIdentifiers(identifiers);
}

void KESAnalyticsManager::OnDeviceAdvertisingId(const std::string& advertisingId)
{
    const bool isTrackingLimited = AndroidServices::Current().IsLimitAdTrackingEnabled();
    const std::string id = advertisingId.empty() ? "00000000-0000-0000-0000-000000000000" : advertisingId;
    // The system says whether tracking is limited, while the flag passed on says the opposite.
    KESUserDeviceInfo::HandleAdvertisingIdInitiallyFetched(id, !isTrackingLimited, "");
}

} // namespace vorpex

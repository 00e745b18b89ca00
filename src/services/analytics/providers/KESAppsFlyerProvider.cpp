/*
 * Holds events back until the attribution service has started and the player's id is settled, then
 * sends them oldest first. The constructor leads to StartSDK, at once or through a timer. StartSDK
 * asks for the id, and the answer reaches SetAppsFlyerCustomerUserId at once or later. Both
 * methods end by draining the queue, since either condition may be the last one met.
 */
#include "services/analytics/providers/KESAppsFlyerProvider.h"

#include "core/app/KESAppManager.h"
#include "core/time/KESTimers.h"
#include "platform/services/Services.h"
#include "services/ads/KESAdManager.h"
#include "services/analytics/KESAnalyticsEventBases.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"

namespace vorpex
{
namespace
{

void SendToAppsFlyer(const KESIAppsFlyerEvent& event)
{
    EventParameters parameters;
    event.FillAppsFlyerParams(parameters);
    Services::Current().attribution->Send(event.appsFlyerEventName(), parameters);
}

/// The game has no use for the service's findings; they only go to its log.
void LogAttributionFindings(AttributionService& service, KESAppsFlyerProvider& owner)
{
    const auto writeAs = [&](const char* tag) -> Listener<const std::string&> {
        return {owner, [&service, tag](const std::string& text) { service.WriteLog(tag, text); }};
    };
    service.onConversionData.Set(writeAs("didReceiveConversionData"));
    service.onConversionDataFailed.Set(writeAs("didReceiveConversionDataWithError"));
    service.onAppOpenAttribution.Set(writeAs("onAppOpenAttribution"));
    service.onAppOpenAttributionFailed.Set(writeAs("onAppOpenAttributionFailure"));
}

} // namespace

KESAppsFlyerProvider::KESAppsFlyerProvider(Options argOptions, Listener<> argOnReady)
    : options(std::move(argOptions)), onReady(std::move(argOnReady))
{
    // Without a key isInitialized stays false, so events pile up to the queue's limit and none is
    // sent.
    if (options.developerKey.empty())
        return;
    if (options.wasVQIDEventSent)
        StartSDK();
    else
        std::make_shared<KESCountdownTimer>(APPS_FLYER_SDK_START_DELAY_SECONDS,
                                            Bind<&KESAppsFlyerProvider::StartSDK>(*this))
            ->Start();
}

void KESAppsFlyerProvider::StartSDK()
{
    // The kill switch may have been used while the timer ran.
    if (providerDisabled)
        return;
    AttributionService& service = *Services::Current().attribution;
    // The listeners are set before the service starts, so that an early finding has a receiver.
    LogAttributionFindings(service, *this);
    service.Initialize(options.developerKey,
                       KESAppManager::instance ? KESAppManager::instance->GetAppStoreID() : "");
    service.SetSharingFilter({KESUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut() ? "all" : ""});
    // An id that is already known is set before the start. CanSend is still false then, so the
    // one-time event joins the end of the queue and goes out with the last call of this method.
    RequestCustomerUserId();
    service.Start();
    service.SetMinimumSecondsBetweenSessions(options.minSecondsBetweenSessions);

    // Set before onReady, so that a callback which asks for the AppsFlyer id gets it.
    isInitialized = true;
    onReady();
    SendQueuedEvents();
}

void KESAppsFlyerProvider::RequestCustomerUserId()
{
    const Ref<KESAdManager> ads = KESAdManager::instance;
    const std::string id = ads ? ads->GetVQXID() : "";
    // Waiting makes sense only while ads are enabled and the id may still come. Otherwise the
    // empty id is passed on to settle the matter, or the queued events would wait for good.
    if (id.empty() && ads && ads->AreAdsEnabled())
        ads->onVQXIDCached += Bind<&KESAppsFlyerProvider::SetAppsFlyerCustomerUserId>(*this);
    else
        SetAppsFlyerCustomerUserId(id);
}

void KESAppsFlyerProvider::SetAppsFlyerCustomerUserId(const std::string& id)
{
    // Set first, because the one-time event below asks CanSend, which reads it.
    isUserIdSet = true;
    if (!id.empty() && !providerDisabled) {
        Services::Current().attribution->SetCustomerId(id);
        LogAppsFlyerOneTimeEventForVQID();
    }
    SendQueuedEvents();
}

void KESAppsFlyerProvider::LogAppsFlyerOneTimeEventForVQID()
{
    if (options.wasVQIDEventSent)
        return;
    const auto event = std::make_shared<KESAppsFlyerEventBase>("VQID_Set");
    if (CanSend())
        SendToAppsFlyer(*event); // ahead of the events that waited for the id
    else
        appsFlyerEventQueue.Add(event);
    // Set when the event is sent or queued, so that a second id in this run doesn't report it
    // again.
    options.wasVQIDEventSent = true;
}

void KESAppsFlyerProvider::LogEventIfSupported(const KESAnalyticsEventPtr& event)
{
    if (auto own = std::dynamic_pointer_cast<const KESIAppsFlyerEvent>(event))
        appsFlyerEventQueue.Add(std::move(own));
    SendQueuedEvents();
}

void KESAppsFlyerProvider::SendQueuedEvents()
{
    while (CanSend() && !appsFlyerEventQueue.IsEmpty())
        SendToAppsFlyer(*appsFlyerEventQueue.TakeOldest());
}

void KESAppsFlyerProvider::FireDailyEvent(const std::string& eventName)
{
    LogEventIfSupported(std::make_shared<KESAppsFlyerEventBase>(eventName));
}

std::string KESAppsFlyerProvider::GetAppsFlyerId() const
{
    // The disabled flag is checked too, because isInitialized stays true after the kill switch.
    return isInitialized && !providerDisabled ? Services::Current().attribution->Id() : "";
}

void KESAppsFlyerProvider::RegisterUserIdentifiers(JsonObject& identifiers) const
{
    if (const std::string id = GetAppsFlyerId(); !id.empty())
        identifiers["AppsFlyerId"] = id;
}

void KESAppsFlyerProvider::DisableAnalytics()
{
    AttributionService& service = *Services::Current().attribution;
    // Before the start there is nothing to stop; the flag alone then makes StartSDK return early.
    if (isInitialized && !service.IsStopped())
        service.Stop();
    providerDisabled = true;
}

} // namespace vorpex

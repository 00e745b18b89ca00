/*
 * Queues events until Firebase is ready, then logs them in the order they came.
 * OnFirebaseInitialized runs straight from the constructor or later through a listener; it sets
 * the permissions, has the user properties reported, asks for the instance id and drains the
 * queue. The disabled flag is static, so it holds for every instance and can be set before one
 * exists.
 */
#include "services/analytics/providers/KESFirebaseAnalyticsProvider.h"

#include "core/remote/KESFirebaseHandler.h"
#include "platform/device/MainThread.h"
#include "platform/services/Services.h"
#include "services/analytics/KESAnalyticsEventBases.h"
#include "services/analytics/KESAnalyticsManager.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"

namespace vorpex
{

KESFirebaseAnalyticsProvider::KESFirebaseAnalyticsProvider()
{
    if (KESFirebaseHandler::isFirebaseInitialized())
        OnFirebaseInitialized();
    else
        KESFirebaseHandler::AddOnFirebaseInitializedListener(
            Bind<&KESFirebaseAnalyticsProvider::OnFirebaseInitialized>(*this));
}

void KESFirebaseAnalyticsProvider::OnFirebaseInitialized()
{
    AppAnalyticsService& service = *Services::Current().appAnalytics;
    // Both permissions are set even when the provider is disabled, so that the service itself is
    // told to stay off. That is why the early return comes only after them.
    service.SetCollecting(!providerDisabled);
    service.AllowAdPersonalization(!providerDisabled &&
                                   !KESUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut());
    if (KESAnalyticsManager::instance)
        KESAnalyticsManager::instance->ReportFirebaseUserProperties();
    if (providerDisabled)
        return;
    GetInstanceIdAsync({*this, [this](const std::string& id) { instanceId = id; }});
    SendQueuedEvents();
}

void KESFirebaseAnalyticsProvider::LogEventIfSupported(const KESAnalyticsEventPtr& event)
{
    if (auto own = std::dynamic_pointer_cast<const KESIFirebaseAnalyticsEvent>(event))
        firebaseAnalyticsEventQueue.Add(std::move(own));
    SendQueuedEvents();
}

void KESFirebaseAnalyticsProvider::SendQueuedEvents()
{
    // Events that can't go out stay queued; beyond 100 the oldest is dropped.
    if (providerDisabled || !KESFirebaseHandler::isFirebaseInitialized())
        return;
    while (!firebaseAnalyticsEventQueue.IsEmpty()) {
        const auto event = firebaseAnalyticsEventQueue.TakeOldest();
        EventParameters parameters;
        event->FillFirebaseAnalyticsParams(parameters);
        Services::Current().appAnalytics->Log(event->firebaseAnalyticsEventName(), parameters);
    }
}

void KESFirebaseAnalyticsProvider::RegisterUserIdentifiers(JsonObject& identifiers) const
{
    // The id is empty until the service has answered, and then the entry is left out.
    if (!instanceId.empty())
        identifiers["GFBAppInstanceID"] = instanceId;
}

void KESFirebaseAnalyticsProvider::FireDailyEvent(const std::string& eventName)
{
    LogEventIfSupported(std::make_shared<KESFirebaseAnalyticsEventBase>(eventName));
}

void KESFirebaseAnalyticsProvider::GetInstanceIdAsync(Listener<const std::string&> callback)
{
    // The callback is captured by value, since the answer may come after this method has returned.
    Services::Current().appAnalytics->RequestInstanceId(
        [callback](const std::string& id) { AnswerLater(callback, id); });
}

void KESFirebaseAnalyticsProvider::DisableAnalytics()
{
    providerDisabled = true;
    // The service is told directly, because a static method has no provider to go through.
    Services::Current().appAnalytics->SetCollecting(false);
    Services::Current().appAnalytics->AllowAdPersonalization(false);
}

} // namespace vorpex

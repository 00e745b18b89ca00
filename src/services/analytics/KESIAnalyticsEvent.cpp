/*
 * Sends each logged event to an optional observer and then to the analytics manager. It also
 * derives from an event the name used for breadcrumbs, and from a JSON value the text for services
 * that take only texts.
 */
#include "services/analytics/KESIAnalyticsEvent.h"

#include "platform/base/Format.h"
#include "services/analytics/KESAnalyticsManager.h"

#include <utility>

namespace vorpex
{
namespace
{

AnalyticsObserver analyticsObserver;

} // namespace

void LogAnalyticsEvent(const KESAnalyticsEventPtr& event)
{
    // The observer sees the event even if there is no manager, or if the manager queues or ignores
    // it.
    if (event && analyticsObserver)
        analyticsObserver(*event);
    if (KESAnalyticsManager::instance)
        KESAnalyticsManager::instance->LogEvent(event);
}

AnalyticsObserver SetAnalyticsObserver(AnalyticsObserver observer)
{
    return std::exchange(analyticsObserver, std::move(observer));
}

std::string BreadcrumbNameOf(const KESIAnalyticsEvent& event)
{
    // The interfaces inherit the event base virtually, so `static_cast` cannot go down to them.
    // The first match wins: an event for Firebase and AppsFlyer gives its Firebase name.
    if (const auto* firebase = dynamic_cast<const KESIFirebaseAnalyticsEvent*>(&event))
        return firebase->firebaseAnalyticsEventName();
    if (const auto* treasureData = dynamic_cast<const KESITreasureDataEvent*>(&event))
        return treasureData->tdEventName();
    if (const auto* flurry = dynamic_cast<const KESIFlurryEvent*>(&event))
        return flurry->flurryEventName();
    if (const auto* appsFlyer = dynamic_cast<const KESIAppsFlyerEvent*>(&event))
        return appsFlyer->appsFlyerEventName();
    return "Unnamed_Event";
}

std::string ParameterText(const Json& value)
{
    if (const bool* isTrue = value.AsBool())
        return ToText(*isTrue);
    // Texts are returned as they are, because `Write` would put them in JSON quotes. Null becomes
    // an empty text instead of "null"; numbers, arrays and objects are written as JSON.
    return value.IsNull() || value.AsText() ? value.TextOr("") : value.Write();
}

} // namespace vorpex

// Analytics events, and the one call that logs them. An event reaches the services whose interfaces it
// implements.
#pragma once

#include "platform/base/Json.h"
#include "platform/services/EventParameters.h"

#include <concepts>
#include <functional>
#include <memory>
#include <string>

namespace vorpex
{

/// Parameters are filled when a provider delivers the event, which may be seconds after it was logged, and
/// for each provider anew. So an event keeps copies of whatever may be gone by then.
class KESIAnalyticsEvent
{
public:
    virtual ~KESIAnalyticsEvent() = default;
};

using KESAnalyticsEventPtr = std::shared_ptr<const KESIAnalyticsEvent>;

class KESIFlurryEvent : public virtual KESIAnalyticsEvent
{
public:
    virtual const std::string& flurryEventName() const = 0;
    virtual void FillFlurryParameters(EventParameters& params) const = 0;
};

class KESITreasureDataEvent : public virtual KESIAnalyticsEvent
{
public:
    virtual const std::string& tdEventName() const = 0;
    /// The values reach the service with their kinds: numbers stay numbers.
    virtual void FillTreasureDataParams(JsonObject& params) const = 0;
};

class KESIFirebaseAnalyticsEvent : public virtual KESIAnalyticsEvent
{
public:
    virtual const std::string& firebaseAnalyticsEventName() const = 0;
    virtual void FillFirebaseAnalyticsParams(EventParameters& params) const = 0;
};

class KESIAppsFlyerEvent : public virtual KESIAnalyticsEvent
{
public:
    virtual const std::string& appsFlyerEventName() const = 0;
    virtual void FillAppsFlyerParams(EventParameters& params) const = 0;
};

/// Hands the event to the analytics manager. In a scene without one, nothing is sent.
void LogAnalyticsEvent(const KESAnalyticsEventPtr& event);

/// `LogAnalyticsEvent(BubbleAnalyticEvents::PopupShown("Results"));`
template <std::derived_from<KESIAnalyticsEvent> Event> void LogAnalyticsEvent(Event event)
{
    LogAnalyticsEvent(KESAnalyticsEventPtr(std::make_shared<Event>(std::move(event))));
}

/// For tests: sees each event as it is logged. Returns the observer that was there before.
using AnalyticsObserver = std::function<void(const KESIAnalyticsEvent&)>;
AnalyticsObserver SetAnalyticsObserver(AnalyticsObserver observer);

/// The event's name at the first service that it reaches, in the order Firebase, Treasure Data, Flurry,
/// AppsFlyer.
std::string BreadcrumbNameOf(const KESIAnalyticsEvent& event);

/// A value for the services that take texts only: "12", "1.5", "True"; empty for null.
std::string ParameterText(const Json& value);

} // namespace vorpex

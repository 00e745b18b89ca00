/*
 * Records analytics events by taking the place of the current observer, keeping the one it
 * displaced and putting that back at the end. Collect turns each event at once into a name, texts
 * and parameters, so the event object itself isn't kept. Take empties the record, while Names and
 * Last leave it as it is.
 */
#include "support/LoggedEvents.h"

#include "platform/base/Text.h"
#include "services/analytics/KESAnalyticsManager.h"

#include <utility>

namespace vorpex
{

LoggedEvents::LoggedEvents()
    : previous(SetAnalyticsObserver([this](const KESIAnalyticsEvent& event) { Collect(event); }))
{
}

LoggedEvents::~LoggedEvents()
{
    SetAnalyticsObserver(previous);
}

void LoggedEvents::Collect(const KESIAnalyticsEvent& event)
{
    Event& collected = events.emplace_back(Event{BreadcrumbNameOf(event)});
    // The casts are independent, so an event of several kinds fills them all. Flurry and AppsFlyer
    // share one set of texts.
    if (const auto* flurry = dynamic_cast<const KESIFlurryEvent*>(&event))
        flurry->FillFlurryParameters(collected.texts);
    if (const auto* appsFlyer = dynamic_cast<const KESIAppsFlyerEvent*>(&event))
        appsFlyer->FillAppsFlyerParams(collected.texts);
    if (const auto* treasureData = dynamic_cast<const KESITreasureDataEvent*>(&event)) {
        // Out of the event's sight, the manager adds no common parameters, and doesn't count this fill.
        const Ref<KESAnalyticsManager> manager = std::exchange(KESAnalyticsManager::instance, nullptr);
        treasureData->FillTreasureDataParams(collected.tdParams);
        KESAnalyticsManager::instance = manager;
    }
}

std::vector<std::string> LoggedEvents::Names() const
{
    std::vector<std::string> names;
    for (const Event& event : events)
        names.push_back(event.name);
    return names;
}

std::vector<std::string> LoggedEvents::Take()
{
    std::vector<std::string> lines;
    // The list is emptied before the loop, so the next call begins with what is logged after this
    // one.
    for (const Event& event : std::exchange(events, {})) {
        std::vector<std::string> values;
        for (const auto& [key, text] : event.texts)
            values.push_back(text);
        if (values.empty())
            for (const auto& [key, value] : event.tdParams)
                values.push_back(ParameterText(value));
        lines.push_back(values.empty() ? event.name : event.name + ": " + Join(values, ", "));
    }
    return lines;
}

// Searches from the back, so the latest of several namesakes wins. The reference points into the
// list: don't use it after another event or Take.
const LoggedEvents::Event& LoggedEvents::Last(std::string_view name) const
{
    for (auto event = events.rbegin(); event != events.rend(); ++event)
        if (event->name == name)
            return *event;
    throw std::runtime_error("No event " + std::string(name) + " was logged.");
}

} // namespace vorpex

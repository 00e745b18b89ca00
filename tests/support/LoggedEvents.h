// The analytics events that the code under test logs.
#pragma once

#include "services/analytics/KESIAnalyticsEvent.h"

#include <string>
#include <vector>

namespace vorpex
{

/// Collects events as long as it lives, at the moment they are logged, with or without an analytics manager.
/// For what the services receive in the end, see ReceivedEvents.h.
///
///     LoggedEvents events;
///     popup->Dismiss();
///     EXPECT_THAT(events.Take(), ElementsAre("PopupClicked: Results, Next"));
class LoggedEvents
{
public:
    struct Event {
        std::string name;
        EventParameters texts; // for Flurry or AppsFlyer
        JsonObject tdParams;   // without those that are common to all events
    };

    LoggedEvents();
    ~LoggedEvents();
    LoggedEvents(const LoggedEvents&) = delete;

    std::vector<std::string> Names() const;
    /// Each event's name and the values of its texts, or else of its Treasure Data parameters. Forgets them.
    std::vector<std::string> Take();
    /// Throws when there is none of this name.
    const Event& Last(std::string_view name) const;

private:
    void Collect(const KESIAnalyticsEvent& event);

    std::vector<Event> events;
    AnalyticsObserver previous;
};

} // namespace vorpex

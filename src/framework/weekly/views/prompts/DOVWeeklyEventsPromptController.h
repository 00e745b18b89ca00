// The popup that tells of an event's beginning and end, and of a blocked level.
#pragma once

#include "framework/weekly/views/prompts/WeeklyEventsPromptBase.h"

namespace vorpex
{

struct WeeklyEventsPromptContent {
    std::string titleText;
    std::string mainText;
    std::string playButtonText; // empty: no such button
    std::string closeButtonText;
    std::string image; // a name below "Images"; empty: the event's badge
    bool showTimer = false;
    const DOVWeeklyEventDefinition* eventDefinition = nullptr;
    std::optional<DateTime> eventStart; // for the badge's year; empty: the current event's
    Listener<> onPlayButtonPressed;
    Listener<> onCloseButtonPressed;
    Listener<> viewWasShown;
    bool showPlayButtonDecoration = false; // the sign of a video
};

/// Never dismisses itself: the buttons' actions do. When a new event begins, the prompt announces that one.
class DOVWeeklyEventsPromptController : public WeeklyEventsPromptBase
{
public:
    /// Call it once, before the popup is shown.
    void Configure(const WeeklyEventsPromptContent& content);

    void ViewWillBeShown() override;
    void ViewWasShown() override { viewWasShown(); }
    void ViewWillBeDismissed() override;

private:
    void UpdateWeeklyEventPromptInfo();

    Listener<> viewWasShown;
};

} // namespace vorpex

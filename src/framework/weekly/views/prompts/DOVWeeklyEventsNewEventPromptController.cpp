/*
 * Fills the prompt each time it is about to be shown, and logs when it is seen and which button is
 * pressed. Play hands over to the callback and leaves the prompt open, while close dismisses it.
 */
#include "framework/weekly/views/prompts/DOVWeeklyEventsNewEventPromptController.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/weekly/DOVWeeklyEventsAnalyticsEvents.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVWeeklyEventsNewEventPromptController);

void DOVWeeklyEventsNewEventPromptController::ViewWillBeShown()
{
    WeeklyEventsPromptBase::ViewWillBeShown();
    // Done on each showing and not once, so a prompt that was kept names the event that is current
    // now.
    AnnounceCurrentEvent();
    // Bound to the method and not to the stored callback, so SetOnPlayButtonPressed still takes
    // effect after the buttons are set up.
    ForEachLayout(&Elements::SetupPlayButton, LocStringExtentions::Get(LocKey::DOV_PLAY_NOW),
                  Bind<&DOVWeeklyEventsNewEventPromptController::OnPlayButtonPressed>(*this));
    ForEachLayout(&Elements::SetupCloseButton, LocStringExtentions::Get(LocKey::DOV_TRY_LATER),
                  Bind<&DOVWeeklyEventsNewEventPromptController::OnCloseButtonPressed>(*this));
}

void DOVWeeklyEventsNewEventPromptController::ViewWasShown()
{
    using namespace DOVWeeklyEventsAnalyticsEvents;
    LogAnalyticsEvent(DOVWeeklyEventsPopupShown(WEEKLY_EVENT_FIRST_PROMPT));
}

void DOVWeeklyEventsNewEventPromptController::OnPlayButtonPressed()
{
    using namespace DOVWeeklyEventsAnalyticsEvents;
    onPlayButtonPressedCallback();
    LogAnalyticsEvent(DOVWeeklyEventsPopupClicked(WEEKLY_EVENT_FIRST_PROMPT, WEEKLY_EVENT_PROMPT_PLAY_NOW));
}

void DOVWeeklyEventsNewEventPromptController::OnCloseButtonPressed()
{
    using namespace DOVWeeklyEventsAnalyticsEvents;
    Dismiss();
    LogAnalyticsEvent(DOVWeeklyEventsPopupClicked(WEEKLY_EVENT_FIRST_PROMPT, WEEKLY_EVENT_PROMPT_TRY_LATER));
}

} // namespace vorpex

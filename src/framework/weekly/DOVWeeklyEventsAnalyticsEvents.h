// What the weekly events report. Names, keys and values are a contract with the reports.
#pragma once

#include "services/analytics/FixedEvents.h"

namespace vorpex::DOVWeeklyEventsAnalyticsEvents
{

// Popups.
inline constexpr const char* WEEKLY_EVENT_FIRST_PROMPT = "ObjectiveEventFirstPrompt";
// New stands before ObjectiveEvent here, while the coming soon prompt has its own words after it.
// The reports know the exact text, so such differences have to stay.
inline constexpr const char* WEEKLY_EVENT_NEW_EVENT_PROMPT = "NewObjectiveEventPrompt";
inline constexpr const char* WEEKLY_EVENT_COMING_SOON_PROMPT = "ObjectiveEventComingSoonPrompt";
// This value and the next have no Prompt at the end, although the names of their constants do. The
// value cannot be worked out from the constant's name.
inline constexpr const char* WEEKLY_EVENT_ENDING_SOON_PROMPT = "ObjectiveEventEndingSoon";
inline constexpr const char* WEEKLY_EVENT_ENDED_PROMPT = "ObjectiveEventHasEnded";
inline constexpr const char* WEEKLY_EVENT_BLOCKER_PROMPT = "NoAvailableObjectiveLevel";
inline constexpr const char* WEEKLY_EVENT_PROGRESSION_SAVED_PROMPT = "ObjectiveEventBadgeProgressionSaved";
// Here the order is EventObjective, with an underscore before the reason. A filter on the
// beginning ObjectiveEvent would miss this popup and the next one.
inline constexpr const char* WEEKLY_EVENT_TRY_AGAIN_NO_MOVES = "EventObjectiveTryAgain_NoMoreMove";
inline constexpr const char* WEEKLY_EVENT_FAILED = "EventObjectiveFailed";

// The prompts' buttons.
inline constexpr const char* WEEKLY_EVENT_PROMPT_PLAY_NOW = "PlayNow";
inline constexpr const char* WEEKLY_EVENT_PROMPT_NOT_NOW = "NotNow";
inline constexpr const char* WEEKLY_EVENT_PROMPT_TRY_NOW = "TryNow";
inline constexpr const char* WEEKLY_EVENT_PROMPT_TRY_LATER = "TryLater";
inline constexpr const char* WEEKLY_EVENT_PROMPT_CLOSE = "Close";
// Upper and lower case are part of the value: Ok is not the same answer as OK.
inline constexpr const char* WEEKLY_EVENT_PROMPT_OK = "Ok";
inline constexpr const char* WEEKLY_EVENT_PROMPT_AWESOME = "Awesome";
inline constexpr const char* WEEKLY_EVENT_PROMPT_UNLOCK_LEVELS = "UnlockLevels";
inline constexpr const char* WEEKLY_EVENT_GO_BACK = "GoBack";
inline constexpr const char* WEEKLY_EVENT_OBJECTIVE_RETRY = "Retry";
inline constexpr const char* WEEKLY_EVENT_OBJECTIVE_NEW_DEAL = "NewDeal";
inline constexpr const char* WEEKLY_EVENT_DO_NOT_SHOW_AGAIN = "DoNotShowAgain";

// Events.
inline constexpr const char* WEEKLY_EVENT_PLAYFIELD_BUTTON_CLICK = "ObjectiveEventButtonInGameClick";
inline constexpr const char* WEEKLY_EVENT_PLAY_MENU_BUTTON_CLICK = "ObjectiveEventButtonInMenuClick";
inline constexpr const char* WEEKLY_EVENT_MAP_SHOWN = "ObjectiveEventMapShown";
// This click and the other map clicks after it have no struct with a built-in name. The caller
// hands the constant to one of the map button structs.
inline constexpr const char* WEEKLY_EVENT_MAP_BADGES_BUTTON_CLICK = "ObjectiveEventBadgesButtonClick";
inline constexpr const char* WEEKLY_EVENT_MAP_PLAY_CLICK = "ObjectiveEventMapClickPlay";
inline constexpr const char* WEEKLY_EVENT_MAP_HOME_CLICK = "ObjectiveEventMapClickMenu";
inline constexpr const char* WEEKLY_EVENT_MAP_NODE_CLICK = "ClickedObjectiveEventCurrentLevelNode";
inline constexpr const char* WEEKLY_EVENT_MAP_UNLOCK_EVENTS_CLICK = "ClickedUnlockEventsButton";
inline constexpr const char* WEEKLY_EVENT_PROGRESS = "ObjectiveEventProgress";
inline constexpr const char* WEEKLY_EVENT_COMPLETE = "ObjectiveEventComplete";

// The video that opens a blocked level.
namespace RVRewardType
{

// These lower-case values say object_event, not objective_event, and have to keep that spelling.
inline constexpr const char* WEEKLY_EVENT_FREE_DEALS = "free_object_event_deals";
}
namespace GameLocation
{

// The two places from which the video can be reported, kept in a namespace of their own so that a
// place is not mistaken for a reward.
inline constexpr const char* WEEKLY_EVENT_OBJECT_EVENT_LEVEL_START = "object_event_level_start";
inline constexpr const char* WEEKLY_EVENT_MORE_DEALS_PROMPT = "object_event_more_deals_prompt";

} // namespace GameLocation

// Binds the name in the constructor, so that callers cannot send it under another one. It adds no
// parameters itself, and the same holds for the other structs without constructor arguments.
struct DOVWeeklyEventsProgress : KESFlurryTdEventBase {
    DOVWeeklyEventsProgress() : KESFlurryTdEventBase(WEEKLY_EVENT_PROGRESS) {}
};
struct DOVWeeklyEventsComplete : KESFlurryTdEventBase {
    DOVWeeklyEventsComplete() : KESFlurryTdEventBase(WEEKLY_EVENT_COMPLETE) {}
};
struct DOVWeeklyEventsPlayfieldButtonPressed : KESFlurryTdEventBase {
    DOVWeeklyEventsPlayfieldButtonPressed() : KESFlurryTdEventBase(WEEKLY_EVENT_PLAYFIELD_BUTTON_CLICK) {}
};
struct DOVWeeklyEventsSagaMapShown : KESFlurryTdEventBase {
    DOVWeeklyEventsSagaMapShown() : KESFlurryTdEventBase(WEEKLY_EVENT_MAP_SHOWN) {}
};
struct DOVWeeklyEventsMenuButtonPressed : KESFlurryTdEventBase {
    DOVWeeklyEventsMenuButtonPressed() : KESFlurryTdEventBase(WEEKLY_EVENT_PLAY_MENU_BUTTON_CLICK) {}
};
// One type for several map buttons: the caller chooses the event name, which should be one of the
// map click constants above.
struct DOVWeeklyEventsSagaMapButtonClicked : KESFlurryTdEventBase {
    explicit DOVWeeklyEventsSagaMapButtonClicked(const std::string& argName) : KESFlurryTdEventBase(argName)
    {
    }
};

// Like the plain map button event, but with one fixed parameter. The flag is sent as the text True
// or False with a capital letter, not as a JSON boolean.
struct DOVWeeklyEventsSagaMapPlayButtonClicked : FixedFlurryTdEvent {
    DOVWeeklyEventsSagaMapPlayButtonClicked(const std::string& argName, bool hasRVIcon)
        : FixedFlurryTdEvent(argName, {{"parameter_if_has_rv_icon", hasRVIcon ? "True" : "False"}})
    {
    }
};

// All popups share the event name PopupShown and are told apart by the parameter. The popup
// constants above are therefore parameter values here, not event names.
struct DOVWeeklyEventsPopupShown : FixedFlurryTdEvent {
    explicit DOVWeeklyEventsPopupShown(const std::string& popupName)
        : FixedFlurryTdEvent("PopupShown", {{"parameter_popup_name", popupName}})
    {
    }
};

// Uses the same key for the popup's name as DOVWeeklyEventsPopupShown, so that showings and clicks
// can be matched. The option is the pressed button, for example PlayNow.
struct DOVWeeklyEventsPopupClicked : FixedFlurryTdEvent {
    DOVWeeklyEventsPopupClicked(const std::string& popupName, const std::string& popupOption)
        : FixedFlurryTdEvent("PopupClicked",
                             {{"parameter_popup_name", popupName}, {"parameter_popup_option", popupOption}})
    {
    }
};

} // namespace vorpex::DOVWeeklyEventsAnalyticsEvents

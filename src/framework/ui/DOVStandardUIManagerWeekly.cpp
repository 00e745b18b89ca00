// The part of the standard view stack that speaks of the weekly events.
#include "framework/ui/DOVStandardUIManager.h"

#include "core/containers/KESLogger.h"
#include "core/localization/LocKeys.h"
#include "core/time/KESUtilCalendar.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/weekly/DOVWeeklyEventsAnalyticsEvents.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"
#include "framework/weekly/views/DOVWeeklyEventsPlayfieldButtonController.h"
#include "framework/weekly/views/badges/DOVWeeklyEventsBadgesScreenController.h"
#include "framework/weekly/views/prompts/DOVWeeklyEventsPromptController.h"

namespace vorpex
{
namespace
{
namespace Weekly = DOVWeeklyEventsAnalyticsEvents;

/// What the reports hear of a prompt.
struct PromptReports {
    // The button callbacks keep a copy of this struct but not of the text, so these pointers must
    // stay valid for as long as the prompt can be answered.
    const char* name;
    const char* closeOption;
    const char* playOption = Weekly::WEEKLY_EVENT_PROMPT_PLAY_NOW;
    /// Then "shown" doesn't wait for the animation, and the play button is reported after its action.
    bool followActions = false;
    // Null sends no extra report. Otherwise this name goes out as a map button click, after the
    // play action and after the prompt's own click report.
    const char* eventAfterPlay = nullptr;

    void Shown() const { LogAnalyticsEvent(Weekly::DOVWeeklyEventsPopupShown(name)); }
    void Clicked(const char* option) const
    {
        LogAnalyticsEvent(Weekly::DOVWeeklyEventsPopupClicked(name, option));
    }
};

/// Adds to the content's play action what all prompts do: they report, and either button closes them.
void ShowWeeklyPrompt(DOVStandardUIManager& ui, const PromptReports& reports,
                      WeeklyEventsPromptContent content, AnswersTaps answersTaps = AnswersTaps::OnceSeen)
{
    // If the prompt can't be made, nothing is shown and nothing is reported.
    const Ref prompt = ui.InstantiateMultiLayoutUI<DOVWeeklyEventsPromptController>(
        ui.PrefabDefs().weeklyEventNewEventPromptPath);
    if (!prompt)
        return;
    // The initializer copies the content's own action into "play" before the assignment replaces
    // it; without that copy the new handler would call itself. The reports are captured by value
    // because the handler runs after this function has returned.
    content.onPlayButtonPressed = [prompt, reports, play = content.onPlayButtonPressed] {
        // Exactly one of the two click reports is sent: this one before the action, or the one
        // below after the action and the dismissal.
        if (!reports.followActions)
            reports.Clicked(reports.playOption);
        play();
        // The prompt is tested again because the action has just run other UI code, which may have
        // destroyed it.
        if (prompt)
            prompt->Dismiss();
        if (reports.followActions)
            reports.Clicked(reports.playOption);
        if (reports.eventAfterPlay)
            LogAnalyticsEvent(Weekly::DOVWeeklyEventsSagaMapButtonClicked(reports.eventAfterPlay));
    };
    // The closing button has no action of its own: the content's handler is replaced, not wrapped
    // as the play handler is.
    content.onCloseButtonPressed = [prompt, reports] {
        prompt->Dismiss();
        reports.Clicked(reports.closeOption);
    };
    // By default the view itself says when it was seen. With followActions this stays unset and
    // the report goes out right after ShowView, so a prompt is not reported twice.
    if (!reports.followActions)
        content.viewWasShown = [reports] { reports.Shown(); };
    // The handlers above must be in place by now, since this call hands the content to the prompt.
    prompt->Configure(content);
    ui.ShowView(*prompt, {.answersTaps = answersTaps});
    if (reports.followActions)
        reports.Shown();
}

} // namespace

// Prompts.

void DOVStandardUIManager::ShowWeeklyEventsNewEventPrompt()
{
    using enum LocKey;
    using LocStringExtentions::Format, LocStringExtentions::Get;
    const DOVWeeklyEventDefinition* event = DOVWeeklyEventsManager::instance->GetCurrentEventDefinition();
    // The conditions are tested when the button is pressed, not when the prompt is built, because
    // a deal may have started or the event may have been completed in between.
    const Listener<> play(*this, [this] {
        const Ref<DOVWeeklyEventsManager> events = DOVWeeklyEventsManager::instance;
        // With a deal in progress the press changes nothing here, but the wrapper in
        // ShowWeeklyPrompt still reports it and closes the prompt.
        if (!events || events->IsWeeklyEventsDealInProgress())
            return;
        // The play menu goes even when the event is completed; only the step on to the weekly
        // events is left out then.
        DismissPlayMenu();
        if (!events->eventCompleted())
            OnWeeklyEventsNewEventPromptTryNowPressed();
    });
    // The two values are the report name and the close option. The play option keeps its default,
    // and the reports don't follow the actions.
    ShowWeeklyPrompt(
        *this, {Weekly::WEEKLY_EVENT_FIRST_PROMPT, Weekly::WEEKLY_EVENT_PROMPT_TRY_LATER},
        {.titleText = Format(DOV_SPECIAL_EVENTS_POP_UP_ACTIVE_EVENT_TITLE, LocationNameOf(event)),
         .mainText = Format(DOV_WEEKLY_EVENTS_BEGIN_POPUP_BODY, LocationNameOf(event)),
         .playButtonText = Get(DOV_PLAY_NOW),
         .closeButtonText = Get(DOV_TRY_LATER),
         .showTimer = true,
         .eventDefinition = event,
         .onPlayButtonPressed = play});
}

void DOVStandardUIManager::ShowWeeklyEventsComingSoonPopup()
{
    using enum LocKey;
    using LocStringExtentions::Format, LocStringExtentions::Get;
    // The event is looked up by the date on which the delay ends, so the prompt names the coming
    // event and not the current one. The same date is printed in the text.
    const DateTime start = DOVWeeklyEventsManager::instance->EndOfDelay();
    const DOVWeeklyEventDefinition* event = DOVWeeklyEventsManager::instance->GetEventDefinitionByDate(start);
    // Both the definition and its resources are required. If either is missing, an error is logged
    // and no prompt appears.
    if (!event || !event->eventResources)
        return KESLogger::LogError("eventResources is not loaded for this week");
    // There is no play text and no play action, so closing is the one answer offered. The trailing
    // argument replaces the default of answering taps only once the prompt has been seen.
    ShowWeeklyPrompt(*this, {Weekly::WEEKLY_EVENT_COMING_SOON_PROMPT, Weekly::WEEKLY_EVENT_PROMPT_AWESOME},
                     {.titleText = Get(DOV_DEAL_OBJECTIVE_COMING_SOON_POPUP_HEADER),
                      .mainText = Format(DOV_DEAL_OBJECTIVE_COMING_SOON_POPUP_BODY, LocationNameOf(event),
                                         KESUtil::GetCultureAppropriateDateTimeString(start)),
                      .closeButtonText = Get(DOV_WEEKLY_EVENTS_COMING_SOON_BUTTON),
                      .eventDefinition = event},
                     AnswersTaps::Soon);
}

void DOVStandardUIManager::ShowEndEventPopup()
{
    using enum LocKey;
    using LocStringExtentions::Format, LocStringExtentions::Get;
    // One date does two jobs: it finds the definition of the event that has ended, and it goes
    // into the content as the event's start.
    const DateTime start = DOVWeeklyEventsManager::instance->EndedEventStartDate();
    const DOVWeeklyEventDefinition* event = DOVWeeklyEventsManager::instance->GetEventDefinitionByDate(start);
    // The prompt speaks of the ended event, but its play button leads through
    // ShowWeeklyEventsPopup to whatever holds now: the map, or the coming soon prompt while the
    // events are delayed.
    ShowWeeklyPrompt(*this, {Weekly::WEEKLY_EVENT_ENDED_PROMPT, Weekly::WEEKLY_EVENT_PROMPT_NOT_NOW},
                     {.titleText = Format(DOV_WEEKLY_EVENTS_ENDED_POPUP_HEADER, LocationNameOf(event)),
                      .mainText = Format(DOV_WEEKLY_EVENTS_ENDED_POPUP_BODY, LocationNameOf(event)),
                      .playButtonText = Get(DOV_PLAY_NOW),
                      .closeButtonText = Get(DOV_WEEKLY_EVENTS_NOT_NOW_BUTTON),
                      .eventDefinition = event,
                      .eventStart = start,
                      .onPlayButtonPressed =
                          Bind<&DOVStandardUIManager::OnWeeklyEventsNewEventPromptTryNowPressed>(*this)});
}

void DOVStandardUIManager::ShowWeeklyEventsEndingSoonPopup()
{
    using enum LocKey;
    using LocStringExtentions::Format, LocStringExtentions::Get;
    const DOVWeeklyEventDefinition* event = DOVWeeklyEventsManager::instance->GetCurrentEventDefinition();
    // The qualified name calls this class's own version of the method, even where a subclass
    // overrides it.
    const Listener<> play(*this,
                          [this] { DOVStandardUIManager::OnWeeklyEventsNewEventPromptTryNowPressed(); });
    // With followActions a press on play first opens the weekly events, then dismisses the prompt,
    // and only then reports the click. Reports sent by the opened view can therefore come before
    // it.
    ShowWeeklyPrompt(*this,
                     {.name = Weekly::WEEKLY_EVENT_ENDING_SOON_PROMPT,
                      .closeOption = Weekly::WEEKLY_EVENT_PROMPT_NOT_NOW,
                      .followActions = true},
                     {.titleText = Get(DOV_WEEKLY_EVENTS_ENDING_SOON_POPUP_HEADER),
                      .mainText = Format(DOV_WEEKLY_EVENTS_ENDING_SOON_POPUP_BODY, LocationNameOf(event)),
                      .playButtonText = Get(DOV_PLAY_NOW),
                      .closeButtonText = Get(DOV_GENERIC_NOT_NOW),
                      .showTimer = true,
                      .eventDefinition = event,
                      .onPlayButtonPressed = play});
}

void DOVStandardUIManager::ShowWeeklyEventSagaMapBlockerPopup(int unlockedLevel, AnswersTaps answersTaps)
{
    using enum LocKey;
    using LocStringExtentions::Format, LocStringExtentions::Get;
    // Bound through a member pointer, so a subclass that overrides a virtual handler gets the
    // call.
    const Listener<> unlock =
        Bind<&DOVStandardUIManager::OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed>(*this);
    // A press on play runs the unlock handler, dismisses the prompt, reports the unlock option and
    // last reports the map button click. No event definition is given; the picture comes from the
    // image path instead.
    ShowWeeklyPrompt(*this,
                     {.name = Weekly::WEEKLY_EVENT_BLOCKER_PROMPT,
                      .closeOption = Weekly::WEEKLY_EVENT_PROMPT_CLOSE,
                      .playOption = Weekly::WEEKLY_EVENT_PROMPT_UNLOCK_LEVELS,
                      .followActions = true,
                      .eventAfterPlay = Weekly::WEEKLY_EVENT_MAP_UNLOCK_EVENTS_CLICK},
                     {.titleText = Format(DOV_GENERAL_LEVEL_X, unlockedLevel),
                      .mainText = Get(DOV_WEEKLY_EVENTS_COME_BACK_TOMORROW_OR_WATCH_RV),
                      .playButtonText = Get(DOV_WEEKLY_EVENTS_POPUP_BLOCKER_WATCH_RV_BUTTON),
                      .closeButtonText = Get(DOV_CLOSE),
                      .image = DOVWeeklyEventsManager::instance->GetBlockerMessageBoxImagePath(),
                      .onPlayButtonPressed = unlock,
                      .showPlayButtonDecoration = true},
                     answersTaps);
}

void DOVStandardUIManager::OnWeeklyEventsNewEventPromptTryNowPressed()
{
    // The order counts: the menu is told to leave, its running out tween is brought to an end, and
    // then the popup opens. Opened earlier, the popup would meet a menu still on its way out.
    DismissPlayMenu();
    FinishCurrOutTweener();
    ShowWeeklyEventsPopup();
}

void DOVStandardUIManager::OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed()
{
    DOVWeeklyEventsManager::LogFeatureEnabledError("OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed");
}

void DOVStandardUIManager::ShowWeeklyEventsPopup()
{
    // During the delay this ends with the coming soon prompt, without the button sound and without
    // the map. The new event, ended and ending soon prompts all come through here when play is
    // pressed.
    if (DOVWeeklyEventsManager::instance->ShouldWeeklyEventsBeDelayed())
        return ShowWeeklyEventsComingSoonPopup();
    DOVAudioManager::Sounds().sagaMapPlayfieldButton.Play();
    ShowWeeklyEventSagaMap(false);
}

// After a failed objective.

DOVMessageBoxController* DOVStandardUIManager::ShowWeeklyEventDealObjectiveFailedPopup()
{
    using enum LocKey;
    using LocStringExtentions::Get;
    // Without a box nothing is shown or reported, and the caller gets null.
    DOVMessageBoxController* box = CreateMessageBox();
    if (!box)
        return nullptr;
    DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    // Asked once and kept, so that the text, the button and the later click report agree. Asked
    // again after ReplayOrEaseDealObjective, the manager could answer differently.
    const bool willEase = events.WillNextDealEase();
    // The reference captured is to the manager itself and not to a local, and the manager is also
    // the listener's owner, so the handler may run long after this function has returned.
    const Listener<> retry(events, [&events, willEase] {
        events.ReplayOrEaseDealObjective();
        LogAnalyticsEvent(Weekly::DOVWeeklyEventsPopupClicked(
            Weekly::WEEKLY_EVENT_FAILED,
            willEase ? Weekly::WEEKLY_EVENT_OBJECTIVE_NEW_DEAL : Weekly::WEEKLY_EVENT_OBJECTIVE_RETRY));
    });
    // The text has two lines: the objective, then the body followed by the offer of a different
    // deal or another try. Only the first button is used, so the second is switched off.
    box->SetTitle(Get(DOV_DEAL_OBJECTIVE_FAIL_POPUP_HEADER))
        .SetImage(std::string("img_messagebox_cry"))
        .SetMainText(Format("{0}\n{1} {2}", events.GetDealObjectiveText(),
                            Get(DOV_DEAL_OBJECTIVE_FAIL_POPUP_BODY),
                            Get(willEase ? DOV_DEAL_OBJECTIVE_DIFFERENT_DEAL : DOV_DEAL_OBJECTIVE_TRY_AGAIN)))
        .SetButton1(Get(willEase ? DOV_NEW_DEAL : DOV_RETRY), retry, MessageBoxButtonColor::Green)
        .SetButton2Active(false);
    // Reported as soon as the box is set up, before ShowView and without waiting for its
    // animation.
    LogAnalyticsEvent(Weekly::DOVWeeklyEventsPopupShown(Weekly::WEEKLY_EVENT_FAILED));
    ShowView(*box);
    return box;
}

DOVMessageBoxController* DOVStandardUIManager::CreateWeeklyEventSoftFailPopup(const std::string&)
{
    DOVWeeklyEventsManager::LogFeatureEnabledError("CreateWeeklyEventSoftFailPopup");
    return nullptr;
}

void DOVStandardUIManager::ShowWeeklyEventSoftFailPopup()
{
    // Null means that no popup was made, and then nothing is shown.
    if (DOVMessageBoxController* box =
            CreateWeeklyEventSoftFailPopup(Weekly::WEEKLY_EVENT_TRY_AGAIN_NO_MOVES))
        ShowView(*box);
}

// The button, and the badges.

void DOVStandardUIManager::CreateWeeklyEventsPlayfieldButton()
{
    constexpr int BUTTON_SIBLING_INDEX = 1;
    // An existing button ends the call here, so repeated calls don't add it to the persistent
    // views again. While the feature is unavailable no button is made, and a later call can still
    // make it.
    if (weeklyEventsPlayfieldButton || !DOVWeeklyEventsManager::IsFeatureAvailable())
        return;
    CreateOnce(weeklyEventsPlayfieldButton, PrefabDefs().weeklyEventPlayfieldButtonPath,
               Template::Start::Active);
    // The button takes its place among its siblings and becomes persistent only after its
    // initialization has succeeded.
    if (!InitOnce(weeklyEventsPlayfieldButton))
        return;
    weeklyEventsPlayfieldButton->Object().SetSiblingIndex(BUTTON_SIBLING_INDEX);
    AddPersistentView(*weeklyEventsPlayfieldButton);
}

DOVWeeklyEventsPlayfieldButtonController* DOVStandardUIManager::WeeklyEventsPlayfieldButton() const
{
    // Availability is tested at each call: if the feature goes away after the button was made,
    // callers get null although the button still exists.
    return DOVWeeklyEventsManager::IsFeatureAvailable() ? weeklyEventsPlayfieldButton.Get() : nullptr;
}

void DOVStandardUIManager::ShowWeeklyEventsBadgeScreen()
{
    // A reference to the member, not a copy: the assignment below fills the member, and the next
    // call reuses the screen.
    Ref<DOVWeeklyEventsBadgesScreenController>& screen = weeklyEventsBadgesScreenController;
    if (!screen) {
        screen = InstantiateMultiLayoutUI<DOVWeeklyEventsBadgesScreenController>(
            PrefabDefs().weeklyEventsBadgeScreenPath);
        // The member stays null after a failure, so the next call tries again.
        if (!screen)
            return;
        // Runs once for each screen made, not each time it is shown.
        screen->Configure();
    }
    ShowView(*screen, {.answersTaps = AnswersTaps::Soon});
}

} // namespace vorpex

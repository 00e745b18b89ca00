// Weekly events. An event's deal is won like any other, but must keep to a limit of moves or time.
#include "core/device/KESAppScreenManager.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/app/DOVStandardAdManagerAppDelegate.h"
#include "framework/goals/DOVGoalTrigger.h"
#include "framework/goals/stats/DOVGoalStatInt.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/playmenu/DOVPlayMenuController.h"
#include "framework/weekly/DOVWeeklyEventsAnalyticsEvents.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/views/header/DOVWeeklyEventDealObjectiveAchievedSequence.h"
#include "platform/device/Settings.h"
#include "platform/draw/Texture.h"
#include "samples/game/SampleAppManager.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleRows.h"
#include "samples/game/SampleUIManager.h"
#include "services/ads/KESAdManager.h"

namespace vorpex
{

/// One move too many can be taken back.
class SampleMovesStat : public DOVGoalStatInt
{
public:
    bool Evaluate(const DOVGoalTrigger*) override
    {
        // Takes the count from the deal instead of adding up moves itself, so the evaluation after
        // a move was taken back sees the count as it then stands.
        SetPendingValue(SampleDeal::instance->moves());
        return IsAchieved();
    }
    bool CanBeAchievedThisDeal() const override { return IsAchieved(); }
};
VORPEX_DATA_ASSET(SampleMovesStat);

/// When the time is up, the deal is lost. The manager gives it the seconds.
class SampleSecondsStat : public DOVGoalStatInt
{
public:
    // Time cannot be taken back, so not being achieved is the same as having failed.
    bool IsFailed() const override { return !IsAchieved(); }
    void GetDescriptionFormatParams(std::vector<std::string>& params) const override
    {
        // Whole minutes: a limit of 180 seconds reads as 3, but 150 would read as 2, so limits
        // should be multiples of 60.
        params.push_back(std::to_string(progressMaxVal() / 60));
    }
};
VORPEX_DATA_ASSET(SampleSecondsStat);

/// Stands on the feature's object.
class SampleWeeklyEventsManager : public DOVWeeklyEventsManager
{
public:
    /// From the deal until the objective has seen its end.
    bool isAttemptOpen = false;
    // Counted up by SampleWeeklyEvents::DoUpdate and set to 0 with each deal. It keeps the
    // fractions, which would be lost if each frame were cut to whole seconds.
    float secondsPlayed = 0;

    bool IsFeatureEnabled() const override { return true; }
    std::string GetBlockerMessageBoxImagePath() const override { return "event_level_locked"; }
    /// After each third, so that every event has all three badges.
    std::vector<int> GetBadgeLevelsForNextEvent() const override
    {
        // Multiplies before it divides, to lose less in rounding: 20 deals give 6, 13 and 20,
        // where dividing first would give 12 for the second. With fewer than 3 deals the first
        // level would be 0.
        return {dealsInCurrentEvent / 3, 2 * dealsInCurrentEvent / 3, dealsInCurrentEvent};
    }
    std::vector<int> GetDecorationLevelsForNextEvent() const override
    {
        std::vector<int> levels;
        // A decoration stands one level before each badge, so badges at 6, 13 and 20 give 5, 12
        // and 19. A badge at level 1 has no level before it and is left out.
        for (const int badgeLevel : dealsToBadgeStatus)
            if (badgeLevel > 1)
                levels.push_back(badgeLevel - 1);
        return levels;
    }

    bool CurrentDealIsWeeklyEventsDeal() const override { return SampleDeal::instance->IsDealtBy(Feature()); }
    // The open attempt counts as well, because the deal itself is over before the objective has
    // been evaluated for the last time.
    bool IsGameInProgress() const override { return SampleDeal::instance->IsInProgress() || isAttemptOpen; }
    bool IsWeeklyEventsDealInProgress() const override { return isAttemptOpen; }
    bool IsDoingWinningSequence() const override { return !SampleDeal::instance->IsInProgress(); }
    bool IsGameBeingReplayed() const override { return WillNextDealEase(); }
    bool IsOutOfMoves() const override { return false; }

    void DealWeeklyEventGame() override
    {
        // The objective has to be there before the deal, as SampleWeeklyEvents::OnDealt puts it in
        // the header and plays its intro.
        AssignNextDealObjective();
        SampleDeal::instance->Deal(Feature());
        OnWeeklyEventGameDealt();
    }
    void ReplayWeeklyEventDeal() override { DealWeeklyEventGame(); }
    // Dealing without a feature makes a plain deal. OnDealt then finds that it is not an event's,
    // closes the attempt and brings the ordinary header back.
    void ReplayWeeklyEventDealWithoutObjective() override { SampleDeal::instance->Deal(); }
    void ClearCurrDeal() override { SampleDeal::instance->Deal(); }
    void LoseGame() override { SampleDeal::instance->Lose(); }
    void OnEndGameFlowFinished() override { SampleUIManager::Get().ShowWeeklyEventsGameWonPopup(); }
    void AttemptToUndoGame() override
    {
        SampleDeal::instance->TakeBackMove();
        // Evaluates again at once, so that the objective goes by the count after the move was
        // taken back. The null trigger means that the game is not over.
        EvaluateDealObjective(nullptr);
    }
    void AttemptToEvaluateTimerObjective(DOVGoalStatBase& stat) override
    {
        auto* clock = dynamic_cast<SampleSecondsStat*>(&stat);
        // Objectives without a clock fail the cast and are left alone. For the others a new
        // evaluation waits for the next whole second: 12.4 and 12.9 both count as 12, and 13.0 is
        // the next to pass.
        if (!clock || clock->pendingValue == static_cast<int>(secondsPlayed))
            return;
        clock->SetPendingValue(static_cast<int>(secondsPlayed));
        EvaluateDealObjective(nullptr);
    }

private:
    // Asks for the base class because SampleWeeklyEvents is declared further down. It should be
    // the one feature on this object, since IsDealtBy compares the deal with whatever is found
    // here.
    SampleFeature& Feature() const { return *Object().GetComponent<SampleFeature>(); }
};
VORPEX_COMPONENT(SampleWeeklyEventsManager);

/// For the videos that open a blocked level.
struct SampleAdDelegate : DOVStandardAdManagerAppDelegate {
    bool IsRunningOnTablet() const override { return KESAppScreenManager::instance->isTablet(); }
    bool IsAudioEnabled() const override { return true; }
};

class SampleWeeklyEvents : public SampleFeature
{
public:
    ManagerOrder Managers() const override
    {
        // Static because ManagerOrder is built from a pointer and a count elsewhere, so it refers
        // to the slots and the array must outlive this call.
        static constexpr ManagerSlot MANAGERS[] = {SLOT_OF<KESAdManager>, SLOT_OF<DOVWeeklyEventsManager>};
        return MANAGERS;
    }

    void DoFirstUpdate() override
    {
        KESAdManager::instance->InitializeAds(true, std::make_shared<SampleAdDelegate>());
        // The badge is set up anew each time the menu is about to show, so it can follow the
        // event's progress.
        SampleUIManager::Get().PlayMenu()->onViewWillShow +=
            Bind<&SampleWeeklyEvents::ShowBadgeInMenu>(*this);
    }

    void DoUpdate(const KESTimeVals& timeVals) override
    {
        const SampleUIManager& ui = SampleUIManager::Get();
        // Clock and prompts wait until the player can play: a deal's ending has views still to come.
        if (!SampleDeal::instance->IsInProgress() || ui.IsViewDisplayed() ||
            ui.Header()->IsObjectiveHeaderAnimationPlaying())
            return;
        // Reached just while a deal is in play with no view in front, so time in menus, prompts
        // and the objective's intro does not count against the limit.
        Events().secondsPlayed += timeVals.deltaGameTime;
        // After the manager has begun the new week, if there is one.
        if (Events().approxSecondsToRefreshTime > 0 && std::exchange(hasPlayerReturned, false) &&
            Settings::Shared().Bool("sample.announcesEvents", true))
            SampleAppManager::Get().AttemptToShowWeeklyEventStartupPrompts();
    }
    // Leaves a note and no more, as a view may be open at this moment. DoUpdate acts on it once
    // the player can play.
    void OnResume() override { hasPlayerReturned = true; }

    // Menus.

    void AddPlayMenuButtons(std::vector<DOVPlayButtonConfig>& buttons) override
    {
        // The size before the push is the index that the new button gets: after two other buttons
        // it is 2. ShowBadgeInMenu uses it to find the button again.
        menuButton = static_cast<int>(buttons.size());
        buttons.push_back({.labelLocKey = LocKey::DOV_WEEKLY_EVENTS, .icon = menuIcon, .clickAction = [] {
                               LogAnalyticsEvent(
                                   DOVWeeklyEventsAnalyticsEvents::DOVWeeklyEventsMenuButtonPressed());
                               SampleUIManager::Get().ShowWeeklyEventsPopup();
                           }});
    }
    void AddSettings(DOVListViewEntryModels& entries) override
    {
        entries.push_back(SampleRows::Link(LocKey::DOV_WEEKLY_EVENT_BADGE_COLLECTION_SETTINGS_BUTTON,
                                           [] { SampleUIManager::Get().ShowWeeklyEventsBadgeScreen(); }));
    }
    void AddStatistics(DOVListViewEntryModels& entries) override
    {
        entries.push_back(SampleRows::Number(LocKey::DOV_WEEKLY_EVENTS_BADGES_EARNED,
                                             [] { return Events().archives.GetNumBadgesEarned(); }));
    }

    // The deal.

    void OnDealt() override
    {
        const bool isEventDeal = SampleDeal::instance->IsDealtBy(*this);
        // Set for each deal, not just for an event's, so a plain deal also ends an attempt that
        // was left open.
        Events().isAttemptOpen = isEventDeal;
        Events().secondsPlayed = 0;
        DOVHeaderController& header = *SampleUIManager::Get().Header();
        // Done before the early return, so that nothing of an event's header stays behind in a
        // plain deal.
        header.CleanUpObjectiveCompleteAnimation();
        header.SetHeaderContentMode(isEventDeal ? HeaderContentMode::Objective : HeaderContentMode::Stats);
        if (!isEventDeal)
            return;
        header.SetObjectiveContainerVisibility(true);
        // The header is hidden for as long as the event map leaves.
        SampleUIManager::Get().FinishCurrOutTweener();
        header.SetVisibility(true, Animate::No);
        header.PlayObjectiveIntroAnimation();
    }
    void OnScored() override { Events().EvaluateDealObjective(nullptr); }
    void OnWon(SampleEnding& ending) override { End(DOVGoalTriggerGameWon(), ending); }
    void OnLost(SampleEnding& ending) override { End(DOVGoalTriggerGameLost(), ending); }

    void Describe(FieldVisitor& fields) override
    {
        SampleFeature::Describe(fields);
        VORPEX_REQUIRED_FIELDS(fields, menuIcon);
    }

private:
    static SampleWeeklyEventsManager& Events()
    {
        return dynamic_cast<SampleWeeklyEventsManager&>(*DOVWeeklyEventsManager::instance);
    }
    void ShowBadgeInMenu() const
    {
        SampleUIManager::Get().PlayMenu()->SetupWeeklyEventsBadgeForId(menuButton);
    }

    // Wins and losses both come through here, and the trigger tells the objective which it was.
    // The objective decides what follows, not the win: a deal won with too many moves ends like a
    // lost one.
    static void End(const DOVGoalTriggerGameOver& trigger, SampleEnding& ending)
    {
        SampleWeeklyEventsManager& events = Events();
        // Lets plain deals and those of other features pass without a weekly ending.
        if (!events.isAttemptOpen)
            return;
        // Evaluated while the attempt is still open, because the manager answers from that flag
        // whether an event deal is in progress. Closing it first would make the evaluation look as
        // if it came after the event deal.
        events.EvaluateDealObjective(&trigger);
        events.isAttemptOpen = false;

        // Failure is assumed first and replaced below if the objective was met. The popup passes
        // done on to its dismissal, so the ending waits for the player to close it.
        KESSequenceableAction::Work last = [](const Listener<>& done) {
            SampleUIManager::Get().ShowWeeklyEventDealObjectiveFailedPopup()->SetOnDismissedCompleteAction(
                done);
        };
        if (events.HasCompletedDealObjective()) {
            // Called now, not in a queued action, so the completion is recorded before the
            // celebration begins.
            events.OnDealComplete();
            ending.celebration.push_back(std::make_shared<DOVWeeklyEventDealObjectiveAchievedSequence>());
            // Captures nothing and asks for the manager again, since it runs when the celebration
            // is over and this method has long returned.
            last = [](const Listener<>& done) {
                Events().OnEndGameFlowFinished();
                done(); // a plain deal waits behind the map
            };
        }
        ending.results.push_back(std::make_shared<KESSequenceableAction>(last));
    }

    std::shared_ptr<Sprite> menuIcon;
    int menuButton = 0;
    // Starts as true, so a launch counts as a return. DoUpdate clears it once the time to the next
    // refresh is known to be above 0, and not before, so a return is not used up too early. It is
    // cleared even if the setting turns the announcement off, which makes one attempt for each
    // return.
    bool hasPlayerReturned = true;
};
VORPEX_COMPONENT(SampleWeeklyEvents);

// The two things that the framework leaves to a game's UI manager.

void SampleUIManager::OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed()
{
    DOVWeeklyEventsManager::instance->PlayNextLevelOnSagaMap(true);
}

DOVMessageBoxController*
SampleUIManager::CreateWeeklyEventSoftFailPopup(const std::string& analyticsPopupName)
{
    using namespace DOVWeeklyEventsAnalyticsEvents;
    using enum LocKey;
    using LocStringExtentions::Get;
    DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    // Makes a listener that logs the chosen option and then calls the manager. Name, option and
    // action are captured by value because a press comes after this method has returned. The
    // option is copied as a pointer, so it has to be a constant that lasts, like those passed
    // below.
    const auto button = [&](const char* option, void (DOVWeeklyEventsManager::*action)()) {
        return Listener<>(events, [&events, analyticsPopupName, option, action] {
            LogAnalyticsEvent(DOVWeeklyEventsPopupClicked(analyticsPopupName, option));
            (events.*action)();
        });
    };
    // Asked once, so that the button's label and its logged option agree. The action is the same
    // in both cases, as the manager's method covers replaying and easing.
    const bool willEase = events.WillNextDealEase();
    // Serves as the second button and as the cancel action, so closing the popup also takes the
    // move back and does not leave the player with an objective that is over its limit.
    const Listener<> undo = button(WEEKLY_EVENT_GO_BACK, &DOVWeeklyEventsManager::AttemptToUndoGame);
    const Listener<> retry = button(willEase ? WEEKLY_EVENT_OBJECTIVE_NEW_DEAL : WEEKLY_EVENT_OBJECTIVE_RETRY,
                                    &DOVWeeklyEventsManager::ReplayOrEaseDealObjective);
    LogAnalyticsEvent(DOVWeeklyEventsPopupShown(analyticsPopupName));
    return &CreateMessageBox()
                ->SetTitle(Get(DOV_DEAL_OBJECTIVE_FAIL_POPUP_HEADER))
                .SetMainText(events.GetDealObjectiveSoftFailPopupBodyText())
                .SetButton1(Get(willEase ? DOV_NEW_DEAL : DOV_RETRY), retry, MessageBoxButtonColor::Green)
                .SetButton2(Get(DOV_UNDO), undo, MessageBoxButtonColor::Blue)
                .SetCancelAction(undo);
}

} // namespace vorpex

// The daily challenge. Its puzzle is the sample's usual deal.
#include "core/localization/LocKeys.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/views/DOVDailyChallengeFTUEController.h"
#include "framework/daily/views/calendar/DOVDailyChallengeController.h"
#include "framework/daily/views/room/DOVTrophyRoomController.h"
#include "framework/daily/views/victory/DOVCrownVictoryAnimationSequence.h"
#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimation.h"
#include "framework/daily/views/victory/DOVTrophyVictoryAnimationSequence.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleRows.h"
#include "samples/game/SampleUIManager.h"
#include "services/web/KESServerTimeManager.h"

namespace vorpex
{

// Ties the framework's challenge manager to the sample's one deal. It remembers the day it dealt
// last, and asks SampleDeal whether the present deal still belongs to the challenge feature.
class SampleDailyChallengeManager : public DOVDailyChallengeManager
{
public:
    /// The day of the present deal; nothing when that is no challenge.
    std::optional<DateTime> DealtDay() const
    {
        // dealtDay is not cleared when another deal replaces the challenge. It counts only while
        // the deal is this feature's, so go through DealtDay() instead of reading the field.
        return SampleDeal::instance->IsDealtBy(Feature()) ? std::optional(dealtDay) : std::nullopt;
    }

    void PlayDailyChallengeGame(DateTime dateToPlay) override
    {
        // Set before Deal, so that whatever asks for DealtDay() during the deal already gets the
        // new day.
        dealtDay = dateToPlay;
        SampleDeal::instance->Deal(Feature());
        HandleDailyChallengeGameDealt(dealtDay);
    }
    void DealNextBestDailyChallengeGame() override
    {
        PlayDailyChallengeGame(GetNextBestAvailableDailyChallengeDate(Today()));
    }
    bool IsDailyChallengeInProgress(DateTime dateToCheck) const override
    {
        // An empty optional equals no date, so during an ordinary deal this is false for every
        // day.
        return SampleDeal::instance->IsInProgress() && DealtDay() == dateToCheck;
    }
    void DoFirstUpdate() override
    {
        // The server clock is handed over before the base class does its own first update.
        Init(*KESServerTimeManager::instance);
        DOVDailyChallengeManager::DoFirstUpdate();
    }

protected:
    // Kept apart from the codes 101 to 105 of SampleGoalsManager, so that the requests of the two
    // managers can be told from each other.
    std::vector<int> GetNotificationRequestCodes() const override { return {201, 202, 203, 204, 205}; }
    std::string GetLargeNotificationIcon() const override { return "ic_daily_challenge"; }

private:
    // Used both to start a deal and to recognize it later, so the two calls must name the same
    // feature. The result is dereferenced unchecked: this manager needs a SampleFeature on its own
    // object.
    SampleFeature& Feature() const { return *Object().GetComponent<SampleFeature>(); }

    DateTime dealtDay;
};
VORPEX_COMPONENT(SampleDailyChallengeManager);

// Follows each deal through its events and acts on those that are challenges: it announces the
// day, marks attempts and awards the crown. It also owns the way to the calendar, the trophy room
// and the help. Prompts earned by a win are held in promptsAfterWin, so that they don't mix with
// the ending's animations.
class SampleDailyChallenge : public SampleFeature
{
public:
    ManagerOrder Managers() const override { return {&SLOT_OF<DOVDailyChallengeManager>, 1}; }
    void LaunchUrl(const std::string& validUrl) override { Daily().AttemptRestoreFromUrl(validUrl); }
    // Announce enqueues a config of this same type, so the template must be registered for it
    // first.
    void DoFirstUpdate() override { Ui().ToastSystem()->AddToastSupport<DOVToastBaseConfig>(toast); }

    void AddPlayMenuButtons(std::vector<DOVPlayButtonConfig>& buttons) override
    {
        buttons.push_back({.labelLocKey = LocKey::DOV_DAILY_CHALLENGE,
                           .icon = menuIcon,
                           .clickAction = Bind<&SampleDailyChallenge::ShowCalendar>(*this)});
    }
    void AddStatistics(DOVListViewEntryModels& entries) override
    {
        entries.push_back(SampleRows::Number(
            LocKey::DOV_CROWNS, [] { return Daily().archives().GetTotalNumOfCompletedChallenges(); }));
    }

    void OnDealt() override
    {
        // Emptied before anything else, so prompts get one chance only. If the next deal is a
        // challenge, or a view is showing or about to, they are dropped and not put off again.
        const Listener<> prompts = std::exchange(promptsAfterWin, {});
        if (const std::optional<DateTime> day = Daily().DealtDay())
            Announce(*day);
        else if (!Ui().WillAnyViewBeShowing())
            prompts();
    }
    // Runs for each score, so the same day may be marked as attempted many times during one deal.
    // For a deal that is no challenge it does nothing.
    void OnScored() override { CountAttempt(); }
    void OnLost(SampleEnding&) override { CountAttempt(); }
    void OnWon(SampleEnding& ending) override
    {
        if (const std::optional<DateTime> day = Daily().DealtDay())
            AwardCrown(*day, ending);
        else
            promptsAfterWin = [] {
                // gamesWon is read when the prompt is tried, at the next deal, not at the moment
                // of the win.
                Daily().introPrompt.AttemptToShowDailyChallengeIntroPrompt(SampleDeal::instance->gamesWon);
            };
    }
    void OnResume() override
    {
        Daily().OnAppResume();
        // The reminder is for a player in the middle of an ordinary deal with no view open;
        // someone already playing a challenge doesn't get it.
        if (SampleDeal::instance->IsInProgress() && !Daily().DealtDay() && !Ui().IsViewDisplayed())
            Daily().inGameReminder.AttemptToShow();
    }

    void Describe(FieldVisitor& fields) override
    {
        SampleFeature::Describe(fields);
        VORPEX_REQUIRED_FIELDS(fields, menuIcon, calendarScreen, trophyRoom, help, victoryBanner, toast);
    }

private:
    static SampleDailyChallengeManager& Daily()
    {
        // A cast to a reference throws if the instance is a manager of another class, so the scene
        // has to hold the sample's own.
        return dynamic_cast<SampleDailyChallengeManager&>(*DOVDailyChallengeManager::instance);
    }
    static SampleUIManager& Ui() { return SampleUIManager::Get(); }
    static Listener<> Dismissal(KESIPresentableUIView& view)
    {
        // The callback outlives this call, so it holds a Ref of its own and not the reference it
        // was given.
        return [view = Ref(view)] { Ui().DismissView(*view); };
    }

    // A challenge.

    void Announce(DateTime day) const
    {
        const auto words = std::make_shared<DOVToastBaseConfig>();
        words->icon = menuIcon;
        words->text = LocStringExtentions::Format(LocKey::DOV_DAILY_CHALLENGE_DATE,
                                                  Daily().FormatDailyChallengeDateRegionAware(day));
        // Clears the date of an earlier deal first, so that dealing twice in quick succession
        // doesn't leave two dates to be shown one after the other.
        Ui().ToastSystem()->DismissToastsOfType<DOVToastBaseConfig>();
        Ui().ToastSystem()->EnqueueToast(words);
    }
    static void CountAttempt()
    {
        if (const std::optional<DateTime> day = Daily().DealtDay())
            Daily().MarkChallengeAsAttempted(*day);
    }
    void AwardCrown(DateTime day, SampleEnding& ending)
    {
        Ui().ToastSystem()->DismissToastsOfType<DOVToastBaseConfig>();
        // Crown and trophy are read before the day is marked, because marking changes both. The
        // trophy is asked for again below: if this win raised the month from no trophy to Bronze,
        // the two values differ and the trophy sequence follows the crown.
        const bool hadCrown = Daily().HasChallengeBeenCompleted(day);
        const DOVDailyChallengeTrophyType trophyBefore = Daily().GetTrophyTypeEarnedInMonth(day);
        Daily().MarkChallengeAsCompleted(day);
        // Winning a day again still marks it, but brings no celebration and sets no prompts.
        if (hadCrown)
            return;
        // One banner serves all wins. It is created at the first crown and stays inactive until a
        // sequence needs it.
        if (!banner) {
            banner = Ui().InstantiateMultiLayoutUI<DOVDailyChallengeVictoryAnimation>(victoryBanner);
            banner->Object().SetActive(false);
        }
        // Objects added since the last win would otherwise lie over the reused banner.
        banner->Object().MoveInFrontOfSiblings();
        ending.celebration.push_back(std::make_shared<DOVCrownVictoryAnimationSequence>(*banner, day));
        if (Daily().GetTrophyTypeEarnedInMonth(day) != trophyBefore)
            ending.celebration.push_back(std::make_shared<DOVTrophyVictoryAnimationSequence>(*banner, day));
        promptsAfterWin = [] {
            // At most one of the two prompts appears: the one for notifications is tried only when
            // the first call reports that it displayed nothing.
            if (!Daily().DisplayNonJeweledPromptIfNeeded())
                Daily().notificationPrompt.AttemptToShow();
        };
    }

    // The screens.

    void ShowCalendar()
    {
        if (!calendar)
            CreateCalendar();
        // The calendar object is reused, so it is filled anew at each opening; otherwise it would
        // still show the day on which it was first opened.
        calendar->PopulateCalendar(KESServerTimeManager::instance->currentTime());
        Ui().ShowView(*calendar, {.answersTaps = AnswersTaps::Soon});
        Daily().OnUIShown();
    }
    void CreateCalendar()
    {
        calendar = Ui().InstantiateMultiLayoutUI<DOVDailyChallengeController>(calendarScreen);
        calendar->Init(Ui().currentLayout, Ui().supportedLayouts, KESServerTimeManager::instance.Get(),
                       &Daily().archives());
        const auto play = [this](DateTime day) {
            // Deals only once the calendar has agreed to go. If the dismissal is refused, the
            // present deal stays as it is.
            if (Ui().DismissView(*calendar))
                Daily().PlayDailyChallengeGame(day);
        };
        calendar->SetPlayButtonCallback({*this, play});
        calendar->SetDoneButtonCallback(Dismissal(*calendar));
        calendar->SetHelpButtonCallback(Bind<&SampleDailyChallenge::ShowHelp>(*this));
        calendar->SetTrophyMeterButtonCallback(Bind<&SampleDailyChallenge::ShowTrophyRoom>(*this));
        calendar->SetLeaderboardButtonVisible(false);
    }
    void ShowTrophyRoom()
    {
        // Stops a second tap from stacking another room on the first. Unlike the calendar, the
        // room is made anew for each visit.
        if (Ui().IsViewTypeDisplayed<DOVTrophyRoomController>())
            return;
        auto& room = *Ui().InstantiateMultiLayoutUI<DOVTrophyRoomController>(trophyRoom);
        room.Init(Ui().currentLayout, Ui().supportedLayouts, KESServerTimeManager::instance.Get(),
                  Dismissal(room));
        room.SetHelpButtonCallback(Bind<&SampleDailyChallenge::ShowHelp>(*this));
        Ui().ShowView(room, {.answersTaps = AnswersTaps::Soon});
        // A visit counts as seeing the first trophy only if there is one: with a count of 0 the
        // flag keeps its value.
        if (Daily().GetNumTrophiesOfTypeEarned(DOVDailyChallengeTrophyType::Bronze, true) > 0)
            Daily().hasViewedFirstTrophy = true;
    }
    void ShowHelp()
    {
        if (helpPages) // a tap on Help while the calendar comes in also brings the first-time help
            return;
        helpPages = Ui().InstantiateMultiLayoutUI<DOVDailyChallengeFTUEController>(help);
        helpPages->SetOnCloseButtonPressed(Dismissal(*helpPages));
        Ui().ShowView(*helpPages);
    }

    std::shared_ptr<Sprite> menuIcon;
    std::shared_ptr<Template> calendarScreen;
    std::shared_ptr<Template> trophyRoom;
    std::shared_ptr<Template> help;
    std::shared_ptr<Template> victoryBanner;
    std::shared_ptr<Template> toast;

    // Created on first use. The calendar and the banner are then kept for later showings.
    Ref<DOVDailyChallengeController> calendar;
    Ref<DOVDailyChallengeFTUEController> helpPages;
    Ref<DOVDailyChallengeVictoryAnimation> banner;
    Listener<> promptsAfterWin; // they wait for the next deal
};
VORPEX_COMPONENT(SampleDailyChallenge);

} // namespace vorpex

// The weekly event: from Sunday to Saturday, a number of deals with one objective each, on a map of their
// own.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "framework/goals/Forward.h"
#include "framework/weekly/DOVWeeklyEventsArchives.h"
#include "framework/weekly/data/DOVDealObjective.h"

#include <limits>

namespace vorpex
{

class JsonObject;
struct KESLayout;
class Texture;

enum class ObjectiveEventStatus { NONE = 0, STARTED = 1, MIDWAY = 2, COMPLETE = 3 };
VORPEX_ENUM_NAMES(ObjectiveEventStatus, NONE, STARTED, MIDWAY, COMPLETE);

/// The pools of one type of objective. They belong to the data; an empty one is null.
struct DealObjectiveSet {
    const std::vector<DOVDealObjective>* tutorialDealObjectives = nullptr;
    const std::vector<DOVDealObjective>* allDealObjectives = nullptr;
    const std::vector<DOVDealObjective>* easyDealObjectives = nullptr;
};

/// A game switches the feature on with a subclass that answers IsFeatureEnabled and the hooks at the end. For
/// each deal it calls AssignNextDealObjective, deals, then calls OnWeeklyEventGameDealt,
/// EvaluateDealObjective with its triggers, and at last OnDealComplete or, after a loss,
/// ReplayOrEaseDealObjective.
///
/// All dates are local wall time. A clock that was set forward and back keeps the player in that week's
/// event, but for two weeks at most.
class DOVWeeklyEventsManager : public KESSingletonManagerBehaviour<DOVWeeklyEventsManager>
{
public:
    using Objective = std::optional<DOVDealObjective>;
    using Definition = DOVWeeklyEventDefinition;
    /// Until the end of the week of the player's first deal: all deals, or as many as the tutorial pool has.
    enum class TutorialType { Date = 0, Length = 1 };

    static constexpr int NUM_DAYS_IN_WEEK = 7;
    static constexpr int REPLAYS_REQUIRED_FOR_EASING = 1;
    static DateTime dateFeatureIntroduced() { return {2022, 1, 1}; }

    static bool IsFeatureAvailable() { return instance && instance->IsFeatureEnabled(); }
    virtual bool IsFeatureEnabled() const { return false; }
    /// Logs that the game hasn't overridden a hook.
    static void LogFeatureEnabledError(std::string_view methodName);

    std::shared_ptr<DOVWeeklyEventsData> weeklyEventsData;
    KESEvent<> OnEventRefreshed;

    // The current event.

    bool eventStarted = false; // one of its deals was dealt
    int dealsCompleted = 0;
    int dealsInCurrentEvent = 0;
    bool eventCompleted() const { return dealsCompleted >= dealsInCurrentEvent; }
    int highestUnlockedLevel() const { return dealsCompleted + 1; }
    const std::vector<int>& GetBadgeLevelsForCurrentEvent() const { return dealsToBadgeStatus; }
    DOVWeeklyEventBadgeStatus GetBadgeStatusForLevel(int dealsComplete) const;
    DOVWeeklyEventBadgeStatus GetCurrentBadgeStatus() const;
    /// False once the player has won all that this event's deals can bring.
    bool CanEarnAnotherBadge() const;
    DOVWeeklyEventsArchives archives;
    DateTime eventChangedStartDate; // weeks that ended before show the older badges

    // The calendar.

    DateTime nextEventRefreshTime; // the midnight that ends the current event
    DateTime currentEventStartDate() const { return nextEventRefreshTime.AddDays(-NUM_DAYS_IN_WEEK); }
    /// The start of the event that the player last left unfinished, otherwise of the previous event.
    DateTime EndedEventStartDate() const;
    virtual DateTime::Weekday WEEKLY_EVENT_REFRESH_DAY_OF_WEEK() const { return DateTime::Weekday::Sunday; }
    /// When the current event ends by the device's clock.
    DateTime EndOfCurrentEvent() const;
    DateTime GetNextRefreshDate() const;
    DateTime GetNextRefreshDate(DateTime date) const;
    /// When the map's blocker opens by itself: at the device's next midnight, wherever its clock has been.
    static DateTime GetNextUnblockTime();
    /// 0 to 52; week 0 begins on a year's first Sunday.
    static int GetWeekIndexForDate(DateTime date);
    static int GetEventDefinitionIdForDate(DateTime date) { return GetWeekIndexForDate(date); }
    int GetCurrentWeekIndex() const { return GetWeekIndexForDate(sessionStartDate); }
    /// Begins the next event when the week is over.
    virtual void RefreshEventIfNeeded(bool forceRefreshEvent);

    /// The saved date until which new players wait for their first event. EndOfDelay corrects it for wrong
    /// clocks.
    DateTime delayedStartDate;
    DateTime EndOfDelay() const;
    bool ShouldWeeklyEventsBeDelayed() const;
    void ForceDelayedStartHasPassed() { delayedStartHasPassed = true; }

    /// Until the event ends or, for a new player, begins.
    float approxSecondsToRefreshTime = std::numeric_limits<float>::max();
    int WholeSecondsToRefreshTime() const;
    virtual void UpdateApproxSecondsToRefreshTime();
    /// For the button only the two largest units.
    virtual std::string GetTimeLeftString(bool addLabel, bool eventButtonTimer) const;

    // Events; null for a week that the data lacks.

    const Definition* GetWeeklyEventDefinitionById(int id) const;
    const Definition* GetEventDefinitionByDate(DateTime date) const;
    const Definition* GetCurrentEventDefinition() const;
    const Definition* GetPreviousEventDefinition() const;
    const Definition* GetNextEventDefinition() const;
    const Definition* GetCurrentOrComingSoonEventDefinition() const;
    virtual const Definition* GetEventDefinitionForWeek(const DOVWeeklyEventsWeekArchive& week) const;

    // The length of the next event follows the player's pace in the last two.

    virtual void RecordPaceOfCurrentEvent();
    virtual int GetNumDealsForNextEvent() const;
    virtual int GetDefaultNumberDealObjectivesPerWeek() const { return defaultNumDealObjectivesPerWeek; }
    virtual int GetMinimumNumberDealObjectivesPerWeek() const { return minNumDealObjectivesPerWeek; }
    virtual int GetMaximumNumberDealObjectivesPerWeek() const { return maxNumDealObjectivesPerWeek; }
    virtual int GetExtraPaceOffset() const { return 0; }
    // Ascending. `dealsInCurrentEvent` is the new event's when these two are asked.
    virtual std::vector<int> GetBadgeLevelsForNextEvent() const { return dealsToBadgeStatus; }
    virtual std::vector<int> GetDecorationLevelsForNextEvent() const { return dealsToDecorationNodeStatus; }

    // Choosing objectives, in DOVWeeklyEventsManagerObjectives.cpp.

    int activeObjectiveType = 0;
    Objective currentDealObjective;
    void AssignNextDealObjective();
    /// Each week takes the next block of the regular pool. Without a backing goal, as are all below.
    Objective GetDealObjective(int dealIndex) const;
    /// Draws an easy objective, if possible for a deal that the event doesn't have.
    virtual Objective GetEasyDealObjective();
    virtual bool IsTutorialActive(int dealIndex) const;
    virtual DealObjectiveSet GetActiveObjectives() const;
    void LoadDealObjectives();
    void ReInitializeWeeklyEventObjectivesWithNewData(bool forceRefreshEvent);
    /// A subclass may change `activeObjectiveType` here, and answers whether it did.
    virtual bool UpdateActiveObjectiveType() { return false; }
    virtual std::string GetObjectiveTypeName(int /*objectiveType*/) const { return {}; }
    // A subclass may change an objective's targets as it gets its goal.
    virtual int UpdateDealObjectiveStatValue(DOVObjectiveGoal&, int value) { return value; }
    virtual int UpdateDealObjectiveSecondaryStatValue(DOVObjectiveGoal&, int value) { return value; }
    virtual void UpdateDealObjectiveStringValue(DOVObjectiveGoal&, std::string& /*value*/) {}

    // The ad params may replace an objective, or only its deal.

    /// Returns the replacement, or a copy of the objective.
    virtual DOVDealObjective ReplaceDealObjectiveIfNeeded(const DOVDealObjective& objective,
                                                          bool& replacementFound) const;
    virtual bool ReplaceDealNumberIfNeeded(DOVDealObjective& objective) const;
    /// Deals the replacement, if there is one.
    virtual bool AttemptReplaceDealObjectiveInProgress();
    virtual std::string GetReplacementKeyForObjectiveJSON(const DOVDealObjective& objective,
                                                          const std::string& typeName) const;
    virtual std::string GetReplacementKeyForObjectiveDealNumber(const DOVDealObjective& objective,
                                                                const std::string& typeName) const;

    // Playing a deal, in DOVWeeklyEventsManagerDeals.cpp.

    /// Null without an objective.
    DOVObjectiveGoalPtr CurrentGoal() const;
    int GetCurrentDealNumber() const;
    /// From 0. That of a won deal until the next objective is assigned.
    int GetCurrDealObjectiveIndex() const
    {
        return dealsCompleted - (HasCompletedCurrentEventDeal() ? 1 : 0);
    }
    void DealNextWeeklyEventsGame();
    virtual void OnWeeklyEventGameDealt();
    bool ShouldEvaluateDealObjective() const { return CurrentDealIsWeeklyEventsDeal() && IsGameInProgress(); }
    /// Loses the game when the objective has failed, and warns when it is out of reach.
    void EvaluateDealObjective(const DOVGoalTrigger* trigger);
    void ResetDealObjectiveProgress();
    bool HasCompletedDealObjective() const;    // achieved, but OnDealComplete is still to come
    bool HasCompletedCurrentEventDeal() const; // after it
    virtual void OnDealComplete();
    void UpdateCurrWeekData();
    /// After the first failure the same deal again, after the second an easy one.
    virtual void ReplayOrEaseDealObjective();
    bool WillNextDealEase() const { return numReplaysOfCurrentObjective >= REPLAYS_REQUIRED_FOR_EASING; }

    std::string GetDealObjectiveText() const;
    virtual std::string GetSoftFailPopupDealObjectiveDescription() const;
    std::string GetDealObjectiveSoftFailPopupBodyText() const;

    // Header, button and prompts, in DOVWeeklyEventsManagerViews.cpp.

    void InitializeUIForCurrentDealObjective();
    virtual bool ShouldHideToolbarToShowHeaderObjective() const { return false; }
    virtual bool ShouldShowPlayfieldButton() const;
    /// Despite its name, true selects the left corner.
    virtual bool ShouldShowPlayfieldButtonOnRight(const KESLayout&, bool rightHandedMode) const
    {
        return rightHandedMode;
    }
    virtual bool ShouldShowPlayfieldButtonWithCrossPromo(const KESLayout& currentLayout) const;
    virtual bool ShouldPlayfieldButtonMatchToolbarHeight(const KESLayout& currentLayout) const;
    // Each shows its prompt if that is due, once for an event, and answers whether it did.
    bool AttemptToShowStartupPrompt();
    bool AttemptToShowEndEventPrompt();
    bool AttemptToShowWeeklyEventsEndingSoonPopup();
    virtual std::string GetBlockerMessageBoxImagePath() const { return {}; }

    // The event map, in DOVWeeklyEventsManagerMap.cpp.

    std::shared_ptr<DOVSagaMapDefinitions> sagaMapDefinitions;
    Ref<DOVSagaMapWorldSpaceController> sagaMapWorldSpaceController;
    std::shared_ptr<DOVSagaMapWeeklyEventsConfigData> CreateSagaMapConfigData() const;
    /// Only the highest unlocked level answers.
    virtual void OnSagaMapNodeClicked(int levelClicked);
    /// Deals the level, or shows the video that opens it. After the last level it leaves the map.
    void PlayNextLevelOnSagaMap(bool playFromBlockerPrompt);
    void OnAdRewardedPlayLevel();
    /// Gives the map's play button its text.
    void OnSagaMapBlockerLevelUpdated();
    void TransitionSagaMapFromLastLevelToCurrentLevel(const Listener<>& onComplete);
    bool IsDecorationLevel(int level) const;
    /// Null for any other level.
    std::shared_ptr<Texture> GetDecorationTextureByLevel(int level) const;

    // Analytics and support, in DOVWeeklyEventsManagerReports.cpp.

    /// True in one of the event's deals, and on its map.
    virtual bool IsPlayingEvent() const;
    virtual std::string GetEventTypeString() const { return "weekly event"; }
    ObjectiveEventStatus GetCurrentEventStatus() const;
    virtual void PopulatePlayerData(JsonObject& playerDataDictionary) const;
    JsonObject GetWeeklyEventsRVTreasureData() const;
    /// Gives so many past weeks their best badge. The hash is salted with the setting `restore.badgeSalt`.
    void AttemptBadgeCollectionRestoreFromUrl(std::string_view restoreParam, std::string_view restoreHash);

    // The game's hooks. Here they only log that they are missing.

    virtual bool IsGameInProgress() const { return MissingHook("IsGameInProgress"); }
    virtual bool CurrentDealIsWeeklyEventsDeal() const
    {
        return MissingHook("CurrentDealIsWeeklyEventsDeal");
    }
    virtual bool IsWeeklyEventsDealInProgress() const { return MissingHook("IsWeeklyEventsDealInProgress"); }
    /// While true, the end of the week waits.
    virtual bool IsDoingWinningSequence() const { return MissingHook("IsDoingWinningSequence"); }
    virtual bool IsGameBeingReplayed() const { return MissingHook("IsGameBeingReplayed"); }
    virtual bool IsOutOfMoves() const { return MissingHook("IsOutOfMoves"); }
    virtual void DealWeeklyEventGame() { MissingHook("DealWeeklyEventGame"); }
    virtual void ReplayWeeklyEventDeal() = 0;
    virtual void ReplayWeeklyEventDealWithoutObjective() = 0;
    /// The week has ended: the game in progress no longer belongs to an event.
    virtual void ClearCurrDeal() { MissingHook("ClearCurrDeal"); }
    virtual void LoseGame() { MissingHook("LoseGame"); }
    virtual void AttemptToUndoGame() { MissingHook("AttemptToUndoGame"); }
    virtual void OnEndGameFlowFinished() { MissingHook("OnEndGameFlowFinished"); }
    /// Called in every frame, for each statistic of the objective.
    virtual void AttemptToEvaluateTimerObjective(DOVGoalStatBase&)
    {
        MissingHook("AttemptToEvaluateTimerObjective");
    }

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    void Describe(FieldVisitor& fields) override;

protected:
    // Set by the scene.
    int defaultNumDealObjectivesPerWeek = 10;
    int minNumDealObjectivesPerWeek = 5;
    int maxNumDealObjectivesPerWeek = 30; // also the size of a week's block of objectives
    float endingSoonPopupSecondsLeft = 86'400;
    TutorialType tutorialType = TutorialType::Date;
    bool useOldEventLockout = false; // new players wait for a Sunday, not for two days
    std::shared_ptr<DOVObjectiveHeaderTheme> defaultHeaderTheme;
    std::vector<int> dealsToBadgeStatus{5, 25, 50};
    std::vector<int> dealsToDecorationNodeStatus;

    // Deals that the player would win in a week; negative until known.
    float paceOfPrevEvent = -1;
    float paceOfTwicePrevEvent = -1;
    Objective nextDealObjective;

private:
    static bool MissingHook(std::string_view name);
    void DelayWeeklyEventsOnFreshInstall();
    void EvaluateTimerObjectives();
    void HandleTimeRunningOut();
    DOVDealObjective WithReplacement(const DOVDealObjective& objective) const;
    /// Nothing when the ad params have none.
    Objective FindReplacement(const DOVDealObjective& objective) const;
    void DropObjectivesIfTypeChanged();
    /// False without an easy pool.
    bool DealEasyObjective();
    void DealInPlaceOfCurrent(DOVDealObjective objective);
    DateTime LoadRefreshTime(KESIStorageReader& reader) const;

    // These do nothing in a scene without the view.
    void CreatePlayfieldButton();
    void ShowPlayfieldButton();
    void ShowObjectiveProgress();
    void PrepareObjectiveIntro();
    void ShowSoftFailPopup();
    void HideToolbarForObjective();
    bool IsAnyViewDisplayed() const;
    void ConfigureMap();
    void ShowNewEventOnMap();
    void UpdateMap(const KESTimeVals& timeVals);
    void TellMapOfCompletedDeal();
    void DismissMap();
    void DescribeMap(FieldVisitor& fields);
    bool IsMapScreenShowing() const;
    bool IsMapScreenOnStack() const;
    bool IsNextLevelBlocked() const;
    /// The number of deals that can be played now, without waiting.
    int CountAvailableDeals() const;
    KESISaveable* SavedPartOfMap() const;
    void PlayUnblockedLevel();

    std::vector<DealObjectiveSet> dealObjectives; // by objective type
    int numReplaysOfCurrentObjective = 0;
    bool isTutorialActive = false;
    DateTime tutorialEndDate;    // the zero date until the first deal
    DateTime sessionStartDate;   // of the last load or refresh
    DateTime leftEventStartDate; // the zero date: none
    bool delayedStartHasPassed = false;
    bool shouldShowNewEventPopupForCurrEvent = false;
    bool shouldShowEndEventPopupForCurrEvent = false;
    bool hasShownEndingSoonPopupForCurrentEvent = false;
};
VORPEX_ENUM_NAMES(DOVWeeklyEventsManager::TutorialType, Date, Length);

} // namespace vorpex

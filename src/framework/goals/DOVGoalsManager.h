#pragma once

#include "core/managers/KESICloudSaveable.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "framework/goals/DOVGoal.h"
#include "framework/progression/DOVProgressionDelta.h"
#include "platform/base/DateTime.h"
#include "platform/base/Occasion.h"

#include <deque>
#include <optional>

namespace vorpex
{

class DOVGoalAudioHooks;
class DOVStarterGoalsController;
class DOVToastBaseConfig;
class KESTimerBase;
class RectTransform;

/// The player's daily goals: an easy, a medium and a hard one, new at every local midnight. A game derives
/// from it, passes its events to EvaluateGoals, and calls ProcessCompletedGoals at a win. A slot is empty
/// while goals are locked, and when the library has nothing for it.
class DOVGoalsManager : public KESSingletonManagerBehaviour<DOVGoalsManager>, public KESICloudSaveable
{
public:
    using Difficulty = DOVGoal::GoalDifficulty;
    static constexpr int NON_PREMIUM_GOAL_SLOTS = 3;
    static constexpr int PREMIUM_GOAL_INDEX = 3;
    static constexpr int MAX_NUM_GOAL_SLOTS = 4;
    static constexpr int MAX_NUM_RECORDED_GOALS_SKIPPED = 3;
    static constexpr std::string_view NOTIFICATION_FLAG = "isNewGoalsReminder"; // in a reminder's launch data

    DOVGoalsManager();
    ~DOVGoalsManager() override;
    /// There is a manager, and the player has unlocked goals.
    static bool IsGoalsEnabled() { return instance && instance->AreGoalsAvailable(); }
    virtual bool AreGoalsAvailable() const { return true; }

    KESEvent<> onNewGoalsReady;
    KESEvent<> onOldGoalsCleared;
    KESEvent<int> onGoalsReset; // a refresh begins; with the number of outgoing goals that were awarded
    KESEvent<DOVGoal&> onGoalAssigned;
    KESEvent<DOVGoal&> onGoalReplaced; // with the new goal
    KESEvent<Difficulty> onGoalEased;
    KESEvent<DOVGoal&> onGoalWasAchieved;
    KESEvent<> onBonusCompleted;
    KESEvent<bool> animationsToggled;
    // Raised by the views.
    KESEvent<DOVGoal&> onGameStartedFromGoal;
    KESEvent<> onToastTapped;

    // Designers' data.

    std::shared_ptr<DOVGoalLibrary> goalLibrary;
    std::shared_ptr<DOVGoalAudioHooks> audioHooks;
    bool premiumGoalEnabled = false; // a fourth slot, which the game awards by itself
    int bonusExperience = 300;       // for all three goals of a day

    // The slots.

    int numGoalSlots() const { return premiumGoalEnabled ? MAX_NUM_GOAL_SLOTS : NON_PREMIUM_GOAL_SLOTS; }
    static Difficulty GetDefaultDifficultyForSlot(int slot);
    /// Null for an empty slot and for a number that is no slot.
    DOVGoalPtr GetActiveGoalAtIndex(int slot) const;
    /// Nothing once the goal was skipped or its day is over.
    std::optional<int> GetSlotOfActiveGoal(const DOVGoal& goal) const;
    /// The previous day's goals stay until the goals screen has shown them.
    DOVGoalPtr GetOldGoalAtIndex(int slot) const;
    bool hasOldGoals() const;
    void ClearOldGoals();

    // The day. Times are local wall time.

    /// The midnight that ends the current goals, by the device's clock.
    DateTime nextGoalRefreshTime() const;
    /// The coming midnight.
    static DateTime GetNextRefreshDate();
    void RefreshGoalsIfNeeded(bool forceRefreshGoals);
    void OnAppResume();

    // Playing and awarding.

    /// A null trigger only tests the goals again.
    virtual void EvaluateGoals(const DOVGoalTrigger* trigger);
    /// Awards the achieved goals, and the bonus with the day's third.
    void ProcessCompletedGoals();
    void UpdateGoalCompletedStatistics(const DOVGoal& goal);
    // Awarded, and not seen yet.
    bool IsAnyCurrentGoalAwarded() const;
    bool IsAnyOldGoalAwarded() const;
    bool IsAnyGoalAwarded() const { return IsAnyCurrentGoalAwarded() || IsAnyOldGoalAwarded(); }
    void MarkAllAwardedGoalsAsShown();
    /// The experience that goals have brought, oldest first; the award animation takes it out.
    std::deque<DOVProgressionDelta> goalsProgressionDeltas;

    // Lifetime counts.
    int numEasyGoalsWon = 0;
    int numMediumGoalsWon = 0;
    int numHardGoalsWon = 0;
    int numPremiumGoalsWon = 0;
    int numTimesBonusEarned = 0;
    int totalXPEarnedFromGoals = 0;
    int numTotalGoalsWon() const { return numEasyGoalsWon + numMediumGoalsWon + numHardGoalsWon; }

    // Skipping, in DOVGoalsManagerDraws.cpp.

    /// Replaces the goal, by an easier one when the slot was skipped before.
    void SkipGoalAtIndex(int slot);
    /// The number of goals skipped today.
    int numTotalGoalsSkipped() const;
    bool hasEverSkippedGoal = false;

    // A game for a goal.

    virtual bool IsGameInProgress() const = 0;
    bool IsCurrentGameValidForGoal(const DOVGoal* goal) const;
    static bool IsSpecificDealRequiredForGoal(const DOVGoal* goal);
    void DealGameForGoal(const DOVGoal* goal);

    // What the views show.

    bool goalAnimationsEnabled = true; // toasts, and the badge of the goals button
    void SetGoalAnimationsEnabled(bool isEnabled);
    bool hasEverShownGoalsTutorial = false;
    void OnGoalsTutorialWasShown() { hasEverShownGoalsTutorial = true; }
    virtual void UpdateGoalsButtonBadgeIfNeeded();
    virtual void SetGoalsButtonBadged(bool isBadged) = 0;

    // Toasts, in DOVGoalsManagerToasts.cpp.

    bool isNewGoalsToastQueued = false;
    /// For the goals screen, which shows new goals by itself.
    void PreventNewGoalsToast();
    void EnableNewGoalsToast();
    /// These drop the toasts that wait; one on the screen runs out.
    void DismissNewGoalsToasts();
    void DismissGoalToasts();
    virtual void OnNewGoalsToastDismissed() {}
    std::string goalsProgressToastText;
    virtual std::string GetGoalProgressToastTextForIndex(int /*slot*/) const
    {
        return goalsProgressToastText;
    }
    /// The check mark of the goals button; set by the UI manager.
    std::function<RectTransform*()> uiCheckmarkCallback;

    // Reminders, in DOVGoalsManagerReminders.cpp.

    bool goalNotificationsEnabled = false;
    DOVDailyGoalsNotificationPrompt& notificationPrompt() const { return *_notificationPrompt; }
    /// The player's switch: asks the device for permission first.
    void SetGoalNotificationsEnabled(bool isEnabled, const Listener<>& onSettled = {});
    /// Doesn't ask the device for permission.
    void DoSetGoalNotificationsEnabled(bool isEnabled);
    /// The callback is told whether the device allows notifications now.
    void EnableDailyGoalNotifications(Listener<bool> onRequestProcessed, bool onlyEnableIfPermissionGranted);
    /// Switches reminders off when the device no longer allows them.
    void VerifyNotificationsEligibility();
    void RefreshNotifications();
    void ShowOpenOSNotificationPagePrompt();

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    /// Draws nothing: the game's own state may not be loaded yet.
    void LoadMyData(KESIStorageReader& reader) override;
    void MergeNewDataFromCloud(KESIStorageReader& newData, KESIStorageReader& previousData) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

    /// Compared with each template's gamesUntilAvailable.
    virtual int GetNumberOfGamesWon() const = 0;
    // The description is null when any deal will do.
    virtual bool IsCurrentGameValidForDealDescription(const DOVDealDescription* description) const = 0;
    virtual void DealGameForDealDescription(const DOVDealDescription* description) = 0;
    /// One for each of the five reminders.
    virtual std::vector<int> GetNotificationRequestCodes() const = 0;
    virtual std::unique_ptr<DOVDailyGoalsNotificationPrompt> CreateDailyGoalsNotificationPromptObject() const;

private:
    using Slots = std::array<DOVGoalPtr, MAX_NUM_GOAL_SLOTS>;

    void StartGoal(DOVGoal& goal);
    void SubscribeToGoalNotifications(DOVGoal& goal);
    void HandleGoalStateChanged(DOVGoal& goal);
    void AwardExperience(int experience);

    void RollNextGoals();
    void RedrawLostGoals();
    DOVGoalPtr RollGoalForIndex(int slot);
    DOVGoalPtr RollRandomGoal(Difficulty difficulty) const;
    DOVGoalPtr RollPremiumGoal() const;
    bool ShouldUseStarterGoal(Difficulty difficulty) const;
    Difficulty EaseDifficultyIfAppropriate(Difficulty difficulty);
    std::vector<int> GetCurrentGoalIds() const;
    std::vector<int> GetExcludedGoalsList() const;
    static std::uint32_t GetPlayerExperience();
    void HandleGoalWasSkipped(int slot);
    void ResetGoalSkipTracking();

    DOVGoalPtr LoadGoal(KESIStorageReader& reader, std::string_view prefixPattern, int slot) const;
    void LoadOldGoals(KESIStorageReader& reader);
    void LoadCurrentGoals(KESIStorageReader& reader);

    void AttemptShowNewGoalsToast();
    void ShowNewGoalsToast();
    bool ShouldShowGoalsProgressToast(const DOVGoal& goal) const;
    void ShowGoalsProgressToast(const DOVGoal& goal);
    static void OnShowingGoalsToast();
    /// False when nothing can show it.
    bool EnqueueGoalToast(const std::shared_ptr<DOVToastBaseConfig>& toast);

    void RegisterNotificationChannel();
    void ScheduleLocalNotificationsIfNeeded();

    Slots currentGoals;
    Slots oldGoals;
    std::vector<int> slotsToRedraw; // their saved goals are no longer in the library
    std::unique_ptr<DOVStarterGoalsController> starterGoals;
    std::unique_ptr<DOVDailyGoalsNotificationPrompt> _notificationPrompt;
    Occasion latestReminderChoice;
    std::shared_ptr<KESTimerBase> newGoalsToastTimer;

    std::array<int, MAX_NUM_GOAL_SLOTS> numGoalsSkipped{};          // today, by slot
    std::array<int, MAX_NUM_RECORDED_GOALS_SKIPPED> skippedGoals{}; // the last ones' ids; 0 for none

    DateTime _nextGoalRefreshTime;
    float secondsToNextTimeSync = 0;
};

} // namespace vorpex

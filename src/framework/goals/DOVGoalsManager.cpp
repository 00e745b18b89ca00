/*
 * Keeps the day's goals in slots, has them judged during play, pays for them and replaces them
 * when the day is over. EvaluateGoals lets goals reach Achieved, which HandleGoalStateChanged
 * passes on as onGoalWasAchieved. ProcessCompletedGoals later turns Achieved into Awarded and pays
 * the experience, and MarkAllAwardedGoalsAsShown closes the chain. RefreshGoalsIfNeeded moves the
 * current goals to oldGoals, where their awards can still be shown, and draws new ones.
 */
#include "framework/goals/DOVGoalsManager.h"

#include "core/localization/LocKeys.h"
#include "core/time/KESDateTime.h"
#include "framework/analytics/DOVStandardAnalyticsManager.h"
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "framework/goals/DOVGoalAudioHooks.h"
#include "framework/goals/DOVStarterGoalsController.h"
#include "framework/progression/DOVProgressionManager.h"

#include <algorithm>

namespace vorpex
{

using GoalState = DOVGoal::GoalState;

// Defined here, where DOVStarterGoalsController is a complete type, because destroying the owning
// pointer needs that.
DOVGoalsManager::DOVGoalsManager() = default;
DOVGoalsManager::~DOVGoalsManager() = default;

void DOVGoalsManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    // The library must be set before this runs, since its starter goals are read here.
    starterGoals = std::make_unique<DOVStarterGoalsController>(goalLibrary->starterGoals);
    _notificationPrompt = CreateDailyGoalsNotificationPromptObject();
    EnableNewGoalsToast();
    onGoalWasAchieved += Bind<&DOVGoalsManager::ShowGoalsProgressToast>(*this);
    if (goalsProgressToastText.empty())
        goalsProgressToastText = LocStringExtentions::Get(LocKey::DOV_GOALS_PROGRESS_TOAST);
}

void DOVGoalsManager::DoFirstUpdate()
{
    if (IsGoalsEnabled()) {
        RedrawLostGoals();
        RefreshGoalsIfNeeded(false);
        // Without a trigger this only tests the statistics again, so a goal whose statistics are
        // already met can become achieved at the start.
        EvaluateGoals(nullptr);
        UpdateGoalsButtonBadgeIfNeeded();
    }
    RegisterNotificationChannel();
    VerifyNotificationsEligibility();
    RefreshNotifications();
    // Awards that a new day has just given are never shown, so the bar includes their experience at once.
    MarkAllAwardedGoalsAsShown();
    // AwardExperience adds one entry per award, and each is matched by one call to the progression
    // manager. With no entries the manager isn't touched.
    for (; !goalsProgressionDeltas.empty(); goalsProgressionDeltas.pop_front())
        DOVProgressionManager::instance->DequeueProgressionDeltaQueue();
}

// The slots.

DOVGoalsManager::Difficulty DOVGoalsManager::GetDefaultDifficultyForSlot(int slot)
{
    if (slot == PREMIUM_GOAL_INDEX)
        return Difficulty::Any;
    // The cast relies on Easy, Medium and Hard being 0, 1 and 2, so slot 1 gives Medium. A slot
    // out of range, even a negative one, gives Hard.
    return slot >= 0 && slot < NON_PREMIUM_GOAL_SLOTS ? static_cast<Difficulty>(slot) : Difficulty::Hard;
}

DOVGoalPtr DOVGoalsManager::GetActiveGoalAtIndex(int slot) const
{
    return slot >= 0 && slot < numGoalSlots() ? currentGoals[slot] : nullptr;
}

DOVGoalPtr DOVGoalsManager::GetOldGoalAtIndex(int slot) const
{
    return slot >= 0 && slot < numGoalSlots() ? oldGoals[slot] : nullptr;
}

std::optional<int> DOVGoalsManager::GetSlotOfActiveGoal(const DOVGoal& goal) const
{
    // Compares the objects and not their IDs, so another copy of the same template isn't found.
    for (int slot = 0; slot < numGoalSlots(); ++slot)
        if (currentGoals[slot].get() == &goal)
            return slot;
    return std::nullopt;
}

bool DOVGoalsManager::hasOldGoals() const
{
    // Compares with a set of empty slots, so a single remaining goal is enough.
    return oldGoals != Slots{};
}

void DOVGoalsManager::ClearOldGoals()
{
    // Emptied before the event, so listeners already find no old goals.
    oldGoals = {};
    onOldGoalsCleared.Trigger();
}

void DOVGoalsManager::StartGoal(DOVGoal& goal)
{
    // The state changes before the manager subscribes, so its handler hears only of later changes.
    goal.SetCurrentGoalState(GoalState::InProgress);
    SubscribeToGoalNotifications(goal);
}

void DOVGoalsManager::SubscribeToGoalNotifications(DOVGoal& goal)
{
    goal.onGoalStateChanged += Bind<&DOVGoalsManager::HandleGoalStateChanged>(*this);
}

void DOVGoalsManager::HandleGoalStateChanged(DOVGoal& goal)
{
    if (goal.currentGoalState() == GoalState::Achieved)
        onGoalWasAchieved.Trigger(goal);
}

// The day.

DateTime DOVGoalsManager::GetNextRefreshDate()
{
    return KESDateTime::Today().AddDays(1);
}

DateTime DOVGoalsManager::nextGoalRefreshTime() const
{
    return KESDateTime::EndAtLatest(_nextGoalRefreshTime, TimeSpan::FromDays(1)).Date();
}

void DOVGoalsManager::DoUpdate(const KESTimeVals& timeVals)
{
    constexpr double TIME_SYNC_SECONDS = 10; // the player may set the clock at any time
    secondsToNextTimeSync -= timeVals.deltaRealTime;
    // The countdown runs on while goals are unavailable, so the check follows in the first update
    // after they become available and it has run out.
    if (secondsToNextTimeSync > 0 || !AreGoalsAvailable())
        return;
    RefreshGoalsIfNeeded(false);
    const double secondsToRefresh = (nextGoalRefreshTime() - KESDateTime::Now()).TotalSeconds();
    // With an hour left the next check comes in 10 seconds, with 4 seconds left in 4, so the
    // change of day isn't noticed late.
    secondsToNextTimeSync = static_cast<float>(std::min(secondsToRefresh, TIME_SYNC_SECONDS));
}

void DOVGoalsManager::OnAppResume()
{
    RefreshGoalsIfNeeded(false);
    // The wait was worked out before the pause, so the next update has to work it out afresh.
    secondsToNextTimeSync = 0;
    VerifyNotificationsEligibility();
}

void DOVGoalsManager::RefreshGoalsIfNeeded(bool forceRefreshGoals)
{
    // Forcing a refresh skips the wait for the day's end, but not the test that goals are enabled.
    const bool isDayOver = KESDateTime::Now() >= nextGoalRefreshTime();
    if (!IsGoalsEnabled() || !(isDayOver || forceRefreshGoals))
        return;

    // Must also come before the count below, which would miss a goal that is still only Achieved.
    ProcessCompletedGoals(); // the level that completed them may still be in play
    DismissGoalToasts();
    if (hasOldGoals())
        ClearOldGoals();
    oldGoals = currentGoals; // they stay in their slots during the draw, so that they aren't drawn again
    // Counts awards whether they were seen or not.
    onGoalsReset.Trigger(static_cast<int>(
        std::ranges::count_if(oldGoals, [](const DOVGoalPtr& goal) { return goal && goal->WasAwarded(); })));
    ResetGoalSkipTracking();
    RollNextGoals();
    // Runs after the whole draw, so listeners find all slots settled. A slot may be empty.
    for (const DOVGoalPtr& goal : currentGoals) {
        if (goal) {
            StartGoal(*goal);
            onGoalAssigned.Trigger(*goal);
        }
    }
    // Set before the last event, so its listeners already read the new time.
    _nextGoalRefreshTime = GetNextRefreshDate();
    onNewGoalsReady.Trigger();
}

// Playing and awarding.

void DOVGoalsManager::EvaluateGoals(const DOVGoalTrigger* trigger)
{
    if (!AreGoalsAvailable())
        return;
    // The copied pointers also keep a replaced goal alive until its evaluation ends. Its
    // replacement doesn't see this trigger.
    for (const DOVGoalPtr& goal : Slots(currentGoals)) // a listener may replace a goal
        if (goal)
            goal->Evaluate(trigger);
}

void DOVGoalsManager::ProcessCompletedGoals()
{
    int numAwarded = 0;
    bool isAnyNew = false;
    for (const DOVGoalPtr& goal : currentGoals) {
        // Premium goals are neither paid here nor counted towards the bonus.
        if (!goal || goal->isPremiumGoal)
            continue;
        if (goal->currentGoalState() == GoalState::Achieved) {
            // Changing the state first lets the count below include this goal, and keeps a later
            // call from paying for it again.
            goal->SetCurrentGoalState(GoalState::Awarded);
            AwardExperience(goal->xpAwarded);
            UpdateGoalCompletedStatistics(*goal);
            DOVStandardAnalyticsManager::LogConversionValue(DOVConversionEventType::GoalCompleted,
                                                            numTotalGoalsWon());
            isAnyNew = true;
        }
        numAwarded += goal->WasAwarded();
    }
    // The bonus falls due in the call that awards the last missing goal. Later calls find all
    // goals awarded but none new, so they don't pay it twice.
    if (!isAnyNew || numAwarded < NON_PREMIUM_GOAL_SLOTS)
        return;
    AwardExperience(bonusExperience);
    totalXPEarnedFromGoals += bonusExperience;
    ++numTimesBonusEarned;
    onBonusCompleted.Trigger();
    DOVStandardAnalyticsManager::LogConversionValue(DOVConversionEventType::BonusCompleted,
                                                    numTimesBonusEarned);
}

void DOVGoalsManager::AwardExperience(int experience)
{
    // A negative amount becomes 0, as the cast would turn -1 into 4294967295. Without a
    // progression manager nothing is paid or queued.
    if (const Ref<DOVProgressionManager> progression = DOVProgressionManager::instance)
        goalsProgressionDeltas.push_back(
            progression->AddExpToPlayer(static_cast<std::uint32_t>(std::max(experience, 0)), true));
}

void DOVGoalsManager::UpdateGoalCompletedStatistics(const DOVGoal& goal)
{
    totalXPEarnedFromGoals += goal.xpAwarded;
    // A premium goal counts only as premium, whatever its difficulty. With 100 experience and a
    // bonus of 50 it adds 150 to the total.
    if (goal.isPremiumGoal) {
        ++numPremiumGoalsWon;
        totalXPEarnedFromGoals += goal.premiumXpBonus;
        return;
    }
    numEasyGoalsWon += goal.difficulty == Difficulty::Easy;
    numMediumGoalsWon += goal.difficulty == Difficulty::Medium;
    numHardGoalsWon += goal.difficulty == Difficulty::Hard;
}

static bool IsAwardUnseen(const DOVGoalPtr& goal)
{
    // Tests for exactly Awarded, because WasAwarded would also accept awards already seen.
    return goal && goal->currentGoalState() == GoalState::Awarded;
}

bool DOVGoalsManager::IsAnyCurrentGoalAwarded() const
{
    return std::ranges::any_of(currentGoals, IsAwardUnseen);
}

bool DOVGoalsManager::IsAnyOldGoalAwarded() const
{
    return std::ranges::any_of(oldGoals, IsAwardUnseen);
}

void DOVGoalsManager::MarkAllAwardedGoalsAsShown()
{
    for (const Slots* slots : {&oldGoals, &currentGoals})
        for (const DOVGoalPtr& goal : *slots)
            if (IsAwardUnseen(goal))
                goal->SetCurrentGoalState(GoalState::AwardedAndSeen);
}

// A game for a goal.

bool DOVGoalsManager::IsCurrentGameValidForGoal(const DOVGoal* goal) const
{
    // The description is null when any deal will do. The temporary may be its last owner, so the
    // pointer is good only during this call.
    return goal && goal->currentGoalState() == GoalState::InProgress &&
           IsCurrentGameValidForDealDescription(goal->GetRequiredDealDescription().get());
}

bool DOVGoalsManager::IsSpecificDealRequiredForGoal(const DOVGoal* goal)
{
    return goal && goal->currentGoalState() == GoalState::InProgress && goal->GetRequiredDealDescription();
}

void DOVGoalsManager::DealGameForGoal(const DOVGoal* goal)
{
    DealGameForDealDescription(goal ? goal->GetRequiredDealDescription().get() : nullptr);
}

// What the views show.

void DOVGoalsManager::SetGoalAnimationsEnabled(bool isEnabled)
{
    goalAnimationsEnabled = isEnabled;
    if (!isEnabled) {
        UpdateGoalsButtonBadgeIfNeeded();
        DismissGoalToasts();
    }
    // Triggered last, so listeners find the badge and toasts already settled when animations go
    // off.
    animationsToggled.Trigger(isEnabled);
}

void DOVGoalsManager::UpdateGoalsButtonBadgeIfNeeded()
{
    // Old goals or an unseen tutorial call for the badge, but a queued toast holds it back, and so
    // do disabled animations.
    SetGoalsButtonBadged(goalAnimationsEnabled && (hasOldGoals() || !hasEverShownGoalsTutorial) &&
                         !isNewGoalsToastQueued);
}

void DOVGoalsManager::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, goalLibrary);
    VORPEX_FIELDS(fields, audioHooks, premiumGoalEnabled, bonusExperience, goalsProgressToastText);
}

} // namespace vorpex

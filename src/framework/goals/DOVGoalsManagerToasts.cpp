// The two toasts: new goals have come, and a goal was reached during play.
#include "framework/goals/DOVGoalsManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/localization/LocKeys.h"
#include "core/time/KESTimers.h"
#include "framework/goals/DOVGoalAudioHooks.h"
#include "framework/goals/views/toasts/GoalToastConfigs.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{
namespace
{

// Builds the goal toasts and hands them to the UI manager's toast system. The new goals toast
// starts from onNewGoalsReady and waits out a short countdown, while a progress toast is enqueued
// at once. Both pass through EnqueueGoalToast, which sets their common duration and tap handling.
// isNewGoalsToastQueued is set when the countdown starts and cleared when the toast shows, is
// dismissed or can't be enqueued.
constexpr float GOAL_TOAST_SECONDS = 4;

Ref<DOVToastSystem> GameToasts()
{
    const Ref<DOVStandardUIManager> ui = DOVStandardUIManager::dovInstance();
    return ui ? ui->ToastSystem() : nullptr;
}

} // namespace

void DOVGoalsManager::PreventNewGoalsToast()
{
    // The listener is identified by method and object, so a newly made Bind removes the one added
    // earlier.
    onNewGoalsReady -= Bind<&DOVGoalsManager::AttemptShowNewGoalsToast>(*this);
}

void DOVGoalsManager::EnableNewGoalsToast()
{
    PreventNewGoalsToast(); // never two toasts for one refresh
    onNewGoalsReady += Bind<&DOVGoalsManager::AttemptShowNewGoalsToast>(*this);
}

void DOVGoalsManager::AttemptShowNewGoalsToast()
{
    if (!goalAnimationsEnabled || !DOVStandardUIManager::dovInstance())
        return;
    const float seconds = KESAppSessionInfo::isFreshInstall ? 1.5f : 0.1f;
    // Kept in a member so that DismissNewGoalsToasts can stop the countdown before a toast exists.
    newGoalsToastTimer =
        std::make_shared<KESCountdownTimer>(seconds, Bind<&DOVGoalsManager::ShowNewGoalsToast>(*this))
            ->Start();
    isNewGoalsToastQueued = true;
}

void DOVGoalsManager::ShowNewGoalsToast()
{
    const auto toast = std::make_shared<DOVNewGoalsToastConfig>();
    toast->text = LocStringExtentions::Get(LocKey::DOV_NEW_GOALS_TOAST);
    toast->targetGoalsIcon = uiCheckmarkCallback ? uiCheckmarkCallback() : nullptr;
    toast->shouldUnderlineTextIfTappable = true;
    toast->showingCB = {*this, [this] { isNewGoalsToastQueued = false; }};
    toast->dismissedCB = {*this, [this] {
                              isNewGoalsToastQueued = false; // it may never have shown
                              OnNewGoalsToastDismissed();
                          }};
    // With no toast to report back, the callback is run by hand, so the flag is cleared and
    // OnNewGoalsToastDismissed still gets its call.
    if (!EnqueueGoalToast(toast))
        toast->dismissedCB();
}

bool DOVGoalsManager::ShouldShowGoalsProgressToast(const DOVGoal& goal) const
{
    return goalAnimationsEnabled && !goal.onlyEvaluateOnGameOver;
}

void DOVGoalsManager::ShowGoalsProgressToast(const DOVGoal& goal)
{
    // A goal that was skipped or whose day is over has no slot, and gets no toast.
    const std::optional<int> slot = GetSlotOfActiveGoal(goal);
    if (!slot || !ShouldShowGoalsProgressToast(goal))
        return;
    // The toast gets a number counted from 1, so slot 0 is passed as 1.
    const auto toast = std::make_shared<DOVGoalsProgressToastConfig>(GetGoalProgressToastTextForIndex(*slot),
                                                                     *slot + 1, currentGoals[*slot]);
    toast->showingCB = Bind<&OnShowingGoalsToast>();
    EnqueueGoalToast(toast);
}

void DOVGoalsManager::OnShowingGoalsToast()
{
    DOVGoalAudioHooks::Sounds().progressToast.Play();
}

bool DOVGoalsManager::EnqueueGoalToast(const std::shared_ptr<DOVToastBaseConfig>& toast)
{
    toast->showDuration = GOAL_TOAST_SECONDS;
    toast->canBeDismissedEarly = false;
    toast->tappedCB = {*this, [this] { onToastTapped.Trigger(); }};
    return GameToasts() && GameToasts()->EnqueueToast(toast);
}

void DOVGoalsManager::DismissNewGoalsToasts()
{
    // A countdown left running would enqueue its toast after this dismissal.
    if (const auto timer = std::exchange(newGoalsToastTimer, nullptr))
        timer->Stop();
    // Cleared here because a stopped countdown has no toast whose callbacks would do it.
    isNewGoalsToastQueued = false;
    if (const Ref<DOVToastSystem> toasts = GameToasts())
        toasts->DismissToastsOfType<DOVNewGoalsToastConfig>();
}

void DOVGoalsManager::DismissGoalToasts()
{
    DismissNewGoalsToasts();
    if (const Ref<DOVToastSystem> toasts = GameToasts())
        toasts->DismissToastsOfType<DOVGoalsProgressToastConfig>();
}

} // namespace vorpex

// The award of goals in a game with experience: it flies from each card into the bar.
#include "framework/goals/views/DOVGoalsController.h"

#include "core/time/KESTimers.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/bar/DOVProgressionController.h"
#include "framework/progression/views/levelup/DOVLevelUpAnimationSequence.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{
namespace
{

constexpr float BONUS_EXPERIENCE_DELAY_SECONDS = 1.25f; // the bonus display has turned over by then

/// Animates the experience of the oldest award that hasn't been shown: it flies into the bar.
void FlyOldestAward(const Transform* origin, const Listener<>& onComplete)
{
    const auto& awards = DOVGoalsManager::instance->goalsProgressionDeltas;
    if (awards.empty() || !origin)
        return onComplete();
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    ui.CancelProgressionAnimations(false);
    ui.StartProgressionAnimation(*origin, awards.front().expAdded, onComplete);
}

/// Removes the oldest award from the queue and shows the bar with it, whether or not the animation has run.
void SettleOldestAward()
{
    auto& awards = DOVGoalsManager::instance->goalsProgressionDeltas;
    if (awards.empty())
        return;
    awards.pop_front();
    DOVProgressionManager::instance->DequeueProgressionDeltaQueue();
    if (const auto& bar = DOVStandardUIManager::dovInstance()->ProgressionBar()) {
        bar->CancelAnimation(false);
        bar->ReloadView();
    }
}

bool CompletesTheBonus(const std::vector<DOVGoalPtr>& goals)
{
    int numAwarded = 0;
    bool isAnyNew = false;
    for (const DOVGoalPtr& goal : goals) {
        if (!goal || goal->isPremiumGoal)
            continue;
        numAwarded += goal->WasAwarded();
        isAnyNew |= goal->currentGoalState() == DOVGoal::GoalState::Awarded;
    }
    return isAnyNew && numAwarded >= DOVGoalsManager::NON_PREMIUM_GOAL_SLOTS;
}

} // namespace

void DOVGoalsController::AddGoalAwardAnimationToSequences(bool isAwardingOldGoals)
{
    const DOVGoalsManager& manager = *DOVGoalsManager::instance;
    if (!manager.IsAnyGoalAwarded())
        return;
    const Goals goals = GetGoalSet(isAwardingOldGoals);
    const bool playsBonus = CompletesTheBonus(goals);
    // When the current goals follow the old ones, the level rises once, after both.
    const bool isLastAward = !isAwardingOldGoals || !manager.IsAnyCurrentGoalAwarded();

    QueueAwardStart(goals);
    QueueStep(
        [](const Listener<>& done) { DOVStandardUIManager::dovInstance()->ShowProgressionUI(false, done); });
    for (int slot = 0; slot < std::ssize(goals); ++slot) {
        if (!IsInState(goals[slot], DOVGoal::GoalState::Awarded))
            continue;
        QueueScrollToGoal(slot);
        QueueGoalCheck(slot, {});
        QueueGoalExperience(goals, slot);
    }
    if (playsBonus)
        QueueBonusExperience();
    QueueStep([isLastAward](const Listener<>& done) {
        // Awards that were never shown, such as those of the day before yesterday, would hold the bar back.
        while (isLastAward && !DOVGoalsManager::instance->goalsProgressionDeltas.empty())
            SettleOldestAward();
        DOVStandardUIManager::dovInstance()->HideProgressionUI(done);
    });

    const auto& awards = manager.goalsProgressionDeltas;
    if (isLastAward && !awards.empty() && awards.front().startingLevel < awards.back().endingLevel)
        sequencesQueue.Enqueue({std::make_shared<DOVLevelUpAnimationSequence>(awards.back().endingLevel)});
    if (playsBonus)
        QueueReminderPrompt();
    QueueAwardEnd();
}

void DOVGoalsController::QueueGoalExperience(const Goals& goals, int slot)
{
    const auto fly = [this, slot](const Listener<>& done) {
        DisplayedLayout().ScrollToGoalAtIndex(slot, Elements::Scroll::AtOnce);
        const DOVGoalView* card = DisplayedLayout().GetGoalViewAtIndex(slot);
        FlyOldestAward(card ? card->coinIconTransform() : nullptr, done);
    };
    QueueSkippableStep(fly, [this, goals, slot](bool) {
        SettleOldestAward();
        MarkGoalAsSeen(goals, slot);
    });
}

void DOVGoalsController::QueueBonusExperience()
{
    const auto delay = std::make_shared<std::shared_ptr<KESTimerBase>>();
    const auto celebrate = [this, delay](const Listener<>& done) {
        StartBonusAnimation({});
        const Listener<> fly(
            *this, [this, done] { FlyOldestAward(DisplayedLayout().bonusCoinIconTransform(), done); });
        *delay = std::make_shared<KESCountdownTimer>(BONUS_EXPERIENCE_DELAY_SECONDS, fly)->Start();
    };
    QueueSkippableStep(celebrate, [this, delay](bool wasSkipped) {
        if (*delay)
            (*delay)->Stop();
        EndBonusAnimation(wasSkipped);
        SettleOldestAward();
    });
}

} // namespace vorpex

// The steps that the goals screen plays: the turn to a new day's goals, and the parts of an award.
#include "framework/goals/views/DOVGoalsController.h"

#include "core/time/KESTimers.h"
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "framework/goals/DOVGoalsManager.h"

namespace vorpex
{
using enum DOVGoal::GoalState;

DOVGoalsController::Goals DOVGoalsController::GetGoalSet(bool argIsOld)
{
    const DOVGoalsManager& manager = *DOVGoalsManager::instance;
    Goals goals;
    for (int slot = 0; slot < manager.numGoalSlots(); ++slot)
        goals.push_back(argIsOld ? manager.GetOldGoalAtIndex(slot) : manager.GetActiveGoalAtIndex(slot));
    return goals;
}

// The queue.

void DOVGoalsController::QueueStep(Work argWork)
{
    sequencesQueue.Enqueue(
        {std::make_shared<KESSequenceableAction>(std::move(argWork), nullptr, false, false)});
}

void DOVGoalsController::QueueSkippableStep(Work argWork, Cleanup argCleanup)
{
    sequencesQueue.Enqueue(
        {std::make_shared<KESSequenceableAction>(std::move(argWork), std::move(argCleanup), true, false)});
}

void DOVGoalsController::BeginSequences()
{
    if (IsSequencePlaying())
        return;
    SetButtonsInteractable(false);
    sequencesQueue.BeginSequences(Bind<&DOVGoalsController::OnSequencesComplete>(*this));
}

bool DOVGoalsController::QueueOpeningSteps()
{
    const DOVGoalsManager& goals = *DOVGoalsManager::instance;
    const bool awardsOld = shouldAwardGoalsIfNeeded && goals.IsAnyOldGoalAwarded();
    const bool awardsCurrent = shouldAwardGoalsIfNeeded && goals.IsAnyCurrentGoalAwarded();
    if (awardsOld)
        AddGoalAwardAnimationToSequences(true);
    if (goals.hasOldGoals())
        QueueSkippableStep([this](const Listener<>& done) { FlipToNextGoals(done); });
    if (awardsCurrent)
        AddGoalAwardAnimationToSequences(false);
    if (awardsOld || awardsCurrent)
        return true;
    QueueSkippableStep([this](const Listener<>& done) {
        if (DOVGoalsManager::instance->hasEverShownGoalsTutorial)
            ScrollToNextRelevantGoal(done);
        else
            onTutorialRequested.Trigger(done);
    });
    return false;
}

void DOVGoalsController::HandleAwardAnimationSequenceInterrupted()
{
    const auto waitForLayout = [](const Listener<>& done) {
        std::make_shared<KESCountdownTimer>(0, done)->Start();
    };
    sequencesQueue.InsertAtFront(
        std::make_shared<KESSequenceableAction>(waitForLayout, nullptr, false, false));
    sequencesQueue.SkipSequence();
}

void DOVGoalsController::ScrollToNextRelevantGoal(const Listener<>& argOnComplete)
{
    const Goals goals = GetGoalSet(false);
    for (const DOVGoal::GoalState state : {InProgress, Achieved}) {
        const auto found =
            std::ranges::find_if(goals, [state](const auto& goal) { return IsInState(goal, state); });
        if (found == goals.end())
            continue;
        if (const int slot = static_cast<int>(found - goals.begin()); slot > 0)
            ForEachLayout(&Elements::ScrollToGoalAtIndex, slot, Elements::Scroll::AnimatedIfAway, nullptr);
        break;
    }
    argOnComplete();
}

// A new day.

void DOVGoalsController::OnNewGoalsReady()
{
    approxSecondsToRefreshTime = 0; // reads the clock again
    QueueSkippableStep([this](const Listener<>& done) {
        if (!DOVGoalsManager::instance
                 ->hasOldGoals()) // an earlier flip took them, and awards may have followed it
            ForEachLayout(&Elements::Refresh);
        FlipToNextGoals(done);
    });
    BeginSequences();
}

void DOVGoalsController::FlipToNextGoals(const Listener<>& argOnComplete)
{
    constexpr float SECONDS_BETWEEN_FLIPS = 0.5f;
    DOVGoalsManager& manager = *DOVGoalsManager::instance;
    if (!manager.hasOldGoals())
        return argOnComplete();

    const auto layoutsLeft = std::make_shared<std::size_t>(instancedElements.size());
    const Listener<> onLastFlipped(*this, [this, layoutsLeft, argOnComplete] {
        if (--*layoutsLeft > 0)
            return;
        OnFlipToNextGoalsCompleted();
        argOnComplete();
    });
    const Goals goals = GetGoalSet(false);
    bool areAllSeen = true;
    for (int slot = 0; slot < std::ssize(goals); ++slot) {
        const bool isSeen = IsInState(goals[slot], AwardedAndSeen);
        areAllSeen &= isSeen;
        ForEachLayout(&Elements::SetGoalChecked, slot, isSeen, true);
        const Listener<> onFlipped = slot + 1 == std::ssize(goals) ? onLastFlipped : nullptr;
        const Listener<> flip(*this, [this, slot, goal = goals[slot], onFlipped] {
            FlipSlot(slot, goal, Elements::Scroll::AlwaysAnimated, onFlipped);
        });
        std::make_shared<KESCountdownTimer>(SECONDS_BETWEEN_FLIPS * static_cast<float>(slot), flip)->Start();
    }
    ForEachLayout(&Elements::SetBonusAchieved, areAllSeen, true, nullptr);

    manager.ClearOldGoals();
    manager.DismissNewGoalsToasts();
    manager.UpdateGoalsButtonBadgeIfNeeded();
}

void DOVGoalsController::FlipSlot(int argSlot, const DOVGoalPtr& argGoal, Elements::Scroll argScroll,
                                  const Listener<>& argOnFlipped)
{
    ForEachLayout([&](Elements& layout) {
        const auto flip = [&layout, argSlot, argGoal, argOnFlipped] {
            layout.AnimateFlipToGoal(argSlot, argGoal, argOnFlipped);
        };
        layout.ScrollToGoalAtIndex(argSlot, argScroll, {layout, flip});
    });
}

// Awards. They play on the displayed layout; their clean-ups bring all layouts to the end state.

static void SetCardEnabled(const DOVGoalsElements& layout, int slot, bool isEnabled, bool animate)
{
    if (DOVGoalView* view = layout.GetGoalViewAtIndex(slot))
        view->SetViewEnabled(isEnabled, animate);
}

void DOVGoalsController::QueueAwardStart(const Goals& argGoals)
{
    const auto lightAwardedCards = [this, argGoals] {
        for (int slot = 0; slot < std::ssize(argGoals); ++slot)
            SetCardEnabled(DisplayedLayout(), slot, IsInState(argGoals[slot], Awarded), false);
    };
    if (sequencesQueue.Length() == 0) // else the cards still show the old goals
        lightAwardedCards();
    QueueStep([this, lightAwardedCards](const Listener<>& done) {
        awardSequenceRunning = true;
        lightAwardedCards();
        done();
    });
}

void DOVGoalsController::QueueScrollToGoal(int argSlot)
{
    const auto scroll = [this, argSlot](const Listener<>& done) {
        DisplayedLayout().ScrollToGoalAtIndex(argSlot, Elements::Scroll::AnimatedIfAway, done);
    };
    QueueSkippableStep(scroll, [this, argSlot](bool wasSkipped) {
        if (!wasSkipped)
            return;
        ForEachLayout(&Elements::CancelScrollToGoalAtIndex, false);
        DisplayedLayout().ScrollToGoalAtIndex(argSlot, Elements::Scroll::AtOnce);
    });
}

void DOVGoalsController::QueueGoalCheck(int argSlot, Listener<> argOnChecked)
{
    const auto check = [this, argSlot](const Listener<>& done) {
        DisplayedLayout().ScrollToGoalAtIndex(argSlot, Elements::Scroll::AtOnce);
        DisplayedLayout().AnimateGoalCompletion(argSlot, done);
    };
    QueueSkippableStep(check, [this, argSlot, argOnChecked](bool wasSkipped) {
        ForEachLayout([&](Elements& layout) {
            if (wasSkipped)
                layout.CancelAnimateGoalCompletion(argSlot, false);
            if (DOVGoalView* view = layout.GetGoalViewAtIndex(argSlot))
                view->SetViewChecked(true);
            layout.SetGoalChecked(argSlot, true, false);
        });
        argOnChecked();
    });
}

void DOVGoalsController::MarkGoalAsSeen(const Goals& argGoals, int argSlot)
{
    argGoals[argSlot]->SetCurrentGoalState(AwardedAndSeen);
    if (std::ranges::any_of(argGoals, [](const DOVGoalPtr& goal) { return IsInState(goal, Awarded); }))
        ForEachLayout(
            [&](Elements& layout) { SetCardEnabled(layout, argSlot, false, &layout == &DisplayedLayout()); });
}

void DOVGoalsController::StartBonusAnimation(const Listener<>& argOnComplete)
{
    for (int slot = 0; slot < DOVGoalsManager::MAX_NUM_GOAL_SLOTS; ++slot)
        SetCardEnabled(DisplayedLayout(), slot, false, true);
    DisplayedLayout().AnimateBonusAchieved(argOnComplete);
}

void DOVGoalsController::EndBonusAnimation(bool argWasSkipped)
{
    if (argWasSkipped)
        ForEachLayout(&Elements::CancelAnimateBonusAchieved, false);
    ForEachLayout(&Elements::SetBonusAchieved, true, false, nullptr);
}

void DOVGoalsController::QueueReminderPrompt()
{
    QueueStep([](const Listener<>& done) {
        if (!DOVGoalsManager::instance->notificationPrompt().AttemptToShow(done))
            done();
    });
}

void DOVGoalsController::QueueAwardEnd()
{
    QueueStep([this](const Listener<>& done) {
        for (int slot = 0; slot < DOVGoalsManager::MAX_NUM_GOAL_SLOTS; ++slot)
            ForEachLayout([slot](Elements& layout) { SetCardEnabled(layout, slot, true, true); });
        awardSequenceRunning = false;
        done();
    });
}

} // namespace vorpex

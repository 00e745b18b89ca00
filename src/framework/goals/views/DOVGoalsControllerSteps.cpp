// The steps that the goals screen plays: the turn to a new day's goals, and the parts of an award.
#include "framework/goals/views/DOVGoalsController.h"

#include "core/time/KESTimers.h"
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "framework/goals/DOVGoalsManager.h"

namespace vorpex
{

using enum DOVGoal::GoalState;

DOVGoalsController::Goals DOVGoalsController::GetGoalSet(bool isOld)
{
    const DOVGoalsManager& manager = *DOVGoalsManager::instance;
    Goals goals;
    // Empty slots are kept as null, so that an index into the result is also the slot.
    for (int slot = 0; slot < manager.numGoalSlots(); ++slot)
        goals.push_back(isOld ? manager.GetOldGoalAtIndex(slot) : manager.GetActiveGoalAtIndex(slot));
    return goals;
}

// The queue.

void DOVGoalsController::QueueStep(Work work)
{
    sequencesQueue.Enqueue({std::make_shared<KESSequenceableAction>(std::move(work))});
}

void DOVGoalsController::QueueSkippableStep(Work work, Cleanup cleanup)
{
    sequencesQueue.Enqueue(
        {std::make_shared<KESSequenceableAction>(std::move(work), std::move(cleanup), true)});
}

// Call it after queueing. If the queue is already playing, the new steps just wait in it, and the
// buttons stay locked from the first start.
void DOVGoalsController::BeginSequences()
{
    if (IsSequencePlaying())
        return;
    // Locked before the start, so that a queue which finishes at once unlocks them last.
    SetButtonsInteractable(false);
    sequencesQueue.BeginSequences(Bind<&DOVGoalsController::OnSequencesComplete>(*this));
}

bool DOVGoalsController::QueueOpeningSteps()
{
    const DOVGoalsManager& goals = *DOVGoalsManager::instance;
    // Both answers are taken before anything plays, because the awards mark their goals as seen
    // and the flip clears the old ones.
    const bool awardsOld = shouldAwardGoalsIfNeeded && goals.IsAnyOldGoalAwarded();
    const bool awardsCurrent = shouldAwardGoalsIfNeeded && goals.IsAnyCurrentGoalAwarded();
    if (awardsOld)
        AddGoalAwardAnimationToSequences(true);
    // The flip stands between the two awards because the cards show the old goals until then. With
    // awards on both days the order is: old award, flip, current award.
    if (goals.hasOldGoals())
        QueueSkippableStep([this](const Listener<>& done) { FlipToNextGoals(done); });
    if (awardsCurrent)
        AddGoalAwardAnimationToSequences(false);
    if (awardsOld || awardsCurrent)
        return true;
    // Only an opening without awards scrolls or asks for the tutorial. The choice is made when the
    // step plays, and the tutorial's listener gets done, so the queue waits for it to close.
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
    // Inserted before the skip, so that this wait is what follows the interrupted step. It ends
    // through a timer of zero seconds instead of calling done directly, which keeps the next step
    // from starting inside this call.
    sequencesQueue.InsertAtFront(std::make_shared<KESSequenceableAction>(waitForLayout));
    sequencesQueue.SkipSequence();
}

void DOVGoalsController::ScrollToNextRelevantGoal(const Listener<>& onComplete)
{
    const Goals goals = GetGoalSet(false);
    // A goal in progress is preferred to an achieved one, whatever their slots. With an achieved
    // goal in slot 0 and one in progress in slot 2, the first pass finds slot 2 and the loop ends.
    for (const DOVGoal::GoalState state : {InProgress, Achieved}) {
        const auto found =
            std::ranges::find_if(goals, [state](const auto& goal) { return IsInState(goal, state); });
        if (found == goals.end())
            continue;
        if (const int slot = static_cast<int>(found - goals.begin()); slot > 0)
            ForEachLayout(&Elements::ScrollToGoalAtIndex, slot, Elements::Scroll::AnimatedIfAway, nullptr);
        break;
    }
    // The scroll gets no callback, so the step completes without waiting for it.
    onComplete();
}

// A new day.

void DOVGoalsController::OnNewGoalsReady()
{
    approxSecondsToRefreshTime = 0; // reads the clock again
    // Queued, not run directly, so that an award now playing on the old goals' cards can finish
    // before they turn.
    QueueSkippableStep([this](const Listener<>& done) {
        // An earlier flip may have taken them, and awards may have followed it.
        if (!DOVGoalsManager::instance->hasOldGoals())
            ForEachLayout(&Elements::Refresh);
        FlipToNextGoals(done);
    });
    BeginSequences();
}

void DOVGoalsController::FlipToNextGoals(const Listener<>& onComplete)
{
    constexpr float SECONDS_BETWEEN_FLIPS = 0.5f;
    DOVGoalsManager& manager = *DOVGoalsManager::instance;
    if (!manager.hasOldGoals())
        return onComplete();

    // FlipSlot calls back once for each layout, but the step may complete only once. With two
    // layouts the count goes from 2 to 1, then to 0, and only the second call gets through.
    const auto layoutsLeft = std::make_shared<std::size_t>(instancedElements.size());
    const Listener<> onLastFlipped(*this, [this, layoutsLeft, onComplete] {
        if (--*layoutsLeft > 0)
            return;
        OnFlipToNextGoalsCompleted();
        onComplete();
    });
    const Goals goals = GetGoalSet(false);
    bool areAllSeen = true;
    for (int slot = 0; slot < std::ssize(goals); ++slot) {
        const bool isSeen = IsInState(goals[slot], AwardedAndSeen);
        areAllSeen &= isSeen;
        ForEachLayout(&Elements::SetGoalChecked, slot, isSeen, Animate::Yes);
        // Only the last slot reports back, since its flip starts last.
        const Listener<> onFlipped = slot + 1 == std::ssize(goals) ? onLastFlipped : nullptr;
        const Listener<> flip(*this, [this, slot, goal = goals[slot], onFlipped] {
            FlipSlot(slot, goal, Elements::Scroll::AlwaysAnimated, onFlipped);
        });
        // The delays grow with the slot: three cards start at 0, 0.5 and 1 second. Each timer
        // holds its own goal, so a later change of the slots doesn't alter this turn.
        std::make_shared<KESCountdownTimer>(SECONDS_BETWEEN_FLIPS * static_cast<float>(slot), flip)->Start();
    }
    // No callback is passed, because none comes when the display already looks right. The step's
    // end rests on the cards alone.
    ForEachLayout(&Elements::SetBonusAchieved, areAllSeen, Animate::Yes, nullptr);

    // Cleared at once, while the cards are still turning: another flip that is already queued then
    // finds no old goals and completes immediately.
    manager.ClearOldGoals();
    manager.DismissNewGoalsToasts();
    manager.UpdateGoalsButtonBadgeIfNeeded();
}

void DOVGoalsController::FlipSlot(int slot, const DOVGoalPtr& goal, Elements::Scroll scroll,
                                  const Listener<>& onFlipped)
{
    // Each layout turns its card when its own scroll is done, so onFlipped can come at different
    // times for different layouts.
    ForEachLayout([&](Elements& layout) {
        const auto flip = [&layout, slot, goal, onFlipped] {
            layout.AnimateFlipToGoal(slot, goal, onFlipped);
        };
        layout.ScrollToGoalAtIndex(slot, scroll, {layout, flip});
    });
}

// Awards. They play on the displayed layout; their clean-ups bring all layouts to the end state.

static void SetCardEnabled(const DOVGoalsElements& layout, int slot, bool isEnabled, Animate animate)
{
    // A slot without a view is passed over, which lets callers loop up to the maximum number of
    // slots.
    if (DOVGoalView* view = layout.GetGoalViewAtIndex(slot))
        view->SetViewEnabled(isEnabled, animate == Animate::Yes);
}

void DOVGoalsController::QueueAwardStart(const Goals& goals)
{
    const auto lightAwardedCards = [this, goals] {
        for (int slot = 0; slot < std::ssize(goals); ++slot)
            SetCardEnabled(DisplayedLayout(), slot, IsInState(goals[slot], Awarded), Animate::No);
    };
    // With an empty queue the cards already show this set, so they are dimmed before the first
    // step plays.
    if (sequencesQueue.Length() == 0) // else the cards still show the old goals
        lightAwardedCards();
    QueueStep([this, lightAwardedCards](const Listener<>& done) {
        // Raised by a step and lowered by the one from QueueAwardEnd, so the flag covers the
        // playing of the award and not the time it waits in the queue.
        awardSequenceRunning = true;
        lightAwardedCards();
        done();
    });
}

void DOVGoalsController::QueueScrollToGoal(int slot)
{
    const auto scroll = [this, slot](const Listener<>& done) {
        DisplayedLayout().ScrollToGoalAtIndex(slot, Elements::Scroll::AnimatedIfAway, done);
    };
    QueueSkippableStep(scroll, [this, slot](bool wasSkipped) {
        // After a normal end the card is in place. After a skip the running scroll is cancelled in
        // every layout without its callback, and the displayed layout, which may be another one by
        // now, jumps to the card.
        if (!wasSkipped)
            return;
        ForEachLayout(&Elements::CancelScrollToGoalAtIndex, false);
        DisplayedLayout().ScrollToGoalAtIndex(slot, Elements::Scroll::AtOnce);
    });
}

void DOVGoalsController::QueueGoalCheck(int slot, Listener<> onChecked)
{
    const auto check = [this, slot](const Listener<>& done) {
        // Repeats the scroll without animation, in case the layout has changed since the scroll
        // step.
        DisplayedLayout().ScrollToGoalAtIndex(slot, Elements::Scroll::AtOnce);
        DisplayedLayout().AnimateGoalCompletion(slot, done);
    };
    // The clean-up runs after a skip and after a normal end. It sets card and cell in every
    // layout, because the animation ran only on the displayed one.
    QueueSkippableStep(check, [this, slot, onChecked](bool wasSkipped) {
        ForEachLayout([&](Elements& layout) {
            if (wasSkipped)
                layout.CancelAnimateGoalCompletion(slot, false);
            if (DOVGoalView* view = layout.GetGoalViewAtIndex(slot))
                view->SetViewChecked(true);
            layout.SetGoalChecked(slot, true, Animate::No);
        });
        onChecked();
    });
}

void DOVGoalsController::MarkGoalAsSeen(const Goals& goals, int slot)
{
    goals[slot]->SetCurrentGoalState(AwardedAndSeen);
    // The state is changed first, so this goal no longer counts. With two awarded goals the first
    // card dims after its award, and the second stays lit because nothing is left to wait for.
    if (std::ranges::any_of(goals, [](const DOVGoalPtr& goal) { return IsInState(goal, Awarded); }))
        ForEachLayout([&](Elements& layout) {
            SetCardEnabled(layout, slot, false, &layout == &DisplayedLayout() ? Animate::Yes : Animate::No);
        });
}

void DOVGoalsController::StartBonusAnimation(const Listener<>& onComplete)
{
    for (int slot = 0; slot < DOVGoalsManager::MAX_NUM_GOAL_SLOTS; ++slot)
        SetCardEnabled(DisplayedLayout(), slot, false, Animate::Yes);
    DisplayedLayout().AnimateBonusAchieved(onComplete);
}

void DOVGoalsController::EndBonusAnimation(bool wasSkipped)
{
    // Cancelled without the callback, so the turn of the display is left to the next call, which
    // sets the end look in every layout.
    if (wasSkipped)
        ForEachLayout(&Elements::CancelAnimateBonusAchieved, false);
    ForEachLayout(&Elements::SetBonusAchieved, true, Animate::No, nullptr);
}

void DOVGoalsController::QueueReminderPrompt()
{
    QueueStep([](const Listener<>& done) {
        // A prompt that is not shown won't call done, so the step has to complete itself or the
        // queue would stop here.
        if (!DOVGoalsManager::instance->notificationPrompt().AttemptToShow(done))
            done();
    });
}

void DOVGoalsController::QueueAwardEnd()
{
    QueueStep([this](const Listener<>& done) {
        // Undoes the dimming in every layout, including cards dimmed for the bonus or for having
        // no award.
        for (int slot = 0; slot < DOVGoalsManager::MAX_NUM_GOAL_SLOTS; ++slot)
            ForEachLayout([slot](Elements& layout) { SetCardEnabled(layout, slot, true, Animate::Yes); });
        awardSequenceRunning = false;
        done();
    });
}

} // namespace vorpex

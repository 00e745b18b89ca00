/*
 * Plays an endless demonstration on one cell and, if there is one, a card. Each step starts the
 * next through a callback: check, wait, reset, wait, and again from StartAnimation. StopAnimation
 * breaks the loop by ending the tweens and the card's animation without callbacks, then puts the
 * unchecked look back.
 */
#include "framework/goals/views/DOVGoalsTutorialElements.h"

#include "framework/goals/views/DOVGoalView.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVGoalsTutorialElements);

void DOVGoalsTutorialElements::Init(const Listener<>& onClose, Listener<> onNext, Listener<> onPrevious)
{
    DOVPaginatedPopupElements::Init(onClose, std::move(onNext), std::move(onPrevious));
    tweens.holdTopFrameRate = false;
    if (!goalView)
        return;
    goalView->SetIsMuted(true);
    goalView->LetFrameRateFall();
}

bool DOVGoalsTutorialElements::HasAnimatedCell() const
{
    // The shortest list counts, so that a valid index can be used in all three.
    const std::size_t numCells =
        std::min({goalIncompleteParents.size(), goalCompleteParents.size(), goalCompleteCheckmarks.size()});
    return animatedGoalIndex >= 0 && animatedGoalIndex < static_cast<int>(numCells);
}

void DOVGoalsTutorialElements::StartAnimation()
{
    if (!HasAnimatedCell())
        return;
    // Each round starts from the unchecked look, with nothing left running from the one before.
    StopAnimation();
    const Listener<> reset = Bind<&DOVGoalsTutorialElements::ResetAfterDelay>(*this);
    FadeCell(true, {});
    // Exactly one of the two carries the loop on: the card if there is one, else the checkmark.
    // Without a card a round takes 0.65 + 1.5 + 0.33 + 1 = 3.48 s.
    tweens.Pop(*goalCompleteCheckmarks[animatedGoalIndex], GoalTweens::CHECK_FADE_SECONDS, {},
               goalView ? nullptr : reset);
    if (goalView)
        goalView->AnimateGoalCompletion(reset);
}

void DOVGoalsTutorialElements::ResetAfterDelay()
{
    tweens.After(RESET_DELAY_TIME, Bind<&DOVGoalsTutorialElements::AnimateReset>(*this));
}

void DOVGoalsTutorialElements::AnimateReset()
{
    // A layout that was switched off during the wait ends the loop here.
    if (!Object().IsSwitchedOn())
        return;
    FadeCell(false, Bind<&DOVGoalsTutorialElements::RestartAnimation>(*this));
    if (goalView)
        goalView->AnimateModelToNew(nullptr, {});
}

void DOVGoalsTutorialElements::RestartAnimation()
{
    tweens.After(RESTART_DELAY_TIME, Bind<&DOVGoalsTutorialElements::StartAnimation>(*this));
}

void DOVGoalsTutorialElements::StopAnimation()
{
    tweens.Finish();
    if (HasAnimatedCell())
        GoalTweens::SetChecked(*goalCompleteParents[animatedGoalIndex],
                               goalIncompleteParents[animatedGoalIndex], false);
    if (!goalView)
        return;
    goalView->CancelAnimateGoalCompletion(false);
    goalView->SetViewChecked(false);
}

void DOVGoalsTutorialElements::FadeCell(bool isAchieved, Listener<> onComplete)
{
    tweens.Check(*goalCompleteParents[animatedGoalIndex], goalIncompleteParents[animatedGoalIndex],
                 isAchieved,
                 {.duration = GoalTweens::CHECK_FADE_SECONDS,
                  .easing = TweenEasing::IOSEaseInOut,
                  .onComplete = std::move(onComplete)});
}

void DOVGoalsTutorialElements::Describe(FieldVisitor& fields)
{
    DOVPaginatedPopupElements::Describe(fields);
    VORPEX_FIELDS(fields, goalView, goalIncompleteParents, goalCompleteParents, goalCompleteCheckmarks,
                  animatedGoalIndex);
}

} // namespace vorpex

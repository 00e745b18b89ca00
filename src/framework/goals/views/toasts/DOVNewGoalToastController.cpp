/*
 * Passes the stages of the toast's life on to its layouts. The first update gives the displayed
 * one the toolbar's width and top edge, coming in plays the sound, and once it is in, the badge
 * animation is set going. Dismissal and a change of layout both end that animation.
 */
#include "framework/goals/views/toasts/DOVNewGoalToastController.h"

#include "framework/goals/DOVGoalAudioHooks.h"
#include "framework/goals/views/toasts/DOVNewGoalToastElement.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/ui/toolbar/DOVToolbarController.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVNewGoalToastController);

DOVNewGoalToastElement* DOVNewGoalToastController::currentElementAsNewGoal() const
{
    return dynamic_cast<DOVNewGoalToastElement*>(currentlyDisplayedElement());
}

void DOVNewGoalToastController::SetDesiredWidth(float width)
{
    DisplayedLayout<DOVNewGoalToastElement>().SetDesiredWidth(width);
}

void DOVNewGoalToastController::SetYPos(float y)
{
    DisplayedLayout<DOVNewGoalToastElement>().SetYPos(y);
}

void DOVNewGoalToastController::SetXPos(float x)
{
    DisplayedLayout<DOVNewGoalToastElement>().SetXPos(x);
}

void DOVNewGoalToastController::DoFirstUpdate()
{
    DOVToastController::DoFirstUpdate();
    const DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    SetDesiredWidth(ui.Toolbar()->GetWidth());
    SetYPos(ui.GetToolbarTop());
}

void DOVNewGoalToastController::AnimateIn()
{
    DOVGoalAudioHooks::Sounds().newGoalsNotify.Play();
    DOVToastController::AnimateIn();
}

bool DOVNewGoalToastController::IsLeaving() const
{
    const DOVNewGoalToastElement* toast = currentElementAsNewGoal();
    // With no such toast on display the answer is no.
    return toast && toast->IsLeaving();
}

void DOVNewGoalToastController::OnAnimatedIn()
{
    // From here on the layout runs by itself: it waits first, then plays its steps, and this class
    // only asks whether it is leaving.
    if (DOVNewGoalToastElement* toast = currentElementAsNewGoal())
        toast->StartNewGoalBadgeAnimationAfterDelay();
}

void DOVNewGoalToastController::OnToastViewDismissed()
{
    DOVToastController::OnToastViewDismissed();
    CleanUpAnimations();
}

void DOVNewGoalToastController::HandleLayoutChanged(const KESLayout& layout)
{
    DOVToastController::HandleLayoutChanged(layout);
    CleanUpAnimations();
}

// Layouts without a running animation are reached too: there is nothing to stop in them, but their
// body is still made invisible and their touches are switched off.
void DOVNewGoalToastController::CleanUpAnimations()
{
    ForEachLayout([](Elements& layout) { // also the one that was displayed until now
        if (auto* toast = dynamic_cast<DOVNewGoalToastElement*>(&layout))
            toast->CleanUpAnimations();
    });
}

} // namespace vorpex

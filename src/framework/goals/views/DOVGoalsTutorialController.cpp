/*
 * Runs the tutorial's demonstration for as long as the popup is shown. Showing sets isVisible and
 * starts the animation on the displayed layout; dismissing clears it and stops the animation. The
 * layout is looked up anew at each start and stop, and one without a demonstration is passed over.
 */
#include "framework/goals/views/DOVGoalsTutorialController.h"

#include "framework/goals/DOVGoalsManager.h"
#include "framework/goals/views/DOVGoalsTutorialElements.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVGoalsTutorialController);

void DOVGoalsTutorialController::ViewWasShown()
{
    DOVPaginatedPopupController::ViewWasShown();
    isVisible = true;
    DOVGoalsManager::instance->OnGoalsTutorialWasShown();
    StartTutorialAnimation();
}

void DOVGoalsTutorialController::ViewWasDismissed()
{
    isVisible = false;
    StopTutorialAnimation();
    DOVPaginatedPopupController::ViewWasDismissed();
}

void DOVGoalsTutorialController::HandleLayoutChanged(const KESLayout& layout)
{
    // Stopped before the base class acts, because afterwards another element may be on display and
    // the old one would keep playing.
    StopTutorialAnimation();
    DOVPaginatedPopupController::HandleLayoutChanged(layout);
    StartTutorialAnimation();
}

DOVGoalsTutorialElements* DOVGoalsTutorialController::currentGoalsTutorialElement() const
{
    return dynamic_cast<DOVGoalsTutorialElements*>(currentlyDisplayedElement());
}

void DOVGoalsTutorialController::StartTutorialAnimation()
{
    if (isVisible && currentGoalsTutorialElement())
        currentGoalsTutorialElement()->StartAnimation();
}

void DOVGoalsTutorialController::StopTutorialAnimation()
{
    if (currentGoalsTutorialElement())
        currentGoalsTutorialElement()->StopAnimation();
}

} // namespace vorpex

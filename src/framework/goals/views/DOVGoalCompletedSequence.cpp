/*
 * Opens the goals screen as one step of a queue, which ends at Done, or at once if no screen is
 * supplied.
 */
#include "framework/goals/views/DOVGoalCompletedSequence.h"

#include "framework/goals/views/DOVGoalsController.h"

namespace vorpex
{

void DOVGoalCompletedSequence::StartSequence(Listener<> onComplete)
{
    // Stored first, because HandleDonePressed may run within this call and takes the listener from
    // here.
    onSequenceComplete = std::move(onComplete);
    DOVGoalsController* screen = onGoalsUiRequested();
    if (!screen) // nothing to wait for
        return HandleDonePressed();
    screen->delOnDoneButtonPressed = Bind<&DOVGoalCompletedSequence::HandleDonePressed>(*this);
    screen->onCloseToDealGoalGame += Bind<&DOVGoalCompletedSequence::HandleCloseToDealGoalGame>(*this);
}

} // namespace vorpex

#include "framework/goals/views/DOVGoalCompletedSequence.h"

#include "framework/goals/views/DOVGoalsController.h"

namespace vorpex
{

void DOVGoalCompletedSequence::StartSequence(Listener<> argOnComplete)
{
    onSequenceComplete = std::move(argOnComplete);
    DOVGoalsController* screen = onGoalsUiRequested();
    if (!screen) // nothing to wait for
        return HandleDonePressed();
    screen->delOnDoneButtonPressed = Bind<&DOVGoalCompletedSequence::HandleDonePressed>(*this);
    screen->onCloseToDealGoalGame += Bind<&DOVGoalCompletedSequence::HandleCloseToDealGoalGame>(*this);
}

} // namespace vorpex

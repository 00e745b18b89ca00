#pragma once

#include "core/time/KESSequenceQueue.h"

#include <utility>

namespace vorpex
{

class DOVGoalsController;

/// A step for a game's queue of presentations after a win: it opens the goals screen. The award lasts until
/// the player presses Done. Playing a goal instead runs the deal action.
class DOVGoalCompletedSequence : public PlayerEndedSequence, public Referable
{
public:
    DOVGoalCompletedSequence(std::function<DOVGoalsController*()> argOnGoalsUiRequested,
                             Listener<> argOnGoalsGameDealt)
        : onGoalsUiRequested(std::move(argOnGoalsUiRequested)),
          onGoalsGameDealt(std::move(argOnGoalsGameDealt))
    {
    }

    void StartSequence(Listener<> onComplete) override;

private:
    void HandleDonePressed() { std::exchange(onSequenceComplete, {})(); }
    void HandleCloseToDealGoalGame() { onGoalsGameDealt(); }

    Listener<> onSequenceComplete;
    std::function<DOVGoalsController*()> onGoalsUiRequested;
    Listener<> onGoalsGameDealt;
};

} // namespace vorpex

// A step for a game's queue of presentations after a win: it opens the goals screen.
#pragma once

#include "core/time/KESSequenceQueue.h"

#include <limits>

#include <utility>

namespace vorpex
{
class DOVGoalsController;

/// It lasts until the player presses Done. Playing a goal instead runs the deal action.
class DOVGoalCompletedSequence : public KESISequence, public Referable
{
public:
    DOVGoalCompletedSequence(std::function<DOVGoalsController*()> argOnGoalsUiRequested,
                             Listener<> argOnGoalsGameDealt)
        : onGoalsUiRequested(std::move(argOnGoalsUiRequested)),
          onGoalsGameDealt(std::move(argOnGoalsGameDealt))
    {
    }

    bool canBeSkipped() const override { return false; }
    bool canBeAutoSkipped() const override { return false; }
    void StartSequence(Listener<> argOnComplete) override;
    void CancelSequence(bool, bool) override {}
    void SkipSequence() override {}
    float GetDuration() const override { return std::numeric_limits<float>::max(); }

private:
    void HandleDonePressed() { std::exchange(onSequenceComplete, {})(); }
    void HandleCloseToDealGoalGame() { onGoalsGameDealt(); }

    Listener<> onSequenceComplete;
    std::function<DOVGoalsController*()> onGoalsUiRequested;
    Listener<> onGoalsGameDealt;
};

} // namespace vorpex

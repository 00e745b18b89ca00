#pragma once

#include "framework/goals/DOVGoalTrigger.h"
#include "framework/goals/stats/DOVGoalStatInt.h"

namespace vorpex
{

/// Counts won games. It is only ever met at a win, and must be progressive to count beyond one.
class DOVGoalStatWinCount : public DOVGoalStatInt
{
public:
    bool Evaluate(const DOVGoalTrigger* trigger) override;
    std::string GetBackingLogicalOpName() const override { return "Num Game Wins"; }

protected:
    // For subclasses that count only some wins.
    virtual bool AreAllConditionsMet(const DOVGoalTriggerGameWon&) const { return true; }
    virtual void OnTriggerSatisfied(const DOVGoalTriggerGameWon&) {}
};

} // namespace vorpex

#pragma once

#include "framework/goals/stats/DOVGoalStatInt.h"

namespace vorpex
{

/// Swaps of the loaded shot with the next one.
class GoalStatSwapBullets : public DOVGoalStatInt
{
public:
    bool Evaluate(const DOVGoalTrigger* trigger) override;
    std::string GetBackingLogicalOpName() const override { return "Swap X Bullets"; }
};

} // namespace vorpex

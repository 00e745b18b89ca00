#pragma once

#include "game/goals/stats/BubbleGoalStat.h"

namespace vorpex
{

/// Stars beyond those that a level had already.
class GoalStatEarnStars : public BubbleGoalStat
{
public:
    int startingStarCount = 0; // the player's when the goal was drawn; plays no part in the count

    std::string GetBackingLogicalOpName() const override { return "Earn X Stars"; }
    void ListSaved(Saved& save) override;

protected:
    int AmountFor(const DOVGoalTrigger& trigger) override;
    void DrawRequirements() override;
};

} // namespace vorpex

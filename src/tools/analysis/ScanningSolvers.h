// The three scanning bots, from the careless to the careful.
#pragma once

#include "tools/analysis/BubbleBoardSolverScanner.h"

namespace vorpex
{

/// Aims coarsely and sees only what pops.
class BubbleBoardSolverOkay final : public BubbleBoardSolverScanner
{
public:
    int GetNumAngleSteps() const override { return 10; }
    bool AllowedToSwap() const override { return false; }
    float GetScore(const BubbleBoard& boardAfter, const BoardActionBubbleLand& landAction,
                   const BoardActionList& resultActions, int numPopped, int numDropped) const override;
};

/// Aims finely, and also values drops and broken armour.
class BubbleBoardSolverGood : public BubbleBoardSolverScanner
{
public:
    int GetNumAngleSteps() const override { return 60; }
    bool AllowedToSwap() const override { return false; }
    float GetScore(const BubbleBoard& boardAfter, const BoardActionBubbleLand& landAction,
                   const BoardActionList& resultActions, int numPopped, int numDropped) const override;
};

/// Also swaps the shot for the next one.
class BubbleBoardSolverBetter final : public BubbleBoardSolverGood
{
public:
    bool AllowedToSwap() const override { return true; }
};

} // namespace vorpex

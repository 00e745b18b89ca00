/*
 * Rates a landing for the scanning bots, from the board as it stands after the shot and the
 * actions the shot set off. Clearing outranks everything else; where nothing is cleared, a
 * matching neighbour counts first and depth decides between equals.
 */
#include "tools/analysis/ScanningSolvers.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"

namespace vorpex
{
namespace
{

constexpr int SCORE_FOR_CLEARING = 100; // more than any landing that clears nothing

/// 0 at the roof, 1 in the lowest row.
float DepthScore(const BubbleBoard& boardAfter, const BoardActionBubbleLand& landing)
{
    // The lowest row is 0 when only the roof row is filled, and the 1 keeps that from dividing by
    // zero.
    return static_cast<float>(landing.position.row) /
           static_cast<float>(std::max(boardAfter.bubbleGrid.GetLowestRow(), 1));
}

float NeighborScore(const BubbleBoard& boardAfter, const BoardActionBubbleLand& landing)
{
    return BubbleBoardSolverScanner::GetMatchingNeighbor(boardAfter, landing.position, *landing.bulletBubble)
               ? BubbleBoardSolverScanner::MIN_SCORE_FOR_ANY_MATCHING_NEIGHBORS
               : 0;
}

} // namespace

float BubbleBoardSolverOkay::GetScore(const BubbleBoard& boardAfter, const BoardActionBubbleLand& landAction,
                                      const BoardActionList& resultActions, int numPopped, int) const
{
    // Drops count for nothing here: three popped give 103, however much falls with them.
    if (numPopped > 0)
        return static_cast<float>(numPopped + SCORE_FOR_CLEARING);
    if (landAction.bulletBubble->IsPowerUp())
        return 0;
    if (resultActions.ContainsType<BoardActionBubbleEaten>())
        return DepthScore(boardAfter, landAction);
    return NeighborScore(boardAfter, landAction) + DepthScore(boardAfter, landAction);
}

float BubbleBoardSolverGood::GetScore(const BubbleBoard& boardAfter, const BoardActionBubbleLand& landAction,
                                      const BoardActionList& resultActions, int numPopped,
                                      int numDropped) const
{
    const int numRemovals = resultActions.GetNumOfType<BoardActionBubbleEffectorRemove>();
    // Three popped and two dropped give 30 + 100 + 20.2 = 150.2, four and one 150.1, so of two
    // equal clearings the one with more drops wins.
    if (numPopped > 0 || numDropped > 0 || numRemovals > 0)
        return static_cast<float>(10 * numPopped + SCORE_FOR_CLEARING) +
               10.1f * static_cast<float>(numDropped) + static_cast<float>(7 * numRemovals);
    if (landAction.bulletBubble->IsPowerUp() || resultActions.ContainsType<BoardActionBubbleEaten>())
        return 0;
    return NeighborScore(boardAfter, landAction) + DepthScore(boardAfter, landAction);
}

} // namespace vorpex

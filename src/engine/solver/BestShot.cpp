/*
 * Fires the bullet at a fan of angles, each time on clones of board and bullet, scores what the
 * launch did and returns the best angle. Scores come in tiers: over 100 for clearing bubbles, 5
 * for landing beside a matching colour, 1 for another landing of a coloured shot, 0 for the rest.
 */
#include "engine/solver/BestShot.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/level/BubbleBoard.h"

#include <cmath>

namespace vorpex
{

static int CountCleared(const BoardActionList& actions)
{
    return actions.GetNumOfType<BoardActionBubblePop>() + actions.GetNumOfType<BoardActionBubbleDrop>();
}

bool IsShotWasted(const BoardActionList& actions)
{
    return CountCleared(actions) == 1 && actions.ContainsType<BoardActionBubbleAdd>() &&
           !actions.ContainsType<BoardActionBubbleEffectorRemove>();
}

static float ScoreOf(const BubbleBoard& board, const BulletBubblePtr& bullet, float angle)
{
    BubbleBoard after = board.Clone();
    const BoardActionList& actions = after.ExecuteBoardAction(
        std::make_shared<BoardActionBubbleLaunch>(bullet->Clone(), angle), MoveMode::Fire);
    // Has to come before the count below, where the shot's own fall would earn 101.
    if (IsShotWasted(actions))
        return 0;
    if (const int cleared = CountCleared(actions); cleared > 0)
        return 100.0f + static_cast<float>(cleared);
    const auto landing = actions.FindFirstOfType<BoardActionBubbleLand>();
    if (!landing || bullet->IsPowerUp())
        return 0;
    // The cast is unchecked and relies on power-ups having returned above.
    const int color = static_cast<const ColoredBulletBubble&>(*bullet).colorIndex;
    for (const BubblePtr& neighbor : after.bubbleGrid.GetNeighborsOf(landing->position, 1))
        if (neighbor->MatchesWithColors({color}))
            return 5;
    return 1;
}

BestShot BestShot::Find(const BubbleBoard& board, const BulletBubblePtr& bullet)
{
    BestShot best;
    constexpr int STEP = 4;
    for (int degrees = -165 + EngineHost::Current().random.Range(0, STEP); degrees <= -15; degrees += STEP) {
        const auto angle = static_cast<float>(degrees);
        // At most 0.075, less than the smallest gap between two scores, so it settles ties only:
        // three cleared at -94 degrees give 103 - 0.004.
        const float detour = std::abs(angle + 90) / 1000; // of equally good ones the shortest way
        if (const float score = ScoreOf(board, bullet, angle) - detour; score > best.score)
            best = {angle, score};
    }
    return best;
}

} // namespace vorpex

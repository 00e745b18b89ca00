/*
 * Sets how each kind of obstacle reacts to damage, triggers and the end of a turn. The attribute
 * constants hold the fixed traits that the constructors hand to Bubble, and the overridden hooks
 * add the behaviour that depends on the situation. They do so by appending requests to the list
 * they are given. The trigger and action hooks call the base version first, so any requests it
 * makes come before the ones added here.
 */
#include "engine/bubbles/ObstacleBubbles.h"

#include "engine/RandomPicks.h"
#include "engine/actions/BoardActions.h"
#include "engine/level/BubbleBoard.h"

namespace vorpex
{
namespace
{

// Unlike the breakable kinds, this one does not ask for destruction by special damage. Flags left
// out keep the defaults of BubbleAttributes.
constexpr BubbleAttributes DIAMOND_ATTRIBUTES{.isObstacleBubble = true,
                                              .shouldDropWhenNotConnectedToRoof = true};

/// Iron, sponge and random obstacles.
constexpr BubbleAttributes BREAKABLE_ATTRIBUTES{
    .isDestroyedBySpecialDamage = true,
    .isObstacleBubble = true,
    .shouldDropWhenNotConnectedToRoof = true,
};

constexpr BubbleAttributes BLACK_HOLE_ATTRIBUTES{
    .isObstacleBubble = true,
    .shouldTriggerWhenDirectlyHit = true,
    .shouldDropWhenNotConnectedToRoof = true,
};

constexpr BubbleAttributes CLEAR_ATTRIBUTES{
    .isDestroyedBySpecialDamage = true,
    .isObstacleBubble = true,
    .shouldTriggerWhenNeighborPopped = true,
    .shouldDropWhenNotConnectedToRoof = true,
};

} // namespace

BubbleObstacleDiamond::BubbleObstacleDiamond(RowCol argPosition)
    : Bubble(BubbleType::ObstacleDiamond, DIAMOND_ATTRIBUTES, argPosition)
{
}

BubbleObstacleIron::BubbleObstacleIron(RowCol argPosition)
    : Bubble(BubbleType::ObstacleIron, BREAKABLE_ATTRIBUTES, argPosition)
{
}

BubbleObstacleSponge::BubbleObstacleSponge(RowCol argPosition)
    : Bubble(BubbleType::ObstacleSponge, BREAKABLE_ATTRIBUTES, argPosition)
{
}

void BubbleObstacleSponge::OnActionPerformed(const BubbleBoard& board, const BoardAction& action,
                                             BoardActionList& requests)
{
    Bubble::OnActionPerformed(board, action, requests);
    if (action.kind != BoardActionKind::Trigger)
        return;
    // The test of the kind above is what makes this unchecked cast valid.
    const auto& trigger = static_cast<const BoardActionBubbleTrigger&>(action);
    const BubbleBasic* matched = trigger.bubbleTriggered->AsBasic();
    // Only the colour match of a basic bubble counts. The sponge's own trigger is requested as
    // NeighborPop, so it does not pass this test in turn.
    if (!matched || trigger.triggeredBy != TriggeredBy::ColorMatch)
        return;
    // The board supplies the pointer to this sponge that the requests take, as the method itself
    // has only a raw this.
    requests.Request<BoardActionBubbleTrigger>(board.GetBubbleAt(position), trigger.bubbleTriggered,
                                               TriggeredBy::NeighborPop);
    requests.Request<BoardActionBubbleMorph>(board.GetBubbleAt(position),
                                             std::make_shared<BubbleBasic>(position, matched->colorIndex));
}

BubbleObstacleBlackHole::BubbleObstacleBlackHole(RowCol argPosition)
    : Bubble(BubbleType::ObstacleBlackHole, BLACK_HOLE_ATTRIBUTES, argPosition)
{
}

void BubbleObstacleBlackHole::OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                                          BoardActionList& requests)
{
    Bubble::OnTriggered(board, action, requests);
    // A trigger without a causing bubble leaves nothing to swallow, so no request is added.
    if (action.bubbleTriggeredBy)
        requests.Request<BoardActionBubbleEaten>(action.bubbleTriggered, action.bubbleTriggeredBy);
}

BubbleObstacleClear::BubbleObstacleClear(RowCol argPosition)
    : Bubble(BubbleType::ObstacleClear, CLEAR_ATTRIBUTES, argPosition)
{
}

void BubbleObstacleClear::OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                                      BoardActionList& requests)
{
    Bubble::OnTriggered(board, action, requests);
    const BubblePtr& popped = action.bubbleTriggeredBy;
    // The cause can be empty and is tested before it is used. A colourless cause, or one that is
    // not adjacent, does not pop this bubble.
    if (popped && popped->HasColor() && popped->position.IsNeighborOf(position))
        requests.Request<BoardActionBubblePop>(action.bubbleTriggered);
}

BubbleObstacleRandom::BubbleObstacleRandom(RowCol argPosition)
    : Bubble(BubbleType::ObstacleRandom, BREAKABLE_ATTRIBUTES, argPosition)
{
}

void BubbleObstacleRandom::OnTurnEnding(BubbleBoard& board, BoardActionList& requests)
{
    if (!hasBeenSeen)
        return;
    // The colours are gathered once, but each neighbour gets its own draw, so neighbours can end
    // up different and one can draw the colour it already has.
    const std::vector<int> colors = board.GetAllUniqueColorsOnBoard(false);
    for (const BubblePtr& neighbor : board.bubbleGrid.GetNeighborsOf(position, 1))
        requests.Request<BoardActionBubbleColorChange>(neighbor, SelectRandom(colors));
}

} // namespace vorpex

// Colourless pieces that block matches. All of them drop when they lose their connection to the roof.
#pragma once

#include "engine/bubbles/Bubble.h"

namespace vorpex
{

/// Can only be removed by dropping it.
class BubbleObstacleDiamond final : public Bubble
{
public:
    explicit BubbleObstacleDiamond(RowCol argPosition = {});
};

/// Only special damage destroys it.
class BubbleObstacleIron final : public Bubble
{
public:
    explicit BubbleObstacleIron(RowCol argPosition = {});
};

/// Soaks up the colour of a matched neighbour and becomes a bubble of that colour.
class BubbleObstacleSponge final : public Bubble
{
public:
    explicit BubbleObstacleSponge(RowCol argPosition = {});
    void OnActionPerformed(const BubbleBoard&, const BoardAction&, BoardActionList&) override;
};

/// Swallows the shot that hits it.
class BubbleObstacleBlackHole final : public Bubble
{
public:
    explicit BubbleObstacleBlackHole(RowCol argPosition = {});
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

/// Pops together with a coloured neighbour.
class BubbleObstacleClear final : public Bubble
{
public:
    explicit BubbleObstacleClear(RowCol argPosition = {});
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

/// Once seen, recolours its neighbours at the end of every turn.
class BubbleObstacleRandom final : public Bubble
{
public:
    explicit BubbleObstacleRandom(RowCol argPosition = {});
    void OnTurnEnding(BubbleBoard&, BoardActionList&) override;
};

} // namespace vorpex

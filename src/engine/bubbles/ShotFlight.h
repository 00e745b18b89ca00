#pragma once

#include "engine/Forward.h"
#include "engine/grid/BubbleSpace.h"

#include <array>

namespace vorpex
{

/// How a shot flies: in small steps, bouncing off the side walls and the ceiling, until it touches a bubble.
/// One flight over a board that doesn't change meanwhile. Each step calls Advance, BounceOffCeiling,
/// TouchesBubble and FinishStep; another order would change where shots land.
class ShotFlight
{
public:
    static constexpr int MAX_STEPS = 1000;
    static constexpr float STEP_SIZE = 0.1f;

    ShotFlight(const BubbleBoard& argBoard, float shotAngle);

    Vector2 Position() const { return position; }
    /// The cell nearest to the shot, as of this step's TouchesBubble.
    RowCol Cell() const { return cell; }
    /// The last cell of the board in which a step finished; INVALID at first.
    RowCol LastValidCell() const { return lastValidCell; }

    /// Moves one step. True when the shot bounced off a side wall.
    bool Advance();
    bool BounceOffCeiling();
    bool IsBelowShooter() const { return position.y > origin.y; }
    bool TouchesBubble();
    void FinishStep();

private:
    void CollectBubblesAround(RowCol center);

    const BubbleBoard& board;
    const Vector2 origin;
    const float bumperHeight;
    const float rightWall;
    Vector2 position;
    Vector2 step;
    bool hasBouncedOffCeiling = false;
    RowCol cell = RowCol::INVALID;
    RowCol lastValidCell = RowCol::INVALID;
    std::array<Vector2, 7> bubblesAround; // centres
    int numBubblesAround = 0;
};

} // namespace vorpex

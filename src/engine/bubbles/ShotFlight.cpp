/*
 * Moves a shot in straight steps through bubble space, where y grows downwards, and reports when
 * it comes close enough to a visible bubble. Each step corrects the position for walls and ceiling
 * before it looks up the cell and the bubbles around it. The ceiling test also sets the touch
 * distance, and the last finished cell decides whether the bubbles are collected anew.
 */
#include "engine/bubbles/ShotFlight.h"

#include "engine/level/BubbleBoard.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr float WALL_MARGIN = 0.075f;
constexpr float TOUCH_DISTANCE = 0.65f;
constexpr float TOUCH_DISTANCE_AFTER_CEILING = 1.0025f;

} // namespace

ShotFlight::ShotFlight(const BubbleBoard& argBoard, float shotAngle)
    : board(argBoard), origin(argBoard.GetBubbleSpaceShooterOrigin()),
      bumperHeight(argBoard.GetBubbleSpaceBumperHeight()),
      rightWall(static_cast<float>(argBoard.numCols - 1)), position(origin),
      step(GetBubbleSpaceVectorFromAngleInDegrees(shotAngle).Normalized() * STEP_SIZE)
{
}

// The comparisons look as if they could be shortened, but the rounding of their sums decides on landings.

bool ShotFlight::Advance()
{
    position += step;
    // Overshoot past a side wall is dropped: with 12 columns the right wall is at 11, so 11.03
    // becomes 11 and the shot heads left.
    if (step.x < 0 && position.x - WALL_MARGIN < -WALL_MARGIN)
        position.x = 0;
    else if (step.x > 0 && position.x + WALL_MARGIN > rightWall + WALL_MARGIN)
        position.x = rightWall;
    else
        return false;
    step.x = -step.x;
    return true;
}

bool ShotFlight::BounceOffCeiling()
{
    // Once the roof has scrolled away, the top of the window takes its place.
    const bool isRoofVisible = bumperHeight <= -BUBBLE_RADIUS_BUBBLE_SPACE;
    const float ceiling = isRoofVisible ? -BUBBLE_RADIUS_BUBBLE_SPACE : bumperHeight;
    const float top = position.y - (isRoofVisible ? BUBBLE_RADIUS_BUBBLE_SPACE : WALL_MARGIN);
    hasBouncedOffCeiling = top < ceiling;
    if (hasBouncedOffCeiling) {
        // With the roof visible the overshoot is mirrored, so a y of -0.04 becomes 0.04.
        position.y = isRoofVisible ? ceiling - top : ceiling + (ceiling - top);
        step.y = -step.y;
    }
    return hasBouncedOffCeiling;
}

bool ShotFlight::TouchesBubble()
{
    cell = ConvertBubbleSpaceToGridPosition(position);
    if (cell != lastValidCell)
        CollectBubblesAround(cell);
    // BounceOffCeiling sets the flag anew each time, so the longer reach holds only for the step
    // of the bounce.
    const float reach = hasBouncedOffCeiling ? TOUCH_DISTANCE_AFTER_CEILING : TOUCH_DISTANCE;
    return std::any_of(bubblesAround.begin(), bubblesAround.begin() + numBubblesAround,
                       [&](Vector2 center) { return Distance(center, position) < reach; });
}

void ShotFlight::FinishStep()
{
    // Doing this before TouchesBubble would make both cells equal there and skip the collection
    // for a newly entered cell.
    if (board.IsValid(cell))
        lastValidCell = cell;
}

void ShotFlight::CollectBubblesAround(RowCol center)
{
    numBubblesAround = 0;
    for (const RowCol neighbor : center.GetAllNeighborsIncludingSelf())
        if (board.HasBubbleAt(neighbor) && board.IsPositionVisible(neighbor))
            bubblesAround[numBubblesAround++] = ConvertGridPositionToBubbleSpace(neighbor);
}

} // namespace vorpex

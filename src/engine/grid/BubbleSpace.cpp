#include "engine/grid/BubbleSpace.h"

#include <limits>

namespace vorpex
{

/// To the nearest whole number, halves to the even one. Far beyond any board it stops, also for NaN.
static int RoundToCell(float value)
{
    constexpr float LIMIT = 1'000'000;
    // A float this large has no room left for fractions: adding it rounds.
    constexpr float ROUNDING = 12'582'912;
    const float near = value > -LIMIT ? std::min(value, LIMIT) : -LIMIT;
    return static_cast<int>((near + ROUNDING) - ROUNDING);
}

RowCol GetEstimatedGridPosition(Vector2 position)
{
    const int row = RoundToCell((position.y + GRID_HEXAGON_SIZE_BUBBLE_SPACE) / VERT_ROW_OFFSET_BUBBLE_SPACE);
    return {row, RoundToCell((row & 1) == 0 ? position.x + BUBBLE_RADIUS_BUBBLE_SPACE : position.x)};
}

RowCol ConvertBubbleSpaceToGridPosition(Vector2 position)
{
    RowCol best = RowCol::INVALID;
    float bestDistance = std::numeric_limits<float>::max();
    for (const RowCol cell : GetEstimatedGridPosition(position).GetAllNeighborsIncludingSelf()) {
        const float distance = (ConvertGridPositionToBubbleSpace(cell) - position).SquaredLength();
        if (distance < bestDistance) {
            best = cell;
            bestDistance = distance;
            if (distance < BUBBLE_RADIUS_SQUARED) // inside this bubble, so no other is nearer
                break;
        }
    }
    return best;
}

Vector2 GetBubbleSpaceVectorFromAngleInDegrees(float angleInDegrees)
{
    return GetBubbleSpaceVectorFromAngleInRadians(angleInDegrees * 0.017453292f);
}

Vector2 GetBubbleSpaceVectorFromAngleInRadians(float angleInRadian)
{
    return {std::cos(angleInRadian), std::sin(angleInRadian)};
}

} // namespace vorpex

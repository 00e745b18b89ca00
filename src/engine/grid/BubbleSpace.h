// Bubble space, the plane in which shots fly: one unit is a bubble's diameter, x grows to the right and y
// down from the centres of the roof row. Angles turn from x towards y, so -90 degrees points at the roof.
#pragma once

#include "engine/grid/RowCol.h"
#include "platform/base/Geometry.h"

namespace vorpex
{

inline constexpr float SQRT_3 = 1.7320508f;
inline constexpr float BUBBLE_RADIUS_BUBBLE_SPACE = 0.5f;
inline constexpr float BUBBLE_RADIUS_SQUARED = 0.25f;
inline constexpr float BUBBLE_DIAMETER_BUBBLE_SPACE = 1.0f;
inline constexpr float VERT_ROW_OFFSET_BUBBLE_SPACE = 0.8660254f;    // between the centres of two rows
inline constexpr float GRID_HEXAGON_SIZE_BUBBLE_SPACE = 0.57735026f; // from a cell's centre to its corners
inline constexpr float GRID_HEXAGON_HEIGHT_BUBBLE_SPACE = 1.1547005f;

/// A cell's centre.
constexpr Vector2 ConvertGridPositionToBubbleSpace(RowCol cell)
{
    return {static_cast<float>(cell.col) + (cell.IsRowShort() ? 0.5f : 0.0f),
            static_cast<float>(cell.row) * VERT_ROW_OFFSET_BUBBLE_SPACE};
}
/// A guess that is at most one cell off.
RowCol GetEstimatedGridPosition(Vector2 position);
/// The cell whose centre is nearest, which may lie outside any board.
RowCol ConvertBubbleSpaceToGridPosition(Vector2 position);

Vector2 GetBubbleSpaceVectorFromAngleInDegrees(float angleInDegrees);
Vector2 GetBubbleSpaceVectorFromAngleInRadians(float angleInRadian);

} // namespace vorpex

// Turning and measuring shapes on the hexagonal board. Results may lie outside any board.
#pragma once

#include "engine/grid/RowCol.h"

namespace vorpex::BubbleToolsUtil
{

// Cube coordinates have three axes 60 degrees apart, and x + y + z = 0.
Vector3Int ConvertOffsetToCubeCoords(RowCol cell);
RowCol ConvertCubeToOffsetCoords(Vector3Int cube);

/// Turns a cell about another, clockwise by 60 degrees for each rotation. Callers pass no negative counts.
Vector3Int RotateCubeCoords(Vector3Int center, Vector3Int position, int numRotations);
RowCol RotateOffsetCoords(RowCol center, RowCol position, int numRotations);

int GetCubeCoordsDist(Vector3Int a, Vector3Int b);
int GetOffsetCoordsDist(RowCol a, RowCol b);

} // namespace vorpex::BubbleToolsUtil

/*
 * Does the part of hex cell arithmetic that is kept out of the header. PathDistance() relies on
 * ToCubeCoords(), where a step in any direction has the same length.
 */
#include "engine/grid/RowCol.h"

#include "core/containers/KESLogger.h"

#include <algorithm>
#include <cstdlib>

namespace vorpex
{

RowCol RowCol::GetNeighbor(int xDir, int yDir) const
{
    if (xDir == -1 || xDir == 1) {
        const bool isLeft = xDir == -1;
        if (yDir == -1)
            return isLeft ? GetTopLeftNeighbor() : GetTopRightNeighbor();
        if (yDir == 0)
            return isLeft ? GetLeftNeighbor() : GetRightNeighbor();
        if (yDir == 1)
            return isLeft ? GetBotLeftNeighbor() : GetBotRightNeighbor();
    }
    KESLogger::LogErrorFormat("GetNeighbor() called with invalid directions {0},{1}", xDir, yDir);
    return INVALID;
}

Vector3Int RowCol::ToCubeCoords(RowCol cell)
{
    // Undoes the half-cell shift of the rows. Cell (3,5) gives x = 5 - (3 - 1) / 2 = 4, y = -7, z
    // = 3.
    const int x = cell.col - (cell.row - (cell.row & 1)) / 2;
    return {x, -x - cell.row, cell.row};
}

int RowCol::PathDistance(RowCol a, RowCol b)
{
    const Vector3Int steps = ToCubeCoords(a) - ToCubeCoords(b);
    // A step changes two axes by one, so the largest difference is the number of steps.
    return std::max({std::abs(steps.x), std::abs(steps.y), std::abs(steps.z)});
}

std::string RowCol::ToString() const
{
    return "[" + std::to_string(row) + "," + std::to_string(col) + "]";
}

} // namespace vorpex

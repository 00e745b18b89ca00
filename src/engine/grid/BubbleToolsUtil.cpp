/*
 * Rotates and measures in cube coordinates, where both are plain arithmetic on three axes, and
 * converts from and to rows and columns around that.
 */
#include "engine/grid/BubbleToolsUtil.h"

#include <cstdlib>

namespace vorpex::BubbleToolsUtil
{

Vector3Int ConvertOffsetToCubeCoords(RowCol cell)
{
    return RowCol::ToCubeCoords(cell);
}

RowCol ConvertCubeToOffsetCoords(Vector3Int cube)
{
    // The shift rounds down for negative rows too, where a division would round towards zero: -1
    // gives -1, not 0.
    return {cube.z, cube.x + (cube.z >> 1)};
}

Vector3Int RotateCubeCoords(Vector3Int center, Vector3Int position, int numRotations)
{
    const Vector3Int d = position - center;
    Vector3Int turned = {d.y, d.z, d.x};
    if (numRotations % 3 == 0)
        turned = d;
    else if (numRotations % 3 == 1)
        turned = {d.z, d.x, d.y};
    // An odd number of turns negates the swapped axes: one turn takes the offset (1, -1, 0) to (0,
    // -1, 1), three take it to (-1, 1, 0).
    return numRotations % 2 == 1 ? center - turned : center + turned;
}

RowCol RotateOffsetCoords(RowCol center, RowCol position, int numRotations)
{
    return ConvertCubeToOffsetCoords(RotateCubeCoords(ConvertOffsetToCubeCoords(center),
                                                      ConvertOffsetToCubeCoords(position), numRotations));
}

int GetCubeCoordsDist(Vector3Int a, Vector3Int b)
{
    const Vector3Int steps = a - b;
    // A step changes two axes by one each, so the sum counts it twice.
    return (std::abs(steps.x) + std::abs(steps.y) + std::abs(steps.z)) / 2;
}

int GetOffsetCoordsDist(RowCol a, RowCol b)
{
    return GetCubeCoordsDist(ConvertOffsetToCubeCoords(a), ConvertOffsetToCubeCoords(b));
}

} // namespace vorpex::BubbleToolsUtil

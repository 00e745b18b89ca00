// Distances to a shape's outline, from which letters of any size and their borders are drawn.
#pragma once

#include "platform/base/Geometry.h"

#include <span>
#include <vector>

namespace vorpex
{

/// A straight piece of a closed outline. Outlines that run the other way round cut holes.
struct OutlineEdge {
    Vector2 from;
    Vector2 to;
};

/// For each pixel's centre the distance to the outline in pixels, negative inside, at most `farthest` either
/// way. Shapes that overlap count as one.
std::vector<float> DistancesToOutline(std::span<const OutlineEdge> edges, int width, int height,
                                      float farthest);

} // namespace vorpex

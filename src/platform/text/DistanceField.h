// Distances to a shape's outline, from which letters of any size and their outlines are drawn.
#pragma once

#include <cstdint>
#include <vector>

namespace vorpex
{

/// How much of each pixel a shape covers, 0 to 255; row 0 is the top.
struct CoverageMap {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;
};

/// For each pixel's centre the distance to the outline in pixels, negative inside the shape.
std::vector<float> DistancesToOutline(const CoverageMap& shape);

} // namespace vorpex

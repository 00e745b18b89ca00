#pragma once

#include "core/util/KESRandomUtil.h"
#include "platform/base/Geometry.h"

#include <vector>

namespace vorpex
{

class BubbleAnimationParameters;

/// How a bubble that lost its hold leaves the board: a small hop, then down to the floor and to one side.
/// Places are relative to the camera, x to the board's middle.
struct BubbleFall {
    Vector2 end;
    float duration = 0; // seconds, above 0
    float gravity = -1;

    /// Draws speeds at random. The bubble lands within the board, but not in its middle, where the shooter
    /// stands, as long as there is another place that it can reach.
    static BubbleFall Plan(Vector2 start, float floorHeight, float boardHalfWidth,
                           const BubbleAnimationParameters& parameters);

    /// On the arc from a place, which need not be the planned one, to the end.
    Vector2 PlaceAt(float seconds, Vector2 start) const;

    using Ranges = std::vector<KESRandomUtil::FloatRange>;
    /// Cuts a piece out of the ranges.
    static Ranges SplitRangesForDeadZone(const Ranges& ranges, float deadZoneMin, float deadZoneMax);
};

} // namespace vorpex

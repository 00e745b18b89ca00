// Where a reward flies from and to, and the way between.
#pragma once

#include "core/curves/KESBezierCurve.h"

namespace vorpex
{

class RectTransform;

/// A place in the world of the current screen, with the size that a reward has there.
struct CollectSpot {
    Vector3 position;
    float size = 0; // of the shorter side, in world units

    /// What the current screen's camera sees behind a rectangle of the interface.
    static CollectSpot Behind(const RectTransform& rect);
};

/// Straight between points on one level or one upright. Otherwise a curvature of 1 bends it through the
/// corner below the higher point, and a negative one the other way.
KESBezierCurve CalculatePathCurve(Vector3 start, Vector3 end, float curvatureFactor);

} // namespace vorpex

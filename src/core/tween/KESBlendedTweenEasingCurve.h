#pragma once

#include "core/tween/TweenEasing.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

/// Two easings, one after the other, mixed within a range of the factor.
struct KESBlendedTweenEasingCurve {
    TweenEasing firstCurveType = TweenEasing::Linear;
    TweenEasing secondCurveType = TweenEasing::Linear;
    Vector2 blendRange{0.45f, 0.5f};

    float Evaluate(float tweenFactor) const;
    void Describe(FieldVisitor& fields);
};

} // namespace vorpex

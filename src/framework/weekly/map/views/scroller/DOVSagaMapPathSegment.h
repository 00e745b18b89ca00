// The road from one node of the event map to the next, and the curve that it follows.
#pragma once

#include "framework/map/PathSegment.h"
#include "framework/map/SplinePath.h"

namespace vorpex
{

class DOVSagaMapPathSegment : public PathSegment
{
public:
    void SetPathColors(Color baseColor, Color filledColor);
    /// Not started. The callback comes when the road is unlocked.
    std::shared_ptr<KESTweenerBase> GetPathFillTween(float duration, float delay, TweenEasing easing,
                                                     const Listener<>& onComplete);
};

class DOVSplinePath : public SplinePath
{
};

} // namespace vorpex

// The way from one node of the level map to the next, and the curve that it follows.
#pragma once

#include "framework/map/PathSegment.h"
#include "framework/map/SplinePath.h"

namespace vorpex
{

class BubbleSagaMapPathSegment : public PathSegment
{
};

class BubbleSplinePath : public SplinePath
{
};

} // namespace vorpex

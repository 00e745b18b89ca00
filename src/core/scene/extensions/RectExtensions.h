// Overlaps, measures and outline points of rectangles.
#pragma once

#include "platform/base/Geometry.h"

namespace vorpex::RectExtensions
{

/// Rectangles that only touch don't intersect.
bool Intersects(const Rect& rectA, const Rect& rectB);
/// All zero when they don't intersect.
Rect Intersection(const Rect& rectA, const Rect& rectB);
/// Shared edges count as inside.
bool Contains(const Rect& rectA, const Rect& rectB);
float Area(const Rect& rect);
float SmallerDimension(const Rect& rect);
float LargerDimension(const Rect& rect);
float Diagonal(const Rect& rect);
/// Larger side by smaller side; 0 for a rectangle without extent.
float AspectRatio(const Rect& rect);
Vector3 GetRandomPointOnPerimeter(const Rect& rect);
/// The point at this distance along the outline, counter-clockwise from the bottom left corner.
Vector3 GetPointOnPerimeterSegment(const Rect& rect, float perimeterDistance);

} // namespace vorpex::RectExtensions

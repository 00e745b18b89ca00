/*
 * Measures and compares rectangles and finds points on their outline. The overlap test guards the
 * intersection, and the two side measures feed the aspect ratio. A random outline point is a
 * random distance handed to the same walk that serves callers with a distance of their own.
 */
#include "core/scene/extensions/RectExtensions.h"

#include "platform/base/Random.h"

#include <algorithm>
#include <cmath>

namespace vorpex::RectExtensions
{

bool Intersects(const Rect& rectA, const Rect& rectB)
{
    return rectA.Overlaps(rectB);
}

Rect Intersection(const Rect& rectA, const Rect& rectB)
{
    // Without this check, rectangles that lie apart would give a maximum below the minimum and so
    // a negative size.
    if (!Intersects(rectA, rectB))
        return {};
    return Rect::FromMinMax({std::max(rectA.x, rectB.x), std::max(rectA.y, rectB.y)},
                            {std::min(rectA.Max().x, rectB.Max().x), std::min(rectA.Max().y, rectB.Max().y)});
}

bool Contains(const Rect& rectA, const Rect& rectB)
{
    return rectA.x <= rectB.x && rectA.Max().x >= rectB.Max().x && rectA.y <= rectB.y &&
           rectA.Max().y >= rectB.Max().y;
}

float Area(const Rect& rect)
{
    return rect.width * rect.height;
}

float SmallerDimension(const Rect& rect)
{
    return std::min(rect.width, rect.height);
}

float LargerDimension(const Rect& rect)
{
    return std::max(rect.width, rect.height);
}

float Diagonal(const Rect& rect)
{
    return rect.Size().Length();
}

float AspectRatio(const Rect& rect)
{
    const float smaller = SmallerDimension(rect);
    // The order of the sides doesn't matter: 400 by 100 and 100 by 400 both give 4.
    return smaller == 0 ? 0 : LargerDimension(rect) / smaller;
}

Vector3 GetRandomPointOnPerimeter(const Rect& rect)
{
    return GetPointOnPerimeterSegment(rect, Random::Shared().Range(0.0f, 2 * (rect.width + rect.height)));
}

Vector3 GetPointOnPerimeterSegment(const Rect& rect, float perimeterDistance)
{
    const float perimeter = 2 * (rect.width + rect.height);
    // A remainder by zero is not a number, so a rectangle without extent answers its corner.
    if (perimeter == 0)
        return rect.Min();
    // Distances beyond one round wrap. The walk assumes a distance of zero or more, as fmod keeps
    // the sign.
    float left = std::fmod(perimeterDistance, perimeter);
    const auto walk = [&left](float edge) {
        const float walked = std::min(left, edge);
        left = std::max(left - walked, 0.0f);
        return walked;
    };
    // Bottom, right, top, left, each using up part of the distance. For 4 by 3 and distance 9, the
    // walk goes 4 right, 3 up and the remaining 2 back left, ending at x + 2 on the top edge.
    Vector2 point = rect.Min();
    point.x += walk(rect.width);
    point.y += walk(rect.height);
    point.x -= walk(rect.width);
    point.y -= walk(rect.height);
    return point;
}

} // namespace vorpex::RectExtensions

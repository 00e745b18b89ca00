/*
 * Places interface rectangles and converts their positions between world, canvas and screen. The
 * measuring functions start from the world corners, in one of two conventions: y up from the
 * bottom left, or y negated from the top left. Scaling by the canvas or the camera's pixels then
 * gives canvas or screen units. Alignment takes a pivot point in canvas units, sends it through
 * screen pixels back to the world and answers the difference to the target. The two conventions
 * must not be mixed within one calculation.
 */
#include "core/scene/extensions/RectTransformExtensions.h"

#include "core/containers/KESLogger.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Layout.h"
#include "platform/ui/ScreenPoints.h"

#include <optional>

namespace vorpex
{
namespace
{

struct AnchorRow {
    AnchorPreset preset;
    Vector2 minimum;
    Vector2 maximum;
};
// Anchors are fractions of the parent, with y at 1 on the top. Equal minimum and maximum pin the
// rectangle to a point; where they differ on an axis, it stretches along that axis.
constexpr AnchorRow ANCHOR_ROWS[] = {
    {AnchorPreset::TopLeft, {0, 1}, {0, 1}},
    {AnchorPreset::TopCenter, {0.5f, 1}, {0.5f, 1}},
    {AnchorPreset::TopRight, {1, 1}, {1, 1}},
    {AnchorPreset::MiddleLeft, {0, 0.5f}, {0, 0.5f}},
    {AnchorPreset::MiddleCenter, {0.5f, 0.5f}, {0.5f, 0.5f}},
    {AnchorPreset::MiddleRight, {1, 0.5f}, {1, 0.5f}},
    {AnchorPreset::BottomLeft, {0, 0}, {0, 0}},
    {AnchorPreset::BottomCenter, {0.5f, 0}, {0.5f, 0}},
    {AnchorPreset::BottomRight, {1, 0}, {1, 0}},
    {AnchorPreset::VerticalStretchLeft, {0, 0}, {0, 1}},
    {AnchorPreset::VerticalStretchRight, {1, 0}, {1, 1}},
    {AnchorPreset::VerticalStretchCenter, {0.5f, 0}, {0.5f, 1}},
    {AnchorPreset::HorizontalStretchTop, {0, 1}, {1, 1}},
    {AnchorPreset::HorizontalStretchMiddle, {0, 0.5f}, {1, 0.5f}},
    {AnchorPreset::HorizontalStretchBottom, {0, 0}, {1, 0}},
    {AnchorPreset::StretchAll, {0, 0}, {1, 1}},
};

/// Parts of a rectangle's size from its bottom left corner; nothing for a value that is no preset.
std::optional<Vector2> PointOf(PivotPreset preset)
{
    if (!IsDefined(preset))
        return std::nullopt;
    // Relies on the declaration order of PivotPreset. MiddleRight is 5: column 5 % 3 = 2 gives x
    // 1, and row 5 / 3 = 1 gives y 0.5.
    const int index = static_cast<int>(preset); // three rows from the top
    return Vector2{static_cast<float>(index % 3) * 0.5f, 1 - static_cast<float>(index / 3) * 0.5f};
}

const RectTransform& RectangleOf(const Canvas& canvas)
{
    return canvas.GetRectTransform();
}

Vector2 PixelSize(const Camera& camera)
{
    return {static_cast<float>(camera.PixelWidth()), static_cast<float>(camera.PixelHeight())};
}

} // namespace

namespace RectTransformExtensions
{

void SetAnchor(RectTransform& transform, AnchorPreset align)
{
    // A preset without a row matches nothing, so the anchors aren't touched.
    for (const AnchorRow& row : ANCHOR_ROWS)
        if (row.preset == align)
            transform.SetAnchors(row.minimum, row.maximum);
}

void SetPivot(RectTransform& source, PivotPreset preset)
{
    // A value outside the enum leaves the pivot as it was.
    if (const std::optional<Vector2> pivot = PointOf(preset))
        source.SetPivot(*pivot);
}

void SetPivotAndKeepPosition(RectTransform& rectTransform, Vector2 pivot)
{
    // The position is that of the pivot, so it has to travel with it. For width 100 and a pivot
    // going from 0 to 0.5, this is -50, and subtracting it shifts the position by +50. Size and
    // old pivot must be read before the new pivot is set.
    const Vector2 moved = rectTransform.Size() * (rectTransform.Pivot() - pivot);
    const Vector3 position = rectTransform.LocalPosition();
    rectTransform.SetPivot(pivot);
    rectTransform.SetLocalPosition(position - Vector3(moved));
}

void SetAnchoredPosition(RectTransform& transform, float x, float y)
{
    transform.SetAnchoredPosition({x, y});
}

void SetAnchoredPositionX(RectTransform& transform, float x)
{
    transform.SetAnchoredPosition({x, transform.AnchoredPosition().y});
}

void SetAnchoredPositionY(RectTransform& transform, float y)
{
    transform.SetAnchoredPosition({transform.AnchoredPosition().x, y});
}

void SetSizeDelta(RectTransform& transform, float x, float y)
{
    transform.SetSizeDelta({x, y});
}

void SetSizeDeltaX(RectTransform& transform, float x)
{
    transform.SetSizeDelta({x, transform.SizeDelta().y});
}

void SetSizeDeltaY(RectTransform& transform, float y)
{
    transform.SetSizeDelta({transform.SizeDelta().x, y});
}

Rect GetWorldSpaceRect(const RectTransform& transform)
{
    // Width is taken along the top edge and height along the left one, each on a single axis, so
    // this fits rectangles that aren't rotated.
    const auto [bottomLeft, topLeft, topRight, bottomRight] = transform.WorldCorners();
    return {bottomLeft.x, bottomLeft.y, topRight.x - topLeft.x, topLeft.y - bottomLeft.y};
}

Rect GetWorldRect(const RectTransform& transform)
{
    const auto [bottomLeft, topLeft, topRight, bottomRight] = transform.WorldCorners();
    // Negating the top makes y grow downwards: a top at 3 and a bottom at 1 give y -3 and height
    // 2, so the rectangle ends at -1.
    return {topLeft.x, -topLeft.y, topRight.x - topLeft.x, topLeft.y - bottomLeft.y};
}

Rect GetScreenSpaceRect(const RectTransform& transform, const Camera& uiCamera)
{
    const Rect world = GetWorldSpaceRect(transform);
    // Only two opposite corners are projected; the other two follow from them.
    return Rect::FromMinMax(uiCamera.WorldToScreen(world.Min()), uiCamera.WorldToScreen(world.Max()));
}

Rect GetWorldSpaceRectRelativeToCamera(const RectTransform& transform, const Camera& uiCamera,
                                       const Camera& worldCamera)
{
    // Pixels are the link between the cameras: one camera projects to the screen, the other
    // projects back from the same pixels.
    const Rect screen = GetScreenSpaceRect(transform, uiCamera);
    return Rect::FromMinMax(worldCamera.ScreenToWorld(screen.Min()).XY(),
                            worldCamera.ScreenToWorld(screen.Max()).XY());
}

Rect GetCanvasSpaceRect(const RectTransform& transform, Origin origin)
{
    const Rect world = origin == Origin::TopLeft ? GetWorldRect(transform) : GetWorldSpaceRect(transform);
    const Canvas* const canvas = Canvas::Of(transform.Object());
    // The x scale serves both axes, so the canvas is expected to be scaled evenly. At scale 0.01,
    // a world width of 2 becomes 200. Without a canvas, world units stay.
    const float unit = canvas ? RectangleOf(*canvas).LocalScale().x : 1;
    return {world.x / unit, world.y / unit, world.width / unit, world.height / unit};
}

Rect GetScreenSpaceRect(const RectTransform& transform)
{
    const Canvas* const canvas = Canvas::Of(transform.Object());
    const Camera* const camera = Camera::Main();
    const Rect whole = canvas ? GetWorldRect(RectangleOf(*canvas)) : Rect();
    // Also covers a missing canvas, whose empty rectangle has no width, and keeps the divisions
    // below from dividing by zero.
    if (!camera || whole.width == 0 || whole.height == 0)
        return {};
    const Vector2 pixels = PixelSize(*camera);
    const Vector2 scale{pixels.x / whole.width, pixels.y / whole.height};
    const Rect world = GetWorldRect(transform);
    // Places count from the world origin here, while the overload that takes a canvas counts from
    // the canvas's corner.
    return {world.x * scale.x, world.y * scale.y, world.width * scale.x, world.height * scale.y};
}

Rect GetScreenSpaceRect(const RectTransform& transform, const Canvas& canvas, const Camera& uiCamera)
{
    const Rect whole = GetWorldSpaceRect(RectangleOf(canvas));
    if (whole.width == 0 || whole.height == 0)
        return {};
    const Vector2 pixels = PixelSize(uiCamera);
    const Vector2 scale{pixels.x / whole.width, pixels.y / whole.height};
    const Rect world = GetWorldSpaceRect(transform);
    // Subtracting the canvas's corner comes before scaling. With a canvas 16 wide starting at x -8
    // on 1920 pixels, a unit is 120 pixels, so a rectangle at x -4 lands at 480.
    return {(world.x - whole.x) * scale.x, (world.y - whole.y) * scale.y, world.width * scale.x,
            world.height * scale.y};
}

Vector2 GetCanvasSpacePivotPoint(const RectTransform& transform, PivotPreset pivot)
{
    const Rect rect = GetCanvasSpaceRect(transform, Origin::TopLeft);
    const std::optional<Vector2> point = PointOf(pivot);
    // An unknown preset is logged and treated as the centre, so callers still get a usable point.
    if (!point) {
        KESLogger::LogErrorFormat("Unable to find PivotPreset: {0}", static_cast<int>(pivot));
        return rect.Center();
    }
    // The preset counts y from the bottom but the rectangle from the top, hence 1 - y: a top
    // preset has y 1 and adds no height.
    return {rect.x + rect.width * point->x, rect.y + rect.height * (1 - point->y)};
}

Vector3 AlignToPoint(const RectTransform& transform, const Canvas& canvas, const Camera& uiCamera,
                     Vector3 worldPoint, PivotPreset pivot)
{
    // The caller has to add this offset to the position itself.
    return worldPoint - KESCoordinatesUtil::CanvasPointToWorldPoint(
                            canvas, uiCamera, GetCanvasSpacePivotPoint(transform, pivot));
}

Vector3 AlignToContainer(const RectTransform& transform, const Canvas& canvas, const Camera& uiCamera,
                         const RectTransform& targetTransform, PivotPreset myPivot, PivotPreset targetPivot)
{
    // Both points pass through the same conversion, so the shift by the canvas's corner cancels
    // out in the difference.
    const Vector3 target = KESCoordinatesUtil::CanvasPointToWorldPoint(
        canvas, uiCamera, GetCanvasSpacePivotPoint(targetTransform, targetPivot));
    return AlignToPoint(transform, canvas, uiCamera, target, myPivot);
}

void ForceCompleteRebuildLayoutImmediate(RectTransform& transform)
{
    Layout::RebuildNow(transform);
}

} // namespace RectTransformExtensions

namespace KESCoordinatesUtil
{

Vector2 CanvasPointToScreenPoint(const Canvas& canvas, const Camera& uiCamera, Vector2 point)
{
    const Vector2 pixels = PixelSize(uiCamera);
    const Vector2 size = canvas.Size();
    // Keeps the proportion and doesn't flip y: x 400 on a canvas 800 wide is 960 of 1920 pixels.
    // The canvas size is the divisor and must not be zero.
    return {point.x * pixels.x / size.x, point.y * pixels.y / size.y};
}

Vector3 ScreenPointToWorldPoint(const Canvas& canvas, const Camera& worldCamera, Vector2 point)
{
    const Vector3 world = worldCamera.ScreenToWorld(point);
    const Rect whole = RectTransformExtensions::GetWorldRect(RectangleOf(canvas));
    // The rectangle's y is the negated top edge. With the top at 5 and a world y of -2, the result
    // is -(-2 + 5) = -3.
    return {world.x - whole.x, -(world.y - whole.y), world.z + canvas.distanceFromCamera};
}

Vector2 WorldPointToScreenPoint(const Camera& worldCamera, Vector3 point)
{
    // Taking off half the size moves the origin to the middle: on 1920 by 1080, pixel (960, 540)
    // becomes (0, 0).
    return worldCamera.WorldToScreen({point.x, -point.y, point.z}) - PixelSize(worldCamera) * 0.5f;
}

Vector2 ScreenPointToCanvasPoint(const Canvas& canvas, const Camera& uiCamera, Vector2 point)
{
    // A failed conversion gives the zero vector, which can't be told apart from a hit on the local
    // origin.
    return ScreenPointToLocalPoint(RectangleOf(canvas), point, uiCamera).value_or(Vector2());
}

Vector3 CanvasPointToWorldPoint(const Canvas& canvas, const Camera& camera, Vector2 point)
{
    return ScreenPointToWorldPoint(canvas, camera, CanvasPointToScreenPoint(canvas, camera, point));
}

Vector3 WorldPointToCanvasPoint(const Canvas& canvas, const Camera& uiCamera, Vector3 point)
{
    // One camera plays both parts, seeing the world and drawing the canvas.
    return WorldPointToCanvasPoint(canvas, uiCamera, uiCamera, point);
}

Vector3 WorldPointToCanvasPoint(const Canvas& canvas, const Camera& worldCamera, const Camera& uiCamera,
                                Vector3 point)
{
    return ScreenPointToCanvasPoint(canvas, uiCamera, WorldPointToScreenPoint(worldCamera, point));
}

} // namespace KESCoordinatesUtil
} // namespace vorpex

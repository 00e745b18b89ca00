/*
 * Maps points and boxes between the screen, the world and a rectangle's local space. The way in
 * undoes the camera and then the rectangle's world matrix; the way out applies them in the
 * opposite order. The hit test builds on the point conversion, so a rectangle that has no local
 * point contains nothing.
 */
#include "platform/ui/ScreenPoints.h"

#include "platform/draw/Camera.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Transform.h"
#include "platform/ui/Canvas.h"

namespace vorpex
{

std::optional<Vector2> ScreenPointToLocalPoint(const RectTransform& rectangle, Vector2 screenPoint,
                                               const Camera& camera)
{
    const Affine2D& worldMatrix = rectangle.WorldMatrix();
    if (worldMatrix.Determinant() == 0)
        return std::nullopt;
    return worldMatrix.Inverse().Point(camera.ScreenToWorld(screenPoint).XY());
}

bool RectangleContainsScreenPoint(const RectTransform& rectangle, Vector2 screenPoint, const Camera& camera)
{
    const auto local = ScreenPointToLocalPoint(rectangle, screenPoint, camera);
    return local && rectangle.GetRect().Contains(*local);
}

Rect WorldRectOf(const RectTransform& rectangle)
{
    return BoundsOf(rectangle.WorldMatrix(), rectangle.GetRect());
}

Rect ScreenRectOf(const RectTransform& rectangle, const Camera& camera)
{
    const Rect world = WorldRectOf(rectangle);
    return Rect::FromMinMax(camera.WorldToScreen(world.Min()), camera.WorldToScreen(world.Max()));
}

Vector3 CanvasToWorld(const Canvas& canvas, Vector2 canvasPoint, const Camera& worldCamera)
{
    const Vector2 size = canvas.Size();
    // Canvas points count from the canvas's centre, viewport points from a corner: on a canvas 800
    // wide, x = 200 gives 200 / 800 + 0.5 = 0.75.
    return worldCamera.ViewportToWorld({canvasPoint.x / size.x + 0.5f, canvasPoint.y / size.y + 0.5f});
}

} // namespace vorpex

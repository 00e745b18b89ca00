/*
 * Shows a camera's picture as an image in the user interface and converts between screen points
 * and world positions. Both directions use the same pixel rectangle, so they stay each other's
 * counterpart when the layout changes.
 */
#include "tools/scenes/widgets/BoardViewport.h"

#include "platform/base/Numbers.h"
#include "platform/device/Input.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/ScreenPoints.h"

namespace vorpex
{

VORPEX_COMPONENT(BoardViewport);

void BoardViewport::OnCreated()
{
    RawImage::OnCreated();
    RequestFrames();
}

// In a rectangle of 400 by 200 pixels that begins at (100, 50), the point (200, 100) becomes the
// share (0.25, 0.25). The depth is set to 0.
Vector3 BoardViewport::ScreenToWorld(Vector2 screenPoint) const
{
    const Rect pixels = Pixels();
    const Vector2 offset = screenPoint - pixels.Min();
    const Vector3 world = camera->ViewportToWorld({offset.x / pixels.width, offset.y / pixels.height});
    return {world.x, world.y, 0};
}

Vector2 BoardViewport::WorldToScreen(Vector3 world) const
{
    const Rect pixels = Pixels();
    const Vector2 share = camera->WorldToViewport(world);
    return pixels.Min() + Vector2{share.x * pixels.width, share.y * pixels.height};
}

// False where another object is the one found at the point, even inside this rectangle.
bool BoardViewport::IsAt(Vector2 screenPoint) const
{
    return EventSystem::ObjectAt(screenPoint) == &Object();
}

bool BoardViewport::IsUnderPointer() const
{
    return IsAt(Input::PointerPosition());
}

Rect BoardViewport::Pixels() const
{
    return ScreenRectOf(GetRectTransform(), *Canvas::Of(Object())->SeenBy());
}

// A new texture is made only when the rounded size differs. The lower limit of 1 keeps a collapsed
// view from asking for an empty one.
void BoardViewport::FitTarget()
{
    const Rect pixels = Pixels();
    const int width = std::max(RoundToInt(pixels.width), 1);
    const int height = std::max(RoundToInt(pixels.height), 1);
    if (!texture || texture->Width() != width || texture->Height() != height)
        camera->target = texture = Texture::CreateTarget(width, height);
}

void BoardViewport::Describe(FieldVisitor& fields)
{
    RawImage::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, camera);
}

} // namespace vorpex

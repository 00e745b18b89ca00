/*
 * Projects a world rectangle, or a renderer's bounds, to screen pixels by its top left and bottom
 * right corners.
 */
#include "core/scene/extensions/ScreenSpace.h"

#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "platform/draw/Renderer.h"

namespace vorpex
{

Rect BoundsExtensions::ToScreenSpace(const Rect& worldBounds, const Camera* camera)
{
    const Camera* const seenBy = camera ? camera : Camera::Main();
    // With neither a given nor a main camera, the result is all zero.
    if (!seenBy)
        return {};
    const Vector2 topLeft = seenBy->WorldToScreen({worldBounds.x, worldBounds.Max().y});
    const Vector2 bottomRight = seenBy->WorldToScreen({worldBounds.Max().x, worldBounds.y});
    // The projection counts y from the bottom, so it is flipped: on a screen 1080 high, a top edge
    // at 1000 becomes 80.
    return {topLeft.x, static_cast<float>(Screen::Height()) - topLeft.y, bottomRight.x - topLeft.x,
            topLeft.y - bottomRight.y};
}

Rect RendererExtensions::ToScreenSpace(const Renderer& renderer, const Camera* camera)
{
    return BoundsExtensions::ToScreenSpace(renderer.WorldBounds(), camera);
}

} // namespace vorpex

/*
 * Derives a camera's zoom and position from where an interface rectangle lies on the screen, as
 * another camera shows it. If something needed is absent or empty, the camera stays as it is.
 */
#include "platform/ui/CameraFrame.h"

#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/ScreenPoints.h"

namespace vorpex
{

VORPEX_COMPONENT(CameraFrame);

void CameraFrame::Fit()
{
    auto* camera = Object().GetComponent<Camera>();
    const Canvas* canvas = frame ? Canvas::Of(frame->Object()) : nullptr;
    const Camera* interfaceCamera = canvas ? canvas->SeenBy() : nullptr;
    if (!camera || !interfaceCamera || world.width <= 0 || world.height <= 0)
        return;
    const Rect pixels = ScreenRectOf(*frame, *interfaceCamera);
    // The tighter side decides: 10 by 10 units in 500 by 800 pixels get 50 pixels each, not 80.
    const float pixelsPerUnit = std::min(pixels.width / world.width, pixels.height / world.height);
    if (pixelsPerUnit <= 0)
        return;
    camera->size = static_cast<float>(camera->PixelHeight()) / pixelsPerUnit / 2;
    const Vector2 screenCenter{static_cast<float>(camera->PixelWidth()) / 2,
                               static_cast<float>(camera->PixelHeight()) / 2};
    const Vector2 topOfFrame{pixels.Center().x, pixels.Max().y};
    const Vector2 topOfWorld{world.Center().x, world.Max().y};
    // With the screen's centre at 1000 pixels, the frame's top at 1800 and 50 pixels per unit, the
    // camera stands 16 units below the world's top.
    const Vector2 center = topOfWorld + (screenCenter - topOfFrame) / pixelsPerUnit;
    GetTransform().SetPosition({center, GetTransform().Depth()});
}

void CameraFrame::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, frame, world);
}

} // namespace vorpex

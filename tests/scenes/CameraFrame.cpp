// Places the camera of the level that stands behind the views of these scenes (Samples/Level).

#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/ScreenPoints.h"

namespace vorpex
{
namespace
{

/// Put on a camera's object. Zooms and moves the camera so that a region of the world fills an interface
/// rectangle on any screen: as large as fits, centred horizontally, aligned at the top.
class CameraFrame : public Component
{
public:
    Ref<RectTransform> frame;
    Rect world{-5, -5, 10, 10}; // what must be seen

    /// Called automatically before each frame.
    void Fit();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override { Fit(); }
    void OnFrame(float) override { Fit(); }
    void OnCreated() override { RequestFrames(); }
};

VORPEX_COMPONENT(CameraFrame);

void CameraFrame::Fit()
{
    auto* camera = Object().GetComponent<Camera>();
    const Canvas* canvas = frame ? Canvas::Of(frame->Object()) : nullptr;
    const Camera* interfaceCamera = canvas ? canvas->SeenBy() : nullptr;
    if (!camera || !interfaceCamera || world.width <= 0 || world.height <= 0)
        return;
    const Rect pixels = ScreenRectOf(*frame, *interfaceCamera);
    const float pixelsPerUnit = std::min(pixels.width / world.width, pixels.height / world.height);
    if (pixelsPerUnit <= 0)
        return;
    camera->size = static_cast<float>(camera->PixelHeight()) / pixelsPerUnit / 2;
    const Vector2 screenCenter{static_cast<float>(camera->PixelWidth()) / 2,
                               static_cast<float>(camera->PixelHeight()) / 2};
    const Vector2 topOfFrame{pixels.Center().x, pixels.Max().y};
    const Vector2 topOfWorld{world.Center().x, world.Max().y};
    const Vector2 center = topOfWorld + (screenCenter - topOfFrame) / pixelsPerUnit;
    GetTransform().SetPosition({center, GetTransform().Depth()});
}

void CameraFrame::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, frame, world);
}

} // namespace
} // namespace vorpex

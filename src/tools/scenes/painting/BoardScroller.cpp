/*
 * Turns scrollbar and wheel input into a camera height. The wheel only changes the scrollbar's
 * value, and the scrollbar's change event moves the camera, so both inputs share one path and the
 * bar matches the view.
 */
#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"
#include "platform/ui/controls/Slider.h"
#include "tools/scenes/widgets/BoardViewport.h"

namespace vorpex
{

/// Moves a viewport's camera down a tall board, by a scrollbar and the mouse wheel.
class BoardScroller : public Component
{
public:
    void Describe(FieldVisitor& fields) override
    {
        VORPEX_REQUIRED_FIELDS(fields, viewport, cameraScrollbar);
        VORPEX_FIELDS(fields, cameraScrollHeight, wheelStep);
    }

protected:
    void OnCreated() override
    {
        // ScrollTo measures from this position, so it must be stored before the listener is added.
        cameraStartPos = viewport->camera->GetTransform().LocalPosition();
        cameraScrollbar->onValueChanged += Bind<&BoardScroller::ScrollTo>(*this);
        RequestFrames();
    }

    void OnFrame(float) override
    {
        // A delta of 1 changes the value by 1.55 / 60, about 0.026, which ScrollTo turns back into
        // 1.55 world units.
        if (Input::WheelDelta() != 0 && viewport->IsUnderPointer())
            cameraScrollbar->SetValue(cameraScrollbar->Value() -
                                      Input::WheelDelta() * wheelStep / cameraScrollHeight);
    }

private:
    void ScrollTo(float share)
    {
        viewport->camera->GetTransform().SetLocalPosition(cameraStartPos -
                                                          Vector3{0, share * cameraScrollHeight, 0});
    }

    Ref<BoardViewport> viewport;
    Ref<Scrollbar> cameraScrollbar;
    float cameraScrollHeight = 60; // world units
    float wheelStep = 1.55f;       // a row
    Vector3 cameraStartPos;
};

VORPEX_COMPONENT(BoardScroller);

} // namespace vorpex

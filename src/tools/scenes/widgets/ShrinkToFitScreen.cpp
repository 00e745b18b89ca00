#include "platform/device/Screen.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"
#include "platform/ui/Canvas.h"

namespace vorpex
{

/// Put it beside a canvas's scaler. It shrinks all panels evenly in a narrow window, where the last one would
/// otherwise be cut off.
class ShrinkToFitScreen : public Component
{
public:
    void Describe(FieldVisitor& fields) override { VORPEX_REQUIRED_FIELDS(fields, panels); }

protected:
    void OnCreated() override
    {
        panelsBottom = panels->OffsetMin().y;
        RequestFrames();
    }

    void OnFrame(float) override
    {
        CanvasScaler& scaler = *Object().GetComponent<CanvasScaler>();
        const Vector2 whole = scaler.referenceSize;
        const float shape = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
        scaler.match = shape < whole.x / whole.y ? 0 : 1;
        scaler.Apply();
        const float spareHeight = GetRectTransform().Size().y - whole.y;
        panels->SetOffsetMin({panels->OffsetMin().x, panelsBottom + spareHeight});
    }

private:
    Ref<RectTransform> panels;
    float panelsBottom = 0;
};

VORPEX_COMPONENT(ShrinkToFitScreen);

} // namespace vorpex

#include "platform/scene/Describe.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/controls/Selectable.h"

namespace vorpex
{

/// Fades the label or icon of a control that can't be used; the control itself only tints its background.
class DimWhenDisabled : public Component
{
public:
    void Describe(FieldVisitor& fields) override { VORPEX_REQUIRED_FIELDS(fields, control, face); }

protected:
    void OnCreated() override { RequestFrames(); }
    void OnFrame(float) override { face->color.a = control->IsInteractable() ? 1 : 0.35f; }

private:
    Ref<Selectable> control;
    Ref<Graphic> face;
};

VORPEX_COMPONENT(DimWhenDisabled);

} // namespace vorpex

#include "framework/customization/views/picker/DOVCustomizeSelector.h"

#include "platform/draw/Texture.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVCustomizeSelector);

void DOVCustomizeSelector::TargetSelection(const RectTransform& argTarget)
{
    Surround(argTarget.Size(), argTarget.Position());
}

void DOVCustomizeSelector::TargetSelectionRow(const RectTransform& argFirst, const RectTransform& argLast)
{
    const Vector2 span = argLast.OffsetMax() - argFirst.OffsetMin();
    Vector3 middle = (argFirst.Position() + argLast.Position()) / 2;
    middle.z = argLast.Position().z;
    Surround({std::abs(span.x), std::abs(span.y)}, middle);
}

void DOVCustomizeSelector::SetCorrectSelectorBorder()
{
    border->SetSprite(standardSelector);
}

void DOVCustomizeSelector::Surround(Vector2 argSize, Vector3 argWorldPosition)
{
    SetCorrectSelectorBorder();
    RectTransform* frame = Object().GetRectTransform();
    if (!frame)
        return;
    frame->SetSizeAlong(Axis::Horizontal, argSize.x + selectorSizeIncrease.x);
    frame->SetSizeAlong(Axis::Vertical, argSize.y + selectorSizeIncrease.y);
    frame->SetPosition(argWorldPosition);
}

void DOVCustomizeSelector::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, standardSelector, border);
    VORPEX_FIELDS(fields, selectorSizeIncrease);
}

} // namespace vorpex

/*
 * Puts a frame around one target or a row of them, by giving its own transform their size plus a
 * margin and their world position.
 */
#include "framework/customization/views/picker/DOVCustomizeSelector.h"

#include "platform/draw/Texture.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/Layout.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCustomizeSelector);

void DOVCustomizeSelector::TargetSelection(const RectTransform& target)
{
    Surround(target.Size(), target.Position());
}

void DOVCustomizeSelector::TargetSelectionRow(const RectTransform& first, const RectTransform& last)
{
    // Offsets of two items are subtracted, so both must be measured from the same place. Items
    // from 0 to 100 and from 220 to 320 give a width of 320.
    const Vector2 span = last.OffsetMax() - first.OffsetMin();
    Vector3 middle = (first.Position() + last.Position()) / 2;
    middle.z = last.Position().z;
    Surround({std::abs(span.x), std::abs(span.y)}, middle);
}

void DOVCustomizeSelector::SetCorrectSelectorBorder()
{
    border->SetSprite(standardSelector);
}

void DOVCustomizeSelector::Surround(Vector2 size, Vector3 worldPosition)
{
    SetCorrectSelectorBorder();
    RectTransform* frame = Object().GetRectTransform();
    if (!frame)
        return;
    // The increase is for the whole width, not for each side: 100 with an increase of 20 gives
    // 120.
    frame->SetSizeAlong(Axis::Horizontal, size.x + selectorSizeIncrease.x);
    frame->SetSizeAlong(Axis::Vertical, size.y + selectorSizeIncrease.y);
    frame->SetPosition(worldPosition);
}

void DOVCustomizeSelector::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, standardSelector, border);
    VORPEX_FIELDS(fields, selectorSizeIncrease);
}

} // namespace vorpex

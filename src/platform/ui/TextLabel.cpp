/*
 * Fits a text into its object's rectangle less the margins, and tells the layout how much room the
 * text and margins want. A change of text or margins marks the layout, so that the wish is asked
 * for again.
 */
#include "platform/ui/TextLabel.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

void TextLabel::SetMargins(const Margins& argMargins)
{
    if (argMargins == margins)
        return;
    margins = argMargins;
    MarkLayout();
}

Rect TextLabel::TextBox() const
{
    const Rect rect = GetRectTransform().GetRect();
    return {rect.x + margins.left, rect.y + margins.bottom,
            std::max(0.0f, rect.width - margins.left - margins.right),
            std::max(0.0f, rect.height - margins.top - margins.bottom)};
}

SizeWish TextLabel::GetSizeWish(Axis axis) const
{
    const float sides = margins.left + margins.right;
    if (axis == Axis::Horizontal)
        return {.preferred = PreferredSize().x + sides};
    // The height depends on where lines wrap, so the rectangle's width must be settled before the
    // vertical wish is asked. A rectangle 200 wide with sides of 10 each measures the text at 180.
    const float width = GetRectTransform().GetRect().width - sides;
    return {.preferred = PreferredSize(std::max(width, 0.0f)).y + margins.top + margins.bottom};
}

void TextLabel::Draw(DrawList& list)
{
    DrawText(list, GetTransform().WorldMatrix(), VisibleColor(), GetMaterial().get());
}

void TextLabel::Describe(FieldVisitor& fields)
{
    Graphic::Describe(fields);
    DescribeText(fields);
    VORPEX_FIELDS(fields, margins);
}

void TextLabel::Margins::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, left, top, right, bottom);
}

VORPEX_COMPONENT(TextLabel);

} // namespace vorpex

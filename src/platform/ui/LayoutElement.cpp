/*
 * Offers fixed sizes for its object, which Layout::WishOf combines with those of the other sources
 * there.
 */
#include "platform/ui/LayoutElement.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

namespace
{
const RegisterComponent<LayoutElement> registration("LayoutElement");
}

SizeWish LayoutElement::GetSizeWish(Axis axis) const
{
    return axis == Axis::Horizontal ? SizeWish{minWidth, preferredWidth, flexibleWidth}
                                    : SizeWish{minHeight, preferredHeight, flexibleHeight};
}

void LayoutElement::OnEnabled()
{
    Layout::MarkForRebuild(GetRectTransform());
}

// Leaving changes the result too, since WishOf passes over disabled components.
void LayoutElement::OnDisabled()
{
    Layout::MarkForRebuild(GetRectTransform());
}

void LayoutElement::Describe(FieldVisitor& fields)
{
    // These names identify the fields to the visitor, so renaming one changes what it is described
    // as.
    fields("ignoreLayout", ignoreLayout);
    fields("minWidth", minWidth);
    fields("minHeight", minHeight);
    fields("preferredWidth", preferredWidth);
    fields("preferredHeight", preferredHeight);
    fields("flexibleWidth", flexibleWidth);
    fields("flexibleHeight", flexibleHeight);
    fields("layoutPriority", layoutPriority);
}

} // namespace vorpex

/*
 * Offers its stored sizes to the layout as wishes, and requests a rebuild when it is switched on
 * or off.
 */
#include "platform/ui/layout/LayoutElement.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(LayoutElement);

SizeWish LayoutElement::GetSizeWish(Axis axis) const
{
    // The order is minimum, preferred, flexible; a field left at -1 is passed on as it is.
    return axis == Axis::Horizontal ? SizeWish{minWidth, preferredWidth, flexibleWidth}
                                    : SizeWish{minHeight, preferredHeight, flexibleHeight};
}

void LayoutElement::OnEnabled()
{
    Layout::MarkForRebuild(GetRectTransform());
}

void LayoutElement::OnDisabled()
{
    Layout::MarkForRebuild(GetRectTransform());
}

void LayoutElement::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, ignoresLayout, minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth,
                  flexibleHeight, layoutPriority);
}

} // namespace vorpex

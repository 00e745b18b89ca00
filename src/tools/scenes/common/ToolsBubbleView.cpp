/*
 * Registers the component that draws a bubble and makes both its sprite renderers required fields.
 */
#include "tools/scenes/common/ToolsBubbleView.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(ToolsBubbleView);

void ToolsBubbleView::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, spriteRenderer, overlayRenderer);
}

} // namespace vorpex

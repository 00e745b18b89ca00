/*
 * Turns a pointer's click and a click from code into one call of the listeners, behind the same
 * interactable check.
 */
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(Button);

void Button::Click()
{
    if (IsInteractable())
        onClick();
}

bool Button::Handles(PointerEventKind kind) const
{
    return kind == PointerEventKind::Click || Selectable::Handles(kind);
}

void Button::OnPointerClick(const PointerEvent&)
{
    Click();
}

} // namespace vorpex

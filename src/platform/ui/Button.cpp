/*
 * Adds clicks to the pointer events that Selectable handles; both they and direct calls of Click
 * run onClick only while IsInteractable is true.
 */
#include "platform/ui/Button.h"

namespace vorpex
{

namespace
{
const RegisterComponent<Button> registration("Button");
}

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

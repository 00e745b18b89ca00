#include "game/hud/controls/DragCancel.h"

namespace vorpex
{
VORPEX_COMPONENT(ButtonDragCancel);
VORPEX_COMPONENT(ToggleDragCancel);

void ButtonDragCancel::OnPointerUp(const PointerEvent& event)
{
    KESLongPressButton::OnPointerUp(event);
    KESButton::OnPointerUp(event); // also just after a long press, or it would go on looking pressed
}

} // namespace vorpex

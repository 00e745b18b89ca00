/*
 * Holds only the component macros of both controls, whose behaviour is in the header's template.
 */
#include "game/hud/controls/DragCancel.h"

namespace vorpex
{

VORPEX_COMPONENT(ButtonDragCancel);
VORPEX_COMPONENT(ToggleDragCancel);

} // namespace vorpex

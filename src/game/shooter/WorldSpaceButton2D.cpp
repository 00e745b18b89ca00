/*
 * Passes every interaction state straight on as the button's state.
 */
#include "game/shooter/WorldSpaceButton2D.h"

namespace vorpex
{

VORPEX_COMPONENT(WorldSpaceButton2D);

void WorldSpaceButton2D::FollowInteraction(ButtonState state)
{
    SetButtonState(state);
}

} // namespace vorpex

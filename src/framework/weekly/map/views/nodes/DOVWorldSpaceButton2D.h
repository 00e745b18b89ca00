#pragma once

#include "framework/map/WorldSpaceButton.h"

namespace vorpex
{

/// A button on the event map. Touches never change its colours, and it has no pressed look.
class DOVWorldSpaceButton2D : public WorldSpaceButton
{
public:
    void SetButtonState(ButtonState state) override
    {
        if (state != ButtonState::Pressed)
            WorldSpaceButton::SetButtonState(state);
    }
};

} // namespace vorpex

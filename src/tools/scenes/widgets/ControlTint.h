#pragma once

#include "platform/ui/controls/Selectable.h"

namespace vorpex
{

/// The tint of a control that isn't being pressed. It tells the chosen one of a row from the others.
inline void SetRestingTint(Selectable& control, Color tint)
{
    ColorBlock colors = control.Colors();
    colors.normalColor = colors.highlightedColor = colors.selectedColor = tint;
    control.SetColors(colors);
}

} // namespace vorpex

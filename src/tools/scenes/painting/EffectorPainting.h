#pragma once

#include "engine/bubbles/Bubble.h"

namespace vorpex
{

/// What painting an effector over itself does: a counter goes 3, 2, 1, 3, and a cage opens or closes.
void CycleEffector(BubbleEffector& effector);
/// Makes an effector of this type the bubble's only one. One that is there already is cycled.
void PaintEffector(Bubble& bubble, BubbleType effectorType);

} // namespace vorpex

/*
 * Registers the game's A/B test manager as a component.
 */
#include "game/app/BubbleABTestManager.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleABTestManager);

} // namespace vorpex

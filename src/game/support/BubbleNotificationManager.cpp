/*
 * Supplies the registration that lets BubbleNotificationManager be used as a component.
 */
#include "game/support/BubbleNotificationManager.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleNotificationManager);

} // namespace vorpex

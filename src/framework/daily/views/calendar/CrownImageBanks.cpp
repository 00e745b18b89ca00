/*
 * Registers the two banks of crown sprites as data assets.
 */
#include "framework/daily/views/calendar/CrownImageBanks.h"

#include "platform/draw/Texture.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVCrownImageBank);
VORPEX_DATA_ASSET(DOVCrownStdFlagImageBank);

} // namespace vorpex

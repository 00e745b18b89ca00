/*
 * Registers the help popup as a component; its behaviour is that of DOVPaginatedPopupController.
 */
#include "framework/daily/views/DOVDailyChallengeFTUEController.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVDailyChallengeFTUEController);

} // namespace vorpex

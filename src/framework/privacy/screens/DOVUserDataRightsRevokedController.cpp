/*
 * Holds only the component macro, as the class defines its two methods inline.
 */
#include "framework/privacy/screens/DOVUserDataRightsRevokedController.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsRevokedController);

} // namespace vorpex

/*
 * Sets up KESSocialManager as a component; its behaviour is all in the header.
 */
#include "core/managers/KESSocialManager.h"

namespace vorpex
{

VORPEX_COMPONENT(KESSocialManager);

} // namespace vorpex

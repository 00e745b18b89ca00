#include "platform/ui/TouchCatcher.h"

namespace vorpex
{

VORPEX_COMPONENT(TouchCatcher);

} // namespace vorpex

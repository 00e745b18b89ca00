#include "core/scene/extensions/EngineButtonClickEventExtensions.h"

#include "platform/ui/controls/Button.h"

namespace vorpex
{

void EngineButtonClickEventExtensions::AddListener(Button* source, const Listener<>& argAction)
{
    if (source && argAction)
        source->onClick += argAction;
}

} // namespace vorpex

/*
 * Subscribes an action to a button's click event, provided that both of them are present.
 */
#include "core/scene/extensions/EngineButtonClickEventExtensions.h"

#include "platform/ui/controls/Button.h"

namespace vorpex
{

void EngineButtonClickEventExtensions::AddListener(Button* source, const Listener<>& action)
{
    if (source && action)
        source->onClick += action;
}

} // namespace vorpex

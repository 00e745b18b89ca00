/*
 * Keeps one listener list for each event kind; a kind counts as handled while its list isn't
 * empty.
 */
#include "platform/ui/PointerEvents.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(PointerTrigger);

void PointerTrigger::ClearAll()
{
    for (auto& listeners : events)
        listeners.Clear();
}

bool PointerTrigger::Handles(PointerEventKind kind) const
{
    return !events[static_cast<std::size_t>(kind)].IsEmpty();
}

} // namespace vorpex

// What the manager tells the event map, and what the map's buttons do.
#include "framework/weekly/DOVWeeklyEventsManager.h"

#include "framework/weekly/data/DOVWeeklyEventDefinition.h"
#include "framework/weekly/data/DOVWeeklyEventResources.h"

#include <algorithm>

namespace vorpex
{

bool DOVWeeklyEventsManager::IsDecorationLevel(int argLevel) const
{
    return std::ranges::count(dealsToDecorationNodeStatus, argLevel) > 0;
}

std::shared_ptr<Texture> DOVWeeklyEventsManager::GetDecorationTextureByLevel(int argLevel) const
{
    const Definition* event = GetCurrentEventDefinition();
    if (!event || !event->eventResources)
        return nullptr;
    for (int i = static_cast<int>(dealsToDecorationNodeStatus.size()) - 1; i >= 0; --i)
        if (dealsToDecorationNodeStatus[i] == argLevel)
            return event->eventResources->GetRevealedDecorationByIndex(i);
    return nullptr;
}

} // namespace vorpex

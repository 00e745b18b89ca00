#include "services/analytics/KESAnalyticsEventBases.h"

#include "services/analytics/KESAnalyticsManager.h"

namespace vorpex
{

void KESTreasureDataEventBase::FillTreasureDataParams(JsonObject& argParams) const
{
    if (KESAnalyticsManager::instance)
        KESAnalyticsManager::instance->PopulateAllTreasureDataParameters(argParams);
}

} // namespace vorpex

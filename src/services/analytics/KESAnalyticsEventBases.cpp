/*
 * Asks the analytics manager for the common Treasure Data parameters; without a manager, `params`
 * stays as it was.
 */
#include "services/analytics/KESAnalyticsEventBases.h"

#include "services/analytics/KESAnalyticsManager.h"

namespace vorpex
{

void KESTreasureDataEventBase::FillTreasureDataParams(JsonObject& params) const
{
    if (KESAnalyticsManager::instance)
        KESAnalyticsManager::instance->PopulateAllTreasureDataParameters(params);
}

} // namespace vorpex

// What other managers tell, turned into analytics events.
#include "game/analytics/BubbleAnalyticsManager.h"

namespace vorpex
{

void BubbleAnalyticsManager::RegisterGameSystemAnalytics() {}

} // namespace vorpex

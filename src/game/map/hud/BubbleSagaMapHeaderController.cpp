/*
 * Extends the shared header by the map's own buttons and star counter, for every layout. The
 * base's Init runs before that of the elements.
 */
#include "game/map/hud/BubbleSagaMapHeaderController.h"

#include "game/map/hud/BubbleSagaMapHeaderElements.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleSagaMapHeaderController);

void BubbleSagaMapHeaderController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    BubbleHeaderController::Init(currentLayout, supportedLayouts);
    ForEachLayout(&BubbleSagaMapHeaderElements::Init);
}

void BubbleSagaMapHeaderController::SetTotalStarsCounterText(int count)
{
    ForEachLayout(&BubbleSagaMapHeaderElements::SetTotalStarsCounterText, count);
}

} // namespace vorpex

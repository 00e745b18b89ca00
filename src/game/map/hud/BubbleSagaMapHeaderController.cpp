#include "game/map/hud/BubbleSagaMapHeaderController.h"

#include "game/map/hud/BubbleSagaMapHeaderElements.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleSagaMapHeaderController);

void BubbleSagaMapHeaderController::Init(const KESLayout& argCurrentLayout,
                                         const KESLayout& argSupportedLayouts)
{
    BubbleHeaderController::Init(argCurrentLayout, argSupportedLayouts);
    ForEachLayout(&BubbleSagaMapHeaderElements::Init);
}

void BubbleSagaMapHeaderController::SetTotalStarsCounterText(int argCount)
{
    ForEachLayout(&BubbleSagaMapHeaderElements::SetTotalStarsCounterText, argCount);
}

} // namespace vorpex

#pragma once

#include "game/hud/BubbleHeaderController.h"

namespace vorpex
{

/// The bar above the level map: settings, help, the stars of all levels, and goals.
class BubbleSagaMapHeaderController : public BubbleHeaderController
{
public:
    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void SetTotalStarsCounterText(int count);
};

} // namespace vorpex

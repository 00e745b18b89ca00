#pragma once

#include "framework/app/DOVABTestManager.h"

namespace vorpex
{

/// The game's tests are listed at its object in the main scene.
class BubbleABTestManager : public DOVABTestManager
{
public:
    static Ref<BubbleABTestManager> gameInstance()
    {
        return dynamic_cast<BubbleABTestManager*>(instance.Get());
    }
};

} // namespace vorpex

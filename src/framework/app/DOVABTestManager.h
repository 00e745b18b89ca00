#pragma once

#include "services/abtests/KESABTestManager.h"

namespace vorpex
{

/// The base of every game's A/B test manager.
class DOVABTestManager : public KESABTestManager
{
};

} // namespace vorpex

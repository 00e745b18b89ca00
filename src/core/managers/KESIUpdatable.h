#pragma once

#include "core/managers/KESTimeVals.h"

namespace vorpex
{

/// What the application manager drives: once at first, then every frame.
class KESIUpdatable
{
public:
    virtual ~KESIUpdatable() = default;
    virtual void DoFirstUpdate() {}
    virtual void DoUpdate(const KESTimeVals& /*timeVals*/) {}
};

} // namespace vorpex

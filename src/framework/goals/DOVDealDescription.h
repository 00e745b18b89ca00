#pragma once

#include "framework/goals/Forward.h"

namespace vorpex
{

/// The kind of game that a goal needs. Each game defines its own kinds, or none.
class DOVDealDescription
{
public:
    virtual ~DOVDealDescription() = default;
    /// A deal that satisfies both.
    virtual DOVDealDescriptionPtr MergedWith(const DOVDealDescription& other) const = 0;
};

} // namespace vorpex

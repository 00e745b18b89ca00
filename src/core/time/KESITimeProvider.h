#pragma once

#include "platform/base/DateTime.h"

namespace vorpex
{

/// A clock other than the device's, which the player can set.
class KESITimeProvider
{
public:
    virtual ~KESITimeProvider() = default;
    /// In local time.
    virtual DateTime currentTime() const = 0;
};

} // namespace vorpex

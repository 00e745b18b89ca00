#pragma once

#include "platform/base/Json.h"
#include "platform/base/Listener.h"

#include <string>
#include <string_view>

namespace vorpex
{

/// Switches and tuning values that the advertising service hands out for this app.
class AdParameterService
{
public:
    virtual ~AdParameterService() = default;

    /// The listener is called once the values are there.
    virtual void Fetch(const std::string& appName, Listener<> onReady) = 0;
    /// Null for an unknown key and before the values are there.
    virtual const Json& Get(std::string_view key) const = 0;
};

} // namespace vorpex

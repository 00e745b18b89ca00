#pragma once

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

    /// The listener is called once the values are there, from any thread.
    virtual void Fetch(const std::string& paramsName, Listener<> onReady) = 0;

    // The fallback answers for an unknown key, a value of another kind, and before the values are there.
    virtual std::string Text(std::string_view key, std::string_view fallback) const = 0;
    virtual int Int(std::string_view key, int fallback) const = 0;
    virtual bool Bool(std::string_view key, bool fallback) const = 0;
    /// `{"arraydata": ["first", "second"]}`.
    virtual std::string ArrayText(std::string_view key, std::string_view fallback) const = 0;
};

} // namespace vorpex

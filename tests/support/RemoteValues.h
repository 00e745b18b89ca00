// Remote values for one test.
#pragma once

#include "core/remote/KESFirebaseRemoteConfig.h"

namespace vorpex
{

/// The game reads these values for as long as this lives, without the service. Make it before the game
/// starts.
///
///     GivenRemoteValues remote({{"currency_cost_continue_game", 90}});
class GivenRemoteValues : public KESFirebaseRemoteConfig
{
public:
    explicit GivenRemoteValues(const JsonObject& values = {})
    {
        Share();
        if (&Shared() != this)
            throw std::logic_error("GivenRemoteValues must be made before the game.");
        for (const auto& [key, value] : values)
            Set(key, value);
    }

    void Set(std::string_view key, const Json& value) { fallbackCache[key] = value.TextOr(value.Write()); }
};

} // namespace vorpex

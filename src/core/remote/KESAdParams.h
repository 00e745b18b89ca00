// The "ad params": switches and numbers from the advertising service that tune the whole game.
#pragma once

#include "platform/base/Listener.h"

#include <string>
#include <string_view>

namespace vorpex
{

/// Returns the caller's default until the values have arrived, and for keys that the service doesn't know.
class KESAdParams
{
public:
    static bool AreReady();
    /// Calls back once: immediately if the values have arrived, else when they do.
    static void RegisterOnAdParamsReadyCB(const Listener<>& argCB);
    static int GetInt(std::string_view key, int defaultValue);
    static bool GetBool(std::string_view key, bool defaultValue);
    static std::string GetString(std::string_view key, std::string_view defaultValue = {});

    /// Called by whoever fetched the values, when they arrive.
    static void HandleReceived();
    /// Clears the received flag and the waiting callbacks, for a new run within one process.
    static void Reset();
};

} // namespace vorpex

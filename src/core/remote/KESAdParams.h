// The "ad params": switches and numbers from the advertising service that tune the whole game.
#pragma once

#include "platform/base/Listener.h"

#include <string>
#include <string_view>

namespace vorpex
{

/// Defaults answer until the values have arrived, and for keys that the service doesn't know.
class KESAdParams
{
public:
    static bool AreReady();
    /// At once when they are there already, else once when they arrive.
    static void RegisterOnAdParamsReadyCB(const Listener<>& argCB);
    static int GetInt(std::string_view key, int defaultValue);
    static bool GetBool(std::string_view key, bool defaultValue);
    static std::string GetString(std::string_view key, std::string_view defaultValue = {});

    /// From whoever asked the service for them.
    static void HandleReceived();
    /// Forgets the arrival and who waits for it: for a new run within one process.
    static void Reset();
};

} // namespace vorpex

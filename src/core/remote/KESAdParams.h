#pragma once

#include "platform/base/Listener.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

class KESAdParamsProvider;

/// The "ad params": switches and numbers from the advertising service that tune the whole game. Reads the ad
/// manager's source, for all layers. Returns the caller's default until the values have arrived, for keys
/// that the service doesn't know, and in a scene without an ad manager.
class KESAdParams
{
public:
    static bool AreReady();
    /// Calls back once, on the main thread: immediately if the values have arrived, else when they do.
    static void RegisterOnAdParamsReadyCB(const Listener<>& callback);
    static int GetInt(std::string_view key, int defaultValue);
    static bool GetBool(std::string_view key, bool defaultValue);
    static std::string GetString(std::string_view key, std::string_view defaultValue = {});
    /// Empty without a source; nothing from a source that has no arrays.
    static std::optional<std::vector<std::string>> GetArray(std::string_view key);

    // For the owner of the source.
    static void SetSource(KESAdParamsProvider& source);
    static void CallReadyCallbacks();
    /// Forgets the source and the waiting callbacks.
    static void Close();
};

} // namespace vorpex

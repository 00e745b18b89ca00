// Tuning values that a server may override. Until its client is wired in, the settings under
// "services.remoteConfiguration" stand for the server.
#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

namespace vorpex
{

/// Every value has the caller's default; one outside its range is reported and clamped.
class FirebaseRemoteConfig
{
public:
    static FirebaseRemoteConfig& Shared();

    std::string GetRemoteConfigValueString(std::string_view key, std::string_view defaultValue) const;
    bool GetRemoteConfigValueBool(std::string_view key, bool defaultValue) const;
    int GetRemoteConfigValueInt(std::string_view key, int defaultValue) const;
    double GetRemoteConfigValueDouble(std::string_view key, double defaultValue) const;
    int GetRemoteConfigValueIntClamped(std::string_view key, int defaultValue, int minimum,
                                       int maximum = std::numeric_limits<int>::max()) const;
    double GetRemoteConfigValueDoubleClamped(std::string_view key, double defaultValue, double minimum,
                                             double maximum) const;
};

} // namespace vorpex

#include "core/remote/FirebaseRemoteConfig.h"

#include "core/containers/KESLogger.h"
#include "platform/device/Settings.h"

#include <algorithm>

namespace vorpex
{

static const Json& ValueOf(std::string_view key)
{
    return Settings::Shared()["services"]["remoteConfiguration"][key];
}

template <class Number>
static Number Clamped(std::string_view key, Number value, Number minimum, Number maximum)
{
    if (value >= minimum && value <= maximum)
        return value;
    KESLogger::LogErrorFormat("The remote value {0} of \"{1}\" lies outside its range from {2} to {3}.",
                              value, key, minimum, maximum);
    return std::max(minimum, std::min(value, maximum));
}

FirebaseRemoteConfig& FirebaseRemoteConfig::Shared()
{
    static FirebaseRemoteConfig config;
    return config;
}

std::string FirebaseRemoteConfig::GetRemoteConfigValueString(std::string_view key,
                                                             std::string_view defaultValue) const
{
    return ValueOf(key).TextOr(defaultValue);
}

bool FirebaseRemoteConfig::GetRemoteConfigValueBool(std::string_view key, bool defaultValue) const
{
    return ValueOf(key).BoolOr(defaultValue);
}

int FirebaseRemoteConfig::GetRemoteConfigValueInt(std::string_view key, int defaultValue) const
{
    return ValueOf(key).IntOr(defaultValue);
}

double FirebaseRemoteConfig::GetRemoteConfigValueDouble(std::string_view key, double defaultValue) const
{
    return ValueOf(key).AsReal().value_or(defaultValue);
}

int FirebaseRemoteConfig::GetRemoteConfigValueIntClamped(std::string_view key, int defaultValue, int minimum,
                                                         int maximum) const
{
    return Clamped(key, GetRemoteConfigValueInt(key, defaultValue), minimum, maximum);
}

double FirebaseRemoteConfig::GetRemoteConfigValueDoubleClamped(std::string_view key, double defaultValue,
                                                               double minimum, double maximum) const
{
    return Clamped(key, GetRemoteConfigValueDouble(key, defaultValue), minimum, maximum);
}

} // namespace vorpex

// The getters: from the server's texts to checked values.
#include "core/remote/FirebaseRemoteConfig.h"

#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/services/Services.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{
namespace
{

// Accepts every text, the empty one too, so that strings can take the same path through GetValue
// as the other kinds.
std::optional<std::string> ParseRemoteText(std::string_view text)
{
    return std::string(text);
}

// Ignores case and surrounding space, so " Yes " reads as true. Only the twelve words in the table
// match; "2" gives nullopt, which GetValue reports before it returns the default.
std::optional<bool> ParseRemoteBool(std::string_view text)
{
    constexpr std::pair<std::string_view, std::string_view> YES_AND_NO[] = {
        {"true", "false"}, {"t", "f"}, {"yes", "no"}, {"y", "n"}, {"on", "off"}, {"1", "0"}};
    const std::string word = ToLowerAscii(std::string(Trim(text)));
    for (const auto& [yes, no] : YES_AND_NO)
        if (word == yes || word == no)
            return word == yes;
    return std::nullopt;
}

std::optional<double> ParseRemoteReal(std::string_view text)
{
    const std::optional<double> number = ParseReal(text);
    // Infinity and NaN count as unreadable, so the server can't bring them into the game's
    // arithmetic.
    return number && std::isfinite(*number) ? number : std::nullopt;
}

} // namespace

// Picks where the text comes from: nowhere if local defaults are forced, fallbackCache until
// Initialize has reached the service, and the service after that. Nullopt means that nothing
// overrides the default, which is no error, so GetValue reports nothing.
std::optional<std::string> FirebaseRemoteConfig::TextOf(std::string_view key) const
{
    if (useLocalDefaults)
        return std::nullopt;
    if (!remoteConfigInstanceAvailable) {
        const Json* cached = fallbackCache.Find(key);
        return cached && cached->AsText() ? std::optional(*cached->AsText()) : std::nullopt;
    }
    const auto value = Services::Current().remoteConfiguration->Get(std::string(key));
    // A value from another source is passed over, so the default in the getter's call wins over
    // one that the service may hold.
    return value.source == RemoteConfigurationService::Source::Remote ? std::optional(value.text)
                                                                      : std::nullopt;
}

// The common path of the typed getters. "maybe" under a bool key, for example, makes
// ParseRemoteBool return nullopt; the throw below then takes it to the same handler as an
// exception from the service, which reports it and returns the default.
template <class Value>
Value FirebaseRemoteConfig::GetValue(std::string_view key, Value defaultValue,
                                     std::optional<Value> (*parse)(std::string_view)) const
{
    try {
        const std::optional<std::string> text = TextOf(key);
        if (!text)
            return defaultValue;
        if (const std::optional<Value> value = parse(*text))
            return *value;
        throw std::invalid_argument("\"" + *text + "\" is no value of this key's kind.");
    } catch (const std::exception& error) {
        OnGetValueExceptionsCaught(key, error);
        return defaultValue;
    }
}

// With the range 1 to 10, a value of 15 is reported and becomes 10, and 0 becomes 1. The minimum
// must not exceed the maximum: with the two swapped, no value is in range and the result is the
// minimum each time.
template <class Number>
Number FirebaseRemoteConfig::Clamp(std::string_view key, Number value, Number minimum, Number maximum) const
{
    if (value >= minimum && value <= maximum)
        return value;
    // The exception is only built and handed to the hook, not thrown, so the call goes on to
    // return the clamped value.
    OnGetValueClampedExceptionsCaught(
        std::out_of_range(Format("Firebase: Remote Config parameter \"{0} : {1}\" is outside the valid range "
                                 "[{2}, {3}] for this parameter.",
                                 key, value, minimum, maximum)));
    return std::max(minimum, std::min(value, maximum));
}

std::string FirebaseRemoteConfig::GetRemoteConfigValueString(std::string_view key,
                                                             std::string_view defaultValue) const
{
    return GetValue(key, std::string(defaultValue), &ParseRemoteText);
}

bool FirebaseRemoteConfig::GetRemoteConfigValueBool(std::string_view key, bool defaultValue) const
{
    return GetValue(key, defaultValue, &ParseRemoteBool);
}

int FirebaseRemoteConfig::GetRemoteConfigValueInt(std::string_view key, int defaultValue) const
{
    return GetValue(key, defaultValue, &ParseInt);
}

std::int64_t FirebaseRemoteConfig::GetRemoteConfigValueLong(std::string_view key,
                                                            std::int64_t defaultValue) const
{
    return GetValue(key, defaultValue, &ParseLong);
}

double FirebaseRemoteConfig::GetRemoteConfigValueDouble(std::string_view key, double defaultValue) const
{
    return GetValue(key, defaultValue, &ParseRemoteReal);
}

int FirebaseRemoteConfig::GetRemoteConfigValueIntClamped(std::string_view key, int defaultValue, int minimum,
                                                         int maximum) const
{
    // The default goes through Clamp as well. A text that is no int is therefore reported by
    // GetValue first, and a default outside the range then causes a second report.
    return Clamp(key, GetRemoteConfigValueInt(key, defaultValue), minimum, maximum);
}

std::int64_t FirebaseRemoteConfig::GetRemoteConfigValueLongClamped(std::string_view key,
                                                                   std::int64_t defaultValue,
                                                                   std::int64_t minimum,
                                                                   std::int64_t maximum) const
{
    return Clamp(key, GetRemoteConfigValueLong(key, defaultValue), minimum, maximum);
}

double FirebaseRemoteConfig::GetRemoteConfigValueDoubleClamped(std::string_view key, double defaultValue,
                                                               double minimum, double maximum) const
{
    return Clamp(key, GetRemoteConfigValueDouble(key, defaultValue), minimum, maximum);
}

std::string FirebaseRemoteConfig::GetRemoteConfigValueStringWithMaxLength(std::string_view key,
                                                                          std::string_view defaultValue,
                                                                          std::size_t maximumLength) const
{
    std::string text = GetRemoteConfigValueString(key, defaultValue);
    // Units are not bytes: in UTF-8 text "é" takes two bytes but is one unit, so comparing
    // text.size() would turn down texts that fit.
    const std::size_t length = LengthInUnits(text);
    if (length <= maximumLength)
        return text;
    OnGetValueClampedExceptionsCaught(std::length_error(Format(
        "Firebase: The string \"{0}\" has a length of {1}, but must have a length less than or equal to {2}.",
        text, length, maximumLength)));
    // A text that is too long is replaced as a whole, not cut. The default is returned without a
    // check of its own length, so it may exceed the maximum.
    return std::string(defaultValue);
}

} // namespace vorpex

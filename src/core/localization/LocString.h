// A text key as designers store it, and the short way to its text.
#pragma once

#include "core/localization/LocKey.h"
#include "platform/base/Format.h"

#include <string>
#include <vector>

namespace vorpex
{

class LocString
{
public:
    LocString() = default;
    explicit LocString(LocKey locKey) : _locKey(locKey) {}

    LocKey locKey() const { return _locKey; }
    bool IsValid() const { return _locKey != LocKey{}; }
    bool operator==(const LocString&) const = default;

    /// The key's name; the digits of a number that is no key.
    static std::string GetKeyName(int rawKeyId);
    static std::string GetKeyName(LocKey key) { return GetKeyName(static_cast<int>(key)); }
    /// INVALID_KEY for a number that is no key.
    static LocKey IntToLocKey(int rawKeyId);
    /// Whether these ids differ from the keys compiled into this program.
    static bool AreKESEnumsDifferent(const std::vector<int>& ids);

    template <class Visitor> void Describe(Visitor& fields) { fields("key", _locKey); }

private:
    LocKey _locKey{};
};

/// `LocStringExtentions::Get(LocKey::DOV_OK)`: the text in the player's language, else in English, else a
/// visible placeholder.
namespace LocStringExtentions
{

std::string Get(LocKey key);
inline std::string Get(const LocString& key)
{
    return Get(key.locKey());
}
std::string GetEnglish(LocKey key);
inline std::string GetEnglish(const LocString& key)
{
    return GetEnglish(key.locKey());
}

/// The text with its placeholders filled; numbers are written in the invariant culture.
template <class... Args> std::string Format(LocKey key, const Args&... args)
{
    return vorpex::Format(Get(key), args...);
}

} // namespace LocStringExtentions
} // namespace vorpex

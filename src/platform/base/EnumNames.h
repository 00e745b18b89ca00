// Names of enumeration values, for texts, data files and lists of all values.
#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>

namespace vorpex
{

struct EnumName {
    std::int64_t value;
    std::string_view name;
};

/// Specialised beside each enumeration that needs names, with VORPEX_ENUM_NAMES.
/// Rows stand in declaration order; the first name of a value is the one written.
template <class Enum> struct EnumNames;

template <class Enum>
concept NamedEnum = std::is_enum_v<Enum> && requires
{
    EnumNames<Enum>::rows;
};

/// `VORPEX_ENUM_NAMES(GameState, {{0, "Waiting"}, {1, "Playing"}})`, at namespace scope of vorpex.
#define VORPEX_ENUM_NAMES(Enum, ...)                                                                         \
    template <> struct EnumNames<Enum> {                                                                     \
        static constexpr ::vorpex::EnumName rows[] = __VA_ARGS__;                                            \
    }

std::string_view NameOf(std::span<const EnumName> rows, std::int64_t value);
std::optional<std::int64_t> ValueOf(std::span<const EnumName> rows, std::string_view name);

/// The value's name; empty when it has none.
template <NamedEnum Enum> std::string_view NameOf(Enum value)
{
    return NameOf(EnumNames<Enum>::rows, static_cast<std::int64_t>(value));
}

template <NamedEnum Enum> std::optional<Enum> EnumFromName(std::string_view name)
{
    const auto value = ValueOf(EnumNames<Enum>::rows, name);
    return value ? std::optional(static_cast<Enum>(*value)) : std::nullopt;
}

template <NamedEnum Enum> bool IsDefined(Enum value)
{
    return !NameOf(value).empty();
}

} // namespace vorpex

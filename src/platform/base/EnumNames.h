// Names of enumeration values, for texts, data files and lists of all values.
#pragma once

#include "platform/base/ForEachArgument.h"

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
/// Rows stand in declaration order.
template <class Enum> struct EnumNames;

template <class Enum>
concept NamedEnum = std::is_enum_v<Enum> && requires { EnumNames<Enum>::ROWS; };

/// `VORPEX_ENUM_NAMES(GameState, Waiting, Playing);` at namespace scope of vorpex. The compiler warns of an
/// enumerator that the list leaves out.
#define VORPEX_ENUM_NAMES(Enum, ...)                                                                         \
    template <> struct EnumNames<Enum> {                                                                     \
        static constexpr ::vorpex::EnumName ROWS[] = {VORPEX_FOR_EACH(VORPEX_ENUM_ROW, Enum, __VA_ARGS__)};  \
        static void WarnOfMissingNames(Enum value)                                                           \
        {                                                                                                    \
            switch (value) {                                                                                 \
                VORPEX_FOR_EACH(VORPEX_ENUM_CASE, Enum, __VA_ARGS__)                                         \
            }                                                                                                \
        }                                                                                                    \
    }
#define VORPEX_ENUM_ROW(Enum, name) {static_cast<std::int64_t>(Enum::name), #name},
#define VORPEX_ENUM_CASE(Enum, name) case Enum::name:;

std::string_view NameOf(std::span<const EnumName> rows, std::int64_t value);
std::optional<std::int64_t> ValueOf(std::span<const EnumName> rows, std::string_view name);

/// The value's name; empty when it has none.
template <NamedEnum Enum> std::string_view NameOf(Enum value)
{
    return NameOf(EnumNames<Enum>::ROWS, static_cast<std::int64_t>(value));
}

template <NamedEnum Enum> std::optional<Enum> EnumFromName(std::string_view name)
{
    const auto value = ValueOf(EnumNames<Enum>::ROWS, name);
    return value ? std::optional(static_cast<Enum>(*value)) : std::nullopt;
}

template <NamedEnum Enum> bool IsDefined(Enum value)
{
    return !NameOf(value).empty();
}

} // namespace vorpex

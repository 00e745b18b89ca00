// Formats texts with numbered placeholders: "{0} of {1}". A broken pattern is copied unchanged and never
// throws.
#pragma once

#include "platform/base/DateTime.h"
#include "platform/base/EnumNames.h"

#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace vorpex
{

class Culture;

/// Any value that a pattern can show: numbers, bools ("True"), texts, dates, enum names,
/// and objects with a `std::string ToString() const`.
class FormatArgument
{
public:
    FormatArgument(std::nullptr_t) {}
    FormatArgument(bool argValue) : value(argValue) {}
    FormatArgument(char argValue) : value(std::string(1, argValue)) {}
    template <std::signed_integral Integer>
    FormatArgument(Integer number) : value(static_cast<std::int64_t>(number))
    {
    }
    template <std::unsigned_integral Integer>
    FormatArgument(Integer number) : value(static_cast<std::uint64_t>(number))
    {
    }
    FormatArgument(float argValue) : value(argValue) {}
    FormatArgument(double argValue) : value(argValue) {}
    FormatArgument(const char* text) : value(std::string(text ? text : "")) {}
    FormatArgument(std::string_view text) : value(std::string(text)) {}
    FormatArgument(std::string text) : value(std::move(text)) {}
    FormatArgument(DateTime date) : value(date) {}
    template <class Enum>
        requires std::is_enum_v<Enum>
    FormatArgument(Enum item) : value(static_cast<std::int64_t>(item))
    {
        if constexpr (NamedEnum<Enum>)
            if (IsDefined(item))
                value = std::string(NameOf(item));
    }
    template <class Object>
        requires requires(const Object& object) {
            { object.ToString() } -> std::convertible_to<std::string>;
        }
    FormatArgument(const Object& object) : value(std::string(object.ToString()))
    {
    }

    /// The value's text in a numeric or date format ("N0", "F2", "D2", "P", "M/d/yy"; empty for the plain
    /// form).
    std::string Text(std::string_view format, const Culture& culture) const;

private:
    std::variant<std::monostate, bool, std::int64_t, std::uint64_t, float, double, std::string, DateTime>
        value;
};

/// Placeholders without an argument stay as they are; "{{" writes one brace; "{0,5}" pads; "{0:N0}" formats.
std::string FormatWith(const Culture& culture, std::string_view pattern,
                       std::span<const FormatArgument> arguments);

/// The same in the invariant culture.
template <class... Args> std::string Format(std::string_view pattern, const Args&... args);

/// A value's plain text in the invariant culture: 1.5 as "1.5", true as "True".
std::string ToText(const FormatArgument& value);

std::string FormatInvariant(std::string_view pattern, std::span<const FormatArgument> arguments);

template <class... Args> std::string Format(std::string_view pattern, const Args&... args)
{
    if constexpr (sizeof...(Args) == 0) {
        return FormatInvariant(pattern, {});
    } else {
        const FormatArgument arguments[] = {FormatArgument(args)...};
        return FormatInvariant(pattern, arguments);
    }
}

} // namespace vorpex

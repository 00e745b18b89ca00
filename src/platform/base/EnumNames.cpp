#include "platform/base/EnumNames.h"

namespace vorpex
{

std::string_view NameOf(std::span<const EnumName> rows, std::int64_t value)
{
    // Most enumerations count up from zero, so that the row is found at once.
    if (value >= 0 && value < static_cast<std::int64_t>(rows.size()) && rows[value].value == value &&
        (value == 0 || rows[value - 1].value != value))
        return rows[value].name;
    const auto row = std::ranges::find(rows, value, &EnumName::value);
    return row == rows.end() ? std::string_view() : row->name;
}

std::optional<std::int64_t> ValueOf(std::span<const EnumName> rows, std::string_view name)
{
    const auto row = std::ranges::find(rows, name, &EnumName::name);
    return row == rows.end() ? std::nullopt : std::optional(row->value);
}

} // namespace vorpex

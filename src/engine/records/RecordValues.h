// Lenient reads of values in JSON records.
#pragma once

#include "engine/grid/RowCol.h"
#include "platform/base/Json.h"

#include <optional>
#include <string_view>

namespace vorpex
{

/// The value under a key; a shared null when there is none.
const Json& GetValue(const JsonObject& dict, std::string_view key);

// A missing or unconvertible value gives the default. Numbers, bools and texts convert into each other.
int ConvertToInt(const Json& value, int defaultValue); // rounds, halves to even
int GetIntValue(const JsonObject& dict, std::string_view key, int defaultValue);
float GetFloatValue(const JsonObject& dict, std::string_view key, float defaultValue);
bool GetBoolValue(const JsonObject& dict, std::string_view key, bool defaultValue);
/// "true" or "false" in any letter case.
bool ToBool(std::string_view data, bool defaultValue);

/// A cell as [row, col].
Json ToJson(RowCol cell);
/// Nothing for a value that isn't a list of two numbers.
std::optional<RowCol> ToRowCol(const Json& value);

} // namespace vorpex

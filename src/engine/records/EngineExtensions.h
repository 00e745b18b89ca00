// Lenient reads of JSON records, and random picks.
#pragma once

#include "engine/EngineHost.h"
#include "engine/grid/RowCol.h"
#include "platform/base/Json.h"

#include <optional>
#include <string_view>
#include <utility>
#include <vector>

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

/// Any element, each as likely; a value-initialised one for an empty list.
template <class Element> Element SelectRandom(const std::vector<Element>& argList)
{
    if (argList.empty())
        return Element{};
    return argList[EngineHost::Current().random.Range(0, static_cast<int>(argList.size()))];
}

/// Every order is equally likely.
template <class Element> void Shuffle(std::vector<Element>& ts)
{
    const int count = static_cast<int>(ts.size());
    for (int i = 0; i < count - 1; ++i)
        std::swap(ts[i], ts[EngineHost::Current().random.Range(i, count)]);
}

} // namespace vorpex

/*
 * Reads values from JSON records without failing on the wrong type. The key-based readers fetch
 * the value through GetValue, so a missing key takes the same path as a null and ends at the
 * caller's default.
 */
#include "engine/records/RecordValues.h"

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

#include <cmath>

namespace vorpex
{

const Json& GetValue(const JsonObject& dict, std::string_view key)
{
    // Static, because the function returns a reference that must outlive the call.
    static const Json missing;
    const Json* value = dict.Find(key);
    return value ? *value : missing;
}

int ConvertToInt(const Json& value, int defaultValue)
{
    if (const std::string* text = value.AsText())
        return ParseInt(*text).value_or(defaultValue);
    if (const bool* flag = value.AsBool())
        return *flag;
    const std::optional<double> number = value.AsReal();
    // Under the default rounding mode 2.5 becomes 2 and 3.5 becomes 4.
    return number ? Json(std::nearbyint(*number)).IntOr(defaultValue) : defaultValue; // halves to even
}

int GetIntValue(const JsonObject& dict, std::string_view key, int defaultValue)
{
    return ConvertToInt(GetValue(dict, key), defaultValue);
}

float GetFloatValue(const JsonObject& dict, std::string_view key, float defaultValue)
{
    const Json& value = GetValue(dict, key);
    if (const std::string* text = value.AsText())
        return Json(ParseReal(*text).value_or(defaultValue)).FloatOr(defaultValue);
    // Converts to 1 or 0.
    if (const bool* flag = value.AsBool())
        return *flag;
    return value.FloatOr(defaultValue);
}

bool GetBoolValue(const JsonObject& dict, std::string_view key, bool defaultValue)
{
    const Json& value = GetValue(dict, key);
    if (const std::string* text = value.AsText())
        return ToBool(*text, defaultValue);
    if (const bool* flag = value.AsBool())
        return *flag;
    const std::optional<double> number = value.AsReal();
    // Any number but zero is true, so 0.5 is true as well.
    return number ? *number != 0 : defaultValue;
}

bool ToBool(std::string_view data, bool defaultValue)
{
    const std::string_view word = Trim(data);
    if (EqualsIgnoringCase(word, "true"))
        return true;
    // Other words, such as "yes" or "1", give the default.
    return EqualsIgnoringCase(word, "false") ? false : defaultValue;
}

Json ToJson(RowCol cell)
{
    return JsonArray{cell.row, cell.col};
}

std::optional<RowCol> ToRowCol(const Json& value)
{
    const JsonArray* numbers = value.AsArray();
    // Further elements of a longer list are ignored.
    if (!numbers || numbers->size() < 2)
        return std::nullopt;
    // An element that can't be converted becomes -1, and the cell is still returned.
    return RowCol(ConvertToInt((*numbers)[0], -1), ConvertToInt((*numbers)[1], -1));
}

} // namespace vorpex

/*
 * Reads typed values out of a shared JSON object that this code never changes. The typed reads go
 * through Find, which checks the key and the kind; lists pass through FindList as well, which
 * checks the items. Both hand problems to Report, which either throws or returns null, and on null
 * the reader gives its default. A reader can therefore unwrap a value without another check once
 * its pointer is not null.
 */
#include "core/formats/KESUtilJson.h"

#include "core/time/KESUtilCalendar.h"
#include "platform/base/Culture.h"
#include "platform/base/Format.h"

namespace vorpex
{
namespace
{

// The enum's value is the index here, so the order must be that of Json::Kind. A new kind needs a
// name too, or NameOfKind reads past the end.
constexpr std::string_view KIND_NAMES[] = {"null", "bool", "integer", "real", "text", "list", "object"};

std::string_view NameOfKind(Json::Kind kind)
{
    return KIND_NAMES[static_cast<int>(kind)];
}

} // namespace

namespace KESUtil
{
namespace
{

/// Null, so that the caller answers with its default.
std::nullptr_t Report(OnProblem onProblem, const std::string& message)
{
    // With Throw, nothing after a call to Report runs; with UseDefault the message is dropped.
    if (onProblem == OnProblem::Throw)
        throw JsonError(message);
    return nullptr;
}

} // namespace

// A null pointer becomes an empty object, since the methods follow the pointer without a check.
JSonObjectDictionary::JSonObjectDictionary(std::shared_ptr<const JsonObject> dictionary)
    : object(dictionary ? std::move(dictionary) : std::make_shared<const JsonObject>())
{
}

JSonObjectDictionary::JSonObjectDictionary(JsonObject argObject)
    : object(std::make_shared<const JsonObject>(std::move(argObject)))
{
}

// Keys and values come from the same unchanging object in the same order, so key i belongs to
// value i of GetValues.
std::vector<std::string> JSonObjectDictionary::GetKeys() const
{
    std::vector<std::string> keys;
    for (const auto& [key, value] : *object)
        keys.push_back(key);
    return keys;
}

std::vector<Json> JSonObjectDictionary::GetValues() const
{
    std::vector<Json> values;
    for (const auto& [key, value] : *object)
        values.push_back(value);
    return values;
}

/// Without a kind: any value but null.
const Json* JSonObjectDictionary::Find(std::string_view key, OnProblem onProblem,
                                       std::optional<Json::Kind> kind) const
{
    if (key.empty())
        return Report(onProblem, "Null or empty key used");
    // The pointer leads into the object and is good only as long as some owner keeps that object
    // alive.
    const Json* const value = object->Find(key);
    if (!value)
        return Report(onProblem, Format("Key '{0}' is not in dictionary", key));
    // The kind must match exactly: a Real does not pass for an Integer. When no kind is asked for,
    // a null is refused.
    const bool isWanted = kind ? value->GetKind() == *kind : !value->IsNull();
    if (isWanted)
        return value;
    return Report(onProblem, Format("Dictionary value for '{0}' is of type '{1}', not of type '{2}'", key,
                                    NameOfKind(value->GetKind()), kind ? NameOfKind(*kind) : "value"));
}

int JSonObjectDictionary::TryGetInt(std::string_view key, OnProblem onProblem, int defaultValue) const
{
    const Json* const value = Find(key, onProblem, Json::Kind::Integer);
    // Find has made sure of the kind, so AsInteger has a value. The cast keeps the low bits:
    // 4294967301 gives 5.
    return value ? static_cast<int>(*value->AsInteger()) : defaultValue;
}

bool JSonObjectDictionary::TryGetBool(std::string_view key, OnProblem onProblem, bool defaultValue) const
{
    const Json* const value = Find(key, onProblem, Json::Kind::Bool);
    return value ? *value->AsBool() : defaultValue;
}

std::string JSonObjectDictionary::TryGetString(std::string_view key, OnProblem onProblem,
                                               std::string_view defaultValue) const
{
    const Json* const value = Find(key, onProblem, Json::Kind::Text);
    return value ? *value->AsText() : std::string(defaultValue);
}

Json JSonObjectDictionary::TryGetObject(std::string_view key, OnProblem onProblem,
                                        const Json& defaultValue) const
{
    const Json* const value = Find(key, onProblem, std::nullopt);
    return value ? *value : defaultValue;
}

JSonObjectDictionary JSonObjectDictionary::TryGetObjectDictionary(std::string_view key,
                                                                  OnProblem onProblem) const
{
    const Json* const value = Find(key, onProblem, Json::Kind::Object);
    return value ? JSonObjectDictionary(*value->AsObject()) : JSonObjectDictionary();
}

const JsonArray* JSonObjectDictionary::FindList(std::string_view key, OnProblem onProblem,
                                                Json::Kind itemKind) const
{
    const Json* const value = Find(key, onProblem, Json::Kind::Array);
    const JsonArray* const list = value ? value->AsArray() : nullptr;
    // With Throw, a missing key or another kind has already thrown in Find, so this message is
    // left for an empty list.
    if (!list || list->empty())
        return Report(onProblem, Format("List for '{0}' is empty or null", key));
    // One wrong item rejects the whole list: 1, 2, "3" gives the default, not two numbers.
    for (const Json& item : *list)
        if (item.GetKind() != itemKind)
            return Report(onProblem, Format("List for '{0}' has an item of an incorrect type", key));
    return list;
}

std::vector<int> JSonObjectDictionary::TryGetListOfInt(std::string_view key, OnProblem onProblem,
                                                       const std::vector<int>& defaultValue) const
{
    const JsonArray* const list = FindList(key, onProblem, Json::Kind::Integer);
    if (!list)
        return defaultValue;
    std::vector<int> numbers;
    for (const Json& item : *list)
        numbers.push_back(static_cast<int>(*item.AsInteger()));
    return numbers;
}

std::vector<JSonObjectDictionary> JSonObjectDictionary::TryGetListOfDictionary(std::string_view key,
                                                                               OnProblem onProblem) const
{
    std::vector<JSonObjectDictionary> dictionaries;
    if (const JsonArray* const list = FindList(key, onProblem, Json::Kind::Object))
        for (const Json& item : *list)
            dictionaries.emplace_back(*item.AsObject());
    return dictionaries;
}

DateTime JSonObjectDictionary::TryGetDate(std::string_view key, OnProblem onProblem,
                                          DateTime defaultValue) const
{
    // A missing key yields the default as month/day/year text, which then goes through the same
    // parsing as a stored date.
    const std::string text = TryGetString(key, onProblem, Culture::Invariant().ShortDate(defaultValue));
    if (text.empty()) {
        Report(onProblem, Format("Date string for '{0}' is empty or null", key));
        return defaultValue;
    }
    const DateTime date = DateFromMonthDayYearString(text);
    // DateTime() is the mark of a failed parse, so a text that gives this very value counts as
    // malformed.
    if (date != DateTime())
        return date;
    Report(onProblem, Format("Date string not in correct format for key '{0}'", key));
    return defaultValue;
}

std::optional<JSonObjectDictionary> DeserializeJSonStringToDictionary(std::string_view data)
{
    const std::optional<Json> json = Json::TryParse(data);
    // A list or a bare number is valid JSON but no object, and gives nothing too.
    if (!json || !json->AsObject())
        return std::nullopt;
    // The dictionary holds its object through its own shared pointer, so it does not depend on the
    // local json.
    return JSonObjectDictionary(*json->AsObject());
}

} // namespace KESUtil
} // namespace vorpex

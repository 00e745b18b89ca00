// Typed, checked reads from a JSON object.
#pragma once

#include "platform/base/DateTime.h"
#include "platform/base/Json.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex::KESUtil
{

/// What a read does about a missing key or a value of another kind.
enum class OnProblem { UseDefault, Throw };

/// Problems that are to be raised throw JsonError with the key's name.
class JSonObjectDictionary
{
public:
    /// Shares the object with whoever made it.
    explicit JSonObjectDictionary(std::shared_ptr<const JsonObject> dictionary);
    explicit JSonObjectDictionary(JsonObject argObject = {});

    const JsonObject& objectDictionary() const { return *object; }
    std::vector<std::string> GetKeys() const;
    std::vector<Json> GetValues() const;
    bool ContainsKey(std::string_view key) const { return object->contains(key); }

    int TryGetInt(std::string_view key, OnProblem onProblem, int defaultValue) const; // the low 32 bits
    bool TryGetBool(std::string_view key, OnProblem onProblem, bool defaultValue) const;
    std::string TryGetString(std::string_view key, OnProblem onProblem, std::string_view defaultValue) const;
    /// Reads a value of any kind but null.
    Json TryGetObject(std::string_view key, OnProblem onProblem, const Json& defaultValue) const;
    /// An empty dictionary when there is none.
    JSonObjectDictionary TryGetObjectDictionary(std::string_view key, OnProblem onProblem) const;
    /// A list counts only when it has items and all are of the wanted kind.
    std::vector<int> TryGetListOfInt(std::string_view key, OnProblem onProblem,
                                     const std::vector<int>& defaultValue) const;
    std::vector<JSonObjectDictionary> TryGetListOfDictionary(std::string_view key, OnProblem onProblem) const;
    /// "12/31/2020".
    DateTime TryGetDate(std::string_view key, OnProblem onProblem, DateTime defaultValue) const;

private:
    const Json* Find(std::string_view key, OnProblem onProblem, std::optional<Json::Kind> kind) const;
    const JsonArray* FindList(std::string_view key, OnProblem onProblem, Json::Kind itemKind) const;

    std::shared_ptr<const JsonObject> object;
};

/// Nothing for a broken text or one that holds no object.
std::optional<JSonObjectDictionary> DeserializeJSonStringToDictionary(std::string_view data);

} // namespace vorpex::KESUtil

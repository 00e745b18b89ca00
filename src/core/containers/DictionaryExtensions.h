// Operations on dictionaries and sets. Parameter lists of analytics events are filled through SafeAdd.
#pragma once

#include "core/containers/KESRandomGenerator.h"
#include "platform/base/Format.h"
#include "platform/base/Random.h"

#include <iterator>
#include <stdexcept>
#include <string>
#include <vector>

namespace vorpex
{
namespace DictionaryExtensions
{

/// Adds the key or replaces its value; the last call for a key wins.
template <class Dictionary, class Key, class Value>
void SafeAdd(Dictionary& dictionary, const Key& key, Value&& val)
{
    dictionary[key] = std::forward<Value>(val);
}

/// Empty: a handle without object, a missing optional, a null JSON value.
template <class Value> bool IsNullValue(const Value& value)
{
    if constexpr (requires { value.IsNull(); })
        return value.IsNull();
    else if constexpr (requires { value == nullptr; })
        return value == nullptr;
    else if constexpr (requires { value.has_value(); })
        return !value.has_value();
    else
        return false;
}

template <class Dictionary> void RemoveNullValues(Dictionary& dictionary)
{
    using Key = std::remove_cvref_t<decltype(std::begin(dictionary)->first)>;
    std::vector<Key> keys;
    for (const auto& [key, value] : dictionary)
        if (IsNullValue(value))
            keys.push_back(key);
    for (const Key& key : keys)
        dictionary.erase(key);
}

/// Appends "dictionary: (a=1) (b=null)" and returns the whole text.
template <class Dictionary> std::string& ToDetailedString(const Dictionary& dictionary, std::string& sb)
{
    sb += "dictionary:";
    for (const auto& [key, value] : dictionary) {
        sb += " (" + ToText(key) + "=";
        if (IsNullValue(value))
            sb += "null";
        else if constexpr (requires { value.has_value(); })
            sb += ToText(*value);
        else if constexpr (requires { value.Write(); })
            sb += value.AsText() ? *value.AsText() : value.Write();
        else
            sb += ToText(value);
        sb += ")";
    }
    return sb;
}

template <class Dictionary> std::string ToDetailedString(const Dictionary& dictionary)
{
    std::string text;
    return ToDetailedString(dictionary, text);
}

} // namespace DictionaryExtensions

namespace HashSetExtensions
{

template <class Set, class Range> void AddRange(Set& hashSetToAddTo, const Range& range)
{
    for (const auto& element : range)
        hashSetToAddTo.insert(element);
}

/// The first element in the set's order. Throws std::out_of_range for an empty set.
template <class Set> auto GetElement(const Set& hashSet)
{
    if (hashSet.begin() == hashSet.end())
        throw std::out_of_range("Attempt to access element of empty HashSet");
    return *hashSet.begin();
}

template <class Set> auto GetRandomElement(const Set& hashSet)
{
    if (hashSet.begin() == hashSet.end())
        throw std::out_of_range("Attempt to access element of empty HashSet");
    Random random(static_cast<std::uint32_t>(TimeSeed()));
    return *std::next(hashSet.begin(), random.Range(0, static_cast<int>(hashSet.size())));
}

} // namespace HashSetExtensions
} // namespace vorpex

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
void SafeAdd(Dictionary& argDictionary, const Key& argKey, Value&& argVal)
{
    argDictionary[argKey] = std::forward<Value>(argVal);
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

template <class Dictionary> void RemoveNullValues(Dictionary& argDictionary)
{
    using Key = std::remove_cvref_t<decltype(std::begin(argDictionary)->first)>;
    std::vector<Key> keys;
    for (const auto& [key, value] : argDictionary)
        if (IsNullValue(value))
            keys.push_back(key);
    for (const Key& key : keys)
        argDictionary.erase(key);
}

/// Appends "dictionary: (a=1) (b=null)" and returns the whole text.
template <class Dictionary> std::string& ToDetailedString(const Dictionary& argDictionary, std::string& argSb)
{
    argSb += "dictionary:";
    for (const auto& [key, value] : argDictionary) {
        argSb += " (" + ToText(key) + "=";
        if (IsNullValue(value))
            argSb += "null";
        else if constexpr (requires { value.has_value(); })
            argSb += ToText(*value);
        else if constexpr (requires { value.Write(); })
            argSb += value.AsText() ? *value.AsText() : value.Write();
        else
            argSb += ToText(value);
        argSb += ")";
    }
    return argSb;
}

template <class Dictionary> std::string ToDetailedString(const Dictionary& argDictionary)
{
    std::string text;
    return ToDetailedString(argDictionary, text);
}

} // namespace DictionaryExtensions

namespace HashSetExtensions
{

template <class Set, class Range> void AddRange(Set& argHashSetToAddTo, const Range& argRange)
{
    for (const auto& element : argRange)
        argHashSetToAddTo.insert(element);
}

/// The first element in the set's order. Throws std::out_of_range for an empty set.
template <class Set> auto GetElement(const Set& argHashSet)
{
    if (argHashSet.begin() == argHashSet.end())
        throw std::out_of_range("Attempt to access element of empty HashSet");
    return *argHashSet.begin();
}

template <class Set> auto GetRandomElement(const Set& argHashSet)
{
    if (argHashSet.begin() == argHashSet.end())
        throw std::out_of_range("Attempt to access element of empty HashSet");
    Random random(static_cast<std::uint32_t>(TimeSeed()));
    return *std::next(argHashSet.begin(), random.Range(0, static_cast<int>(argHashSet.size())));
}

} // namespace HashSetExtensions
} // namespace vorpex

/*
 * Keeps typed values in one ordered table, under keys made of the present prefix and the caller's
 * key. The getters go through GetValue, which wants the exact type, and the setters through the
 * virtual SetValue, where a derived class can notice the write. ExecuteWithPrefix lets objects
 * load and save themselves under a prefix of their own, and nested calls lengthen it.
 */
#include "core/save/KESDictionaryStorage.h"

#include "core/containers/KESLogger.h"

#include <utility>

namespace vorpex
{

/// Nothing for a missing key and, with a message, for a value of another kind.
template <class T> std::optional<T> KESDictionaryStorage::GetValue(std::string_view key) const
{
    const KESStorageValue* stored = dictionary.Find(GetKeyWithCurrPrefix(key));
    if (!stored)
        return std::nullopt;
    // Numbers aren't converted: a value stored with SetInt and read with GetLong gives the message
    // and the default.
    if (const T* value = std::get_if<T>(stored))
        return *value;
    // A lazy string is made anew at each read, and the result isn't kept.
    if constexpr (std::is_same_v<T, std::string>)
        if (const LazyString* makeValue = std::get_if<LazyString>(stored))
            return (*makeValue)();
    KESLogger::LogErrorFormat("Exception while getting key=[{0}]", key);
    return std::nullopt;
}

bool KESDictionaryStorage::GetBool(std::string_view key, bool defaultValue)
{
    return GetValue<bool>(key).value_or(defaultValue);
}

float KESDictionaryStorage::GetFloat(std::string_view key, float defaultValue)
{
    return GetValue<float>(key).value_or(defaultValue);
}

int KESDictionaryStorage::GetInt(std::string_view key, int defaultValue)
{
    return GetValue<std::int32_t>(key).value_or(defaultValue);
}

std::uint32_t KESDictionaryStorage::GetUInt(std::string_view key, std::uint32_t defaultValue)
{
    return GetValue<std::uint32_t>(key).value_or(defaultValue);
}

std::int64_t KESDictionaryStorage::GetLong(std::string_view key, std::int64_t defaultValue)
{
    return GetValue<std::int64_t>(key).value_or(defaultValue);
}

std::uint64_t KESDictionaryStorage::GetULong(std::string_view key, std::uint64_t defaultValue)
{
    return GetValue<std::uint64_t>(key).value_or(defaultValue);
}

std::string KESDictionaryStorage::GetString(std::string_view key, std::string_view defaultValue)
{
    auto value = GetValue<std::string>(key);
    return value ? std::move(*value) : std::string(defaultValue);
}

DateTime KESDictionaryStorage::GetDateTime(std::string_view key, DateTime defaultValue)
{
    // Reading a missing date stores the default, so later reads get the same date even if the
    // caller passes the present time. A value of another kind isn't overwritten.
    if (!HasKey(key)) {
        SetDateTime(key, defaultValue);
        return defaultValue;
    }
    const auto stored = GetValue<std::int64_t>(key);
    if (!stored)
        return defaultValue;
    const DateTime date = DateTime::FromBinary(*stored);
    return date.ToBinary() == *stored ? date : defaultValue; // else it was no date
}

bool KESDictionaryStorage::HasKey(std::string_view key)
{
    return dictionary.contains(GetKeyWithCurrPrefix(key));
}

void KESDictionaryStorage::LoadMyDataWithPrefix(KESISaveable& objectToLoad, std::string_view keyPrefix)
{
    ExecuteWithPrefix(keyPrefix, [&] { objectToLoad.LoadMyData(*this); });
}

void KESDictionaryStorage::SaveMyDataWithPrefix(KESISaveable& objectToSave, std::string_view keyPrefix)
{
    ExecuteWithPrefix(keyPrefix, [&] { objectToSave.SaveMyData(*this); });
}

bool KESDictionaryStorage::SetValue(std::string_view key, KESStorageValue value)
{
    // A default-constructed view has null data and is refused, while "" is accepted and names the
    // prefix itself.
    if (!key.data())
        throw std::invalid_argument("Can not assign a key of null.");
    if (std::holds_alternative<std::monostate>(value))
        return false;
    _lastKeyWrittenTo = GetKeyWithCurrPrefix(key);
    dictionary[_lastKeyWrittenTo] = std::move(value);
    return true;
}

void KESDictionaryStorage::DeleteKey(std::string_view key)
{
    // With the prefix "A_" in force, SetInt("x", 1) stores "A_x", and this needs the full "A_x" to
    // delete it.
    dictionary.erase(std::string(key));
}

void KESDictionaryStorage::DeleteAll()
{
    dictionary.clear();
}

void KESDictionaryStorage::RemoveKeyPrefix(std::string_view prefix)
{
    // Removing "B_" from "A_B_" leaves "A_". A prefix that isn't at the end changes nothing.
    if (currKeyPrefix.ends_with(prefix))
        currKeyPrefix.resize(currKeyPrefix.size() - prefix.size());
}

void KESDictionaryStorage::ExecuteWithPrefix(std::string_view prefix, const std::function<void()>& action)
{
    // The destructor takes the prefix off even if the action throws, as later keys would carry it
    // otherwise. Only a view is kept, so the prefix's text must outlive the action.
    struct Prefixed {
        Prefixed(KESDictionaryStorage& argStorage, std::string_view argPrefix)
            : storage(argStorage), prefix(argPrefix)
        {
            argStorage.AddKeyPrefix(argPrefix);
        }
        ~Prefixed() { storage.RemoveKeyPrefix(prefix); }
        KESDictionaryStorage& storage;
        std::string_view prefix;
    } prefixed(*this, prefix);
    action();
}

} // namespace vorpex

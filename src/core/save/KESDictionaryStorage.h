#pragma once

#include "core/managers/KESIStorage.h"
#include "platform/base/OrderedMap.h"

#include <functional>
#include <optional>
#include <variant>

namespace vorpex
{

using LazyString = std::function<std::string()>;
/// What a key may hold. `monostate` is a value whose type was unknown when it was read.
using KESStorageValue = std::variant<std::monostate, std::string, std::int32_t, std::uint32_t, bool, float,
                                     std::int64_t, std::uint64_t, LazyString>;

/// The table in memory that all saved values pass through.
class KESDictionaryStorage : public KESIStorageReader, public KESIStorageWriter
{
public:
    bool GetBool(std::string_view key, bool defaultValue) override;
    float GetFloat(std::string_view key, float defaultValue) override;
    int GetInt(std::string_view key, int defaultValue) override;
    std::uint32_t GetUInt(std::string_view key, std::uint32_t defaultValue) override;
    std::int64_t GetLong(std::string_view key, std::int64_t defaultValue) override;
    std::uint64_t GetULong(std::string_view key, std::uint64_t defaultValue) override;
    std::string GetString(std::string_view key, std::string_view defaultValue = {}) override;
    DateTime GetDateTime(std::string_view key, DateTime defaultValue) override;
    bool HasKey(std::string_view key) override;
    void LoadMyDataWithPrefix(KESISaveable& objectToLoad, std::string_view keyPrefix) override;

    void SetBool(std::string_view key, bool value) override { SetValue(key, value); }
    void SetFloat(std::string_view key, float value) override { SetValue(key, value); }
    void SetInt(std::string_view key, int value) override { SetValue(key, value); }
    void SetUInt(std::string_view key, std::uint32_t value) override { SetValue(key, value); }
    void SetLong(std::string_view key, std::int64_t value) override { SetValue(key, value); }
    void SetULong(std::string_view key, std::uint64_t value) override { SetValue(key, value); }
    void SetString(std::string_view key, std::string_view value) override
    {
        SetValue(key, std::string(value));
    }
    void SetLazyString(std::string_view key, LazyString makeValue) override
    {
        SetValue(key, std::move(makeValue));
    }
    /// As a 64-bit number that keeps the kind of time.
    void SetDateTime(std::string_view key, DateTime value) override { SetLong(key, value.ToBinary()); }
    void SaveMyDataWithPrefix(KESISaveable& objectToSave, std::string_view keyPrefix) override;

    /// False, and nothing stored, for a missing value.
    virtual bool SetValue(std::string_view key, KESStorageValue value);
    /// Takes the key as it is, without the present prefix.
    virtual void DeleteKey(std::string_view key);
    /// Deletes all values. The present prefix stays in force.
    virtual void DeleteAll();

    void AddKeyPrefix(std::string_view prefix) { currKeyPrefix += prefix; }
    /// The prefix must be the one added last.
    void RemoveKeyPrefix(std::string_view prefix);
    void ExecuteWithPrefix(std::string_view prefix, const std::function<void()>& action);
    std::string GetKeyWithCurrPrefix(std::string_view key) const { return currKeyPrefix + std::string(key); }

    const std::string& lastKeyWrittenTo() const { return _lastKeyWrittenTo; }

protected:
    /// In the order in which the keys were first written.
    OrderedMap<std::string, KESStorageValue> dictionary;

private:
    template <class T> std::optional<T> GetValue(std::string_view key) const;

    std::string currKeyPrefix;
    std::string _lastKeyWrittenTo;
};

} // namespace vorpex

// How managers read and write their part of the save.
#pragma once

#include "core/managers/KESISaveable.h"
#include "platform/base/DateTime.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace vorpex
{

/// A value that is missing or was stored as another kind reads as the default.
class KESIStorageReader
{
public:
    virtual ~KESIStorageReader() = default;
    virtual bool GetBool(std::string_view key, bool defaultValue) = 0;
    virtual float GetFloat(std::string_view key, float defaultValue) = 0;
    virtual int GetInt(std::string_view key, int defaultValue) = 0;
    virtual std::uint32_t GetUInt(std::string_view key, std::uint32_t defaultValue) = 0;
    virtual std::int64_t GetLong(std::string_view key, std::int64_t defaultValue) = 0;
    virtual std::uint64_t GetULong(std::string_view key, std::uint64_t defaultValue) = 0;
    virtual std::string GetString(std::string_view key, std::string_view defaultValue = {}) = 0;
    /// Stores the default when there is no such key.
    virtual DateTime GetDateTime(std::string_view key, DateTime defaultValue) = 0;
    virtual bool HasKey(std::string_view key) = 0;
    /// The object's keys stand behind this prefix; prefixes nest.
    virtual void LoadMyDataWithPrefix(KESISaveable& objectToLoad, std::string_view keyPrefix) = 0;

    // A save isn't trusted. Read numbers with these: one outside its range is logged and reads as the
    // default, which may itself lie outside, to mean "none".

    /// The highest count that a save may hold. Twenty of them still add up to an int.
    static constexpr int MAX_COUNT = 100'000'000;
    int GetIntInRange(std::string_view key, int defaultValue, int lowest, int highest);
    float GetFloatInRange(std::string_view key, float defaultValue, float lowest, float highest);
    int GetCount(std::string_view key, int defaultValue = 0)
    {
        return GetIntInRange(key, defaultValue, 0, MAX_COUNT);
    }
};

class KESIStorageWriter
{
public:
    virtual ~KESIStorageWriter() = default;
    virtual void SetBool(std::string_view key, bool value) = 0;
    virtual void SetFloat(std::string_view key, float value) = 0;
    virtual void SetInt(std::string_view key, int value) = 0;
    virtual void SetUInt(std::string_view key, std::uint32_t value) = 0;
    virtual void SetLong(std::string_view key, std::int64_t value) = 0;
    virtual void SetULong(std::string_view key, std::uint64_t value) = 0;
    virtual void SetString(std::string_view key, std::string_view value) = 0;
    /// For a long text: it is made when the save is written, which may be later and on another thread. So the
    /// function must own all that it reads.
    virtual void SetLazyString(std::string_view key, std::function<std::string()> makeValue) = 0;
    virtual void SetDateTime(std::string_view key, DateTime value) = 0;
    virtual void SaveMyDataWithPrefix(KESISaveable& objectToSave, std::string_view keyPrefix) = 0;
};

} // namespace vorpex

// One of a player's statistics, such as the best score.
#pragma once

#include "core/managers/KESISaveable.h"

#include <string>

namespace vorpex
{

class Culture;

class KESRecord : public KESISaveable
{
public:
    static constexpr const char* KEY_PREFIX = "KESStat.";

    explicit KESRecord(std::string key) : _key(std::move(key)) {}
    const std::string& key() const { return _key; }
    std::string GetStorageKey() const { return KEY_PREFIX + _key; }
    bool hasValidData() const { return _hasValidData; }

    virtual void Reset() = 0;
    /// As the player reads it.
    virtual std::string ValueString(const Culture& culture) const = 0;
    virtual std::string ToString() const = 0;
    /// Ignores a record of another family; these are single numbers, averages and recent values.
    virtual void Copy(const KESRecord& source) = 0;
    /// Takes over what another device has achieved since the previous merge, of which there may be none.
    /// Last and recent values belong to their device, and stay.
    virtual void MergeFromCloud(KESIStorageReader& /*newData*/, KESIStorageReader* /*previousData*/) {}

protected:
    bool _hasValidData = false;

private:
    std::string _key;
};

/// Two records of this kind can be made one, for example those of two game modes.
template <class Record> class KESICombinableRecord
{
public:
    virtual ~KESICombinableRecord() = default;
    /// Ignores a record without valid data.
    virtual void Combine(const Record& other) = 0;
};

} // namespace vorpex

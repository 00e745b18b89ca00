#pragma once

#include "core/statistics/KESRecord.h"

#include <cstdint>

namespace vorpex
{

/// The average of all values ever given.
class KESAverageRecord : public KESRecord, public KESICombinableRecord<KESAverageRecord>
{
public:
    static constexpr const char* SUM_KEY = "Sum";
    static constexpr const char* COUNT_KEY = "Count";

    using KESRecord::KESRecord;
    /// 0 without values.
    float value() const;
    /// Halves go to the even neighbour.
    int intValue() const;
    int GetCount() const { return count; }
    /// Returns the new average.
    float Update(int argValue);
    /// Ignores a count that isn't positive.
    void Combine(std::int64_t argSum, int argCount);
    void Combine(const KESAverageRecord& other) override { Combine(other.sum, other.count); }

    void Reset() override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    /// With two decimals.
    std::string ValueString(const Culture& culture) const override;
    /// Without decimals.
    std::string DecimalValueString(const Culture& culture) const;
    std::string ToString() const override;
    void Copy(const KESRecord& source) override;
    void MergeFromCloud(KESIStorageReader& newData, KESIStorageReader* previousData) override;

private:
    std::int64_t sum = 0;
    int count = 0;
};

} // namespace vorpex

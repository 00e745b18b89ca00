#pragma once

#include "core/statistics/KESRecord.h"

#include <vector>

namespace vorpex
{

/// The last few values.
class KESRecentValuesRecord : public KESRecord
{
public:
    static constexpr const char* VALUES_KEY = "VALUES";
    static constexpr const char* NUM_VALUES_SAVED_KEY = "NUM_VALUES_SAVED";

    /// With a limit of 0 or less it keeps nothing.
    KESRecentValuesRecord(std::string key, int argMaxValuesAllowed);
    /// Ignores a limit that isn't positive.
    void SetMaxValuesAllowed(int argMaxValuesAllowed);

    /// The sum of the kept values.
    int value() const;
    float averageValue() const;
    /// Returns the new sum.
    int Update(int argValue);
    /// Drops the newest.
    void RemoveLast();
    /// Adds to every kept value.
    void UpdateAverageByAmount(int delta);

    void Reset() override;
    void SaveMyData(KESIStorageWriter& writer) override;
    /// Keeps all saved values until the next change, so that the limit may still be raised after the load.
    void LoadMyData(KESIStorageReader& reader) override;
    /// "2, 3, 4, "
    std::string ValueString(const Culture& culture) const override;
    std::string ToString() const override { return "KESRecentValuesRecord"; }
    void Copy(const KESRecord& source) override;

private:
    std::vector<int> KeptValues() const;
    void UpdateValuesToLimit() { values = KeptValues(); }
    std::string StorageKeyAt(int index) const;

    std::vector<int> values; // oldest first
    int maxValuesAllowed;
};

} // namespace vorpex

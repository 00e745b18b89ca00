#pragma once

#include "core/managers/KESICloudSaveable.h"
#include "core/statistics/KESRecord.h"
#include "platform/base/OrderedMap.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// A player's statistics: records by their keys, saved and merged together.
class KESStatistics : public KESISaveable, public KESICloudSaveable
{
public:
    using Keys = std::vector<std::string>;
    static constexpr const char* LATEST_RESET_REQUEST_COUNTER_KEY = "latestResetRequestCounter";

    KESStatistics() = default;
    /// Throws std::invalid_argument when two records have one key.
    explicit KESStatistics(const std::vector<std::shared_ptr<KESRecord>>& argRecords);

    /// Null for an unknown key, and for a record of another kind.
    template <class Record = KESRecord> Record* GetRecord(const std::string& key) const
    {
        const std::shared_ptr<KESRecord>* found = records.Find(key);
        return found ? dynamic_cast<Record*>(found->get()) : nullptr;
    }

    // These change the record of each key, and return what each answered. A record of another kind is
    // skipped and answers 0 or false; an unknown key is logged, too.
    std::vector<int> UpdateRecentValuesRecord(int value, const Keys& keys);
    std::vector<int> UpdateCumulativeRecord(int value, const Keys& keys);
    std::vector<bool> UpdateMinMaxRecord(int value, const Keys& keys);
    std::vector<double> UpdateAverageRecord(int value, const Keys& keys);
    void UpdateIntRecord(int value, const Keys& keys);
    void IncrementAllRecentValuesRecord(int delta, const Keys& keys);
    void RemoveLastRecentValuesRecord(const Keys& keys);

    virtual void CopyRecord(const std::string& fromKey, const std::string& toKey);
    void ResetAllRecords();
    static std::string FormatTimeValueInSeconds(int seconds);

    void LoadMyData(KESIStorageReader& reader) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    /// After the other device has asked for a reset, its data replace all records.
    void MergeNewDataFromCloud(KESIStorageReader& newData, KESIStorageReader& previousData) override;
    /// For the first merge, which has no previous data.
    void MergeNewDataFromCloud(KESIStorageReader& newData) { Merge(newData, nullptr); }

private:
    template <class Record> Record* RecordToChange(const std::string& key) const;
    template <class Record, class Answer> std::vector<Answer> UpdateEach(int value, const Keys& keys);
    void Merge(KESIStorageReader& newData, KESIStorageReader* previousData);

    OrderedMap<std::string, std::shared_ptr<KESRecord>> records;
    int lastResetRequestHandled = 0;
};

} // namespace vorpex

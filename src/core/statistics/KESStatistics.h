// A player's statistics: records by their keys, saved and merged together.
#pragma once

#include "core/managers/KESICloudSaveable.h"
#include "core/statistics/KESRecord.h"
#include "platform/base/OrderedMap.h"

#include <memory>
#include <vector>

namespace vorpex
{

class KESStatistics : public KESISaveable, public KESICloudSaveable
{
public:
    using Keys = std::vector<std::string>;
    static constexpr const char* LATEST_RESET_REQUEST_COUNTER_KEY = "latestResetRequestCounter";

    KESStatistics() = default;
    /// Throws std::invalid_argument when two records have one key.
    explicit KESStatistics(const std::vector<std::shared_ptr<KESRecord>>& argRecords);

    /// Null for an unknown key, and for a record of another kind.
    template <class Record = KESRecord> Record* GetRecord(const std::string& argKey) const
    {
        const std::shared_ptr<KESRecord>* found = records.Find(argKey);
        return found ? dynamic_cast<Record*>(found->get()) : nullptr;
    }

    // These change the record of each key, and return what each answered. A record of another kind is
    // skipped and answers 0 or false; an unknown key is logged, too.
    std::vector<int> UpdateRecentValuesRecord(int argValue, const Keys& argKeys);
    std::vector<int> UpdateCumulativeRecord(int argValue, const Keys& argKeys);
    std::vector<bool> UpdateMinMaxRecord(int argValue, const Keys& argKeys);
    std::vector<double> UpdateAverageRecord(int argValue, const Keys& argKeys);
    void UpdateIntRecord(int argValue, const Keys& argKeys);
    void IncrementAllRecentValuesRecord(int argDelta, const Keys& argKeys);
    void RemoveLastRecentValuesRecord(const Keys& argKeys);

    virtual void CopyRecord(const std::string& argFromKey, const std::string& argToKey);
    void ResetAllRecords();
    static std::string FormatTimeValueInSeconds(int argSeconds);

    void LoadMyData(KESIStorageReader& argReader) override;
    void SaveMyData(KESIStorageWriter& argWriter) override;
    /// After the other device has asked for a reset, its data replace all records.
    void MergeNewDataFromCloud(KESIStorageReader& argNewData, KESIStorageReader& argPreviousData) override;
    /// For the first merge, which has no previous data.
    void MergeNewDataFromCloud(KESIStorageReader& argNewData) { Merge(argNewData, nullptr); }

private:
    template <class Record> Record* RecordToChange(const std::string& argKey) const;
    template <class Record, class Answer> std::vector<Answer> UpdateEach(int argValue, const Keys& argKeys);
    void Merge(KESIStorageReader& argNewData, KESIStorageReader* argPreviousData);

    OrderedMap<std::string, std::shared_ptr<KESRecord>> records;
    int lastResetRequestHandled = 0;
};

} // namespace vorpex

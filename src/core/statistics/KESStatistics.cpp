#include "core/statistics/KESStatistics.h"

#include "core/containers/KESLogger.h"
#include "core/localization/KESLocalization.h"
#include "core/managers/KESIStorage.h"
#include "core/statistics/IntRecords.h"
#include "core/statistics/KESAverageRecord.h"
#include "core/statistics/KESRecentValuesRecord.h"

#include <stdexcept>

namespace vorpex
{

KESStatistics::KESStatistics(const std::vector<std::shared_ptr<KESRecord>>& argRecords)
{
    for (const std::shared_ptr<KESRecord>& record : argRecords) {
        if (records.contains(record->key()))
            throw std::invalid_argument("Two statistics have the key \"" + record->key() + "\".");
        records[record->key()] = record;
    }
}

// Updates.

template <class Record> Record* KESStatistics::RecordToChange(const std::string& argKey) const
{
    if (!records.contains(argKey))
        KESLogger::LogError("There is no statistic with the key \"" + argKey + "\".");
    return GetRecord<Record>(argKey);
}

template <class Record, class Answer>
std::vector<Answer> KESStatistics::UpdateEach(int argValue, const Keys& argKeys)
{
    std::vector<Answer> answers;
    for (const std::string& key : argKeys) {
        Record* record = RecordToChange<Record>(key);
        answers.push_back(record ? record->Update(argValue) : Answer());
    }
    return answers;
}

std::vector<int> KESStatistics::UpdateRecentValuesRecord(int argValue, const Keys& argKeys)
{
    return UpdateEach<KESRecentValuesRecord, int>(argValue, argKeys);
}

std::vector<int> KESStatistics::UpdateCumulativeRecord(int argValue, const Keys& argKeys)
{
    return UpdateEach<KESCumulativeIntRecord, int>(argValue, argKeys);
}

std::vector<bool> KESStatistics::UpdateMinMaxRecord(int argValue, const Keys& argKeys)
{
    return UpdateEach<KESMinMaxIntRecordBase, bool>(argValue, argKeys);
}

std::vector<double> KESStatistics::UpdateAverageRecord(int argValue, const Keys& argKeys)
{
    return UpdateEach<KESAverageRecord, double>(argValue, argKeys);
}

void KESStatistics::UpdateIntRecord(int argValue, const Keys& argKeys)
{
    for (const std::string& key : argKeys)
        if (auto* record = RecordToChange<KESIntRecord>(key))
            record->Update(argValue);
}

void KESStatistics::IncrementAllRecentValuesRecord(int argDelta, const Keys& argKeys)
{
    for (const std::string& key : argKeys)
        if (auto* record = RecordToChange<KESRecentValuesRecord>(key))
            record->UpdateAverageByAmount(argDelta);
}

void KESStatistics::RemoveLastRecentValuesRecord(const Keys& argKeys)
{
    for (const std::string& key : argKeys)
        if (auto* record = RecordToChange<KESRecentValuesRecord>(key))
            record->RemoveLast();
}

void KESStatistics::CopyRecord(const std::string& argFromKey, const std::string& argToKey)
{
    const KESRecord* from = GetRecord(argFromKey);
    KESRecord* to = GetRecord(argToKey);
    if (from && to)
        to->Copy(*from);
    else
        KESLogger::LogError("****** Failed to copy stat from [" + argFromKey + "] to [" + argToKey + "]");
}

void KESStatistics::ResetAllRecords()
{
    for (const auto& [key, record] : records)
        record->Reset();
}

std::string KESStatistics::FormatTimeValueInSeconds(int argSeconds)
{
    return KESLocalization::ToTimeString(argSeconds);
}

// Saves.

void KESStatistics::LoadMyData(KESIStorageReader& argReader)
{
    for (const auto& [key, record] : records)
        record->LoadMyData(argReader);
}

void KESStatistics::SaveMyData(KESIStorageWriter& argWriter)
{
    for (const auto& [key, record] : records)
        record->SaveMyData(argWriter);
}

void KESStatistics::MergeNewDataFromCloud(KESIStorageReader& argNewData, KESIStorageReader& argPreviousData)
{
    Merge(argNewData, &argPreviousData);
}

void KESStatistics::Merge(KESIStorageReader& argNewData, KESIStorageReader* argPreviousData)
{
    const int latestResetRequestCounter = argNewData.GetInt(LATEST_RESET_REQUEST_COUNTER_KEY, 0);
    if (latestResetRequestCounter > lastResetRequestHandled) {
        lastResetRequestHandled = latestResetRequestCounter;
        ResetAllRecords();
        return LoadMyData(argNewData);
    }
    for (const auto& [key, record] : records)
        record->MergeFromCloud(argNewData, argPreviousData);
}

} // namespace vorpex

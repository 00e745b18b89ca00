/*
 * Finds a player's records by key and passes updates, saves and merges on to them. Each update
 * method names the record type it wants, and a cast in the lookup turns any other type into null.
 * The records do their own arithmetic and storage, while this code decides whether a cloud save is
 * merged record by record or replaces everything.
 */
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
        // The pointers are used unchecked, so none may be null. The check comes first because the
        // assignment below would silently replace the earlier record.
        if (records.contains(record->key()))
            throw std::invalid_argument("Two statistics have the key \"" + record->key() + "\".");
        records[record->key()] = record;
    }
}

// Updates.

template <class Record> Record* KESStatistics::RecordToChange(const std::string& key) const
{
    if (!records.contains(key))
        KESLogger::LogError("There is no statistic with the key \"" + key + "\".");
    return GetRecord<Record>(key);
}

// Answers stand in the order of `keys`, with a default for a skipped one, so that positions match.
// A key listed twice is updated twice.
template <class Record, class Answer>
std::vector<Answer> KESStatistics::UpdateEach(int value, const Keys& keys)
{
    std::vector<Answer> answers;
    for (const std::string& key : keys) {
        Record* record = RecordToChange<Record>(key);
        answers.push_back(record ? record->Update(value) : Answer());
    }
    return answers;
}

std::vector<int> KESStatistics::UpdateRecentValuesRecord(int value, const Keys& keys)
{
    return UpdateEach<KESRecentValuesRecord, int>(value, keys);
}

std::vector<int> KESStatistics::UpdateCumulativeRecord(int value, const Keys& keys)
{
    return UpdateEach<KESCumulativeIntRecord, int>(value, keys);
}

std::vector<bool> KESStatistics::UpdateMinMaxRecord(int value, const Keys& keys)
{
    // Asks for the common base, so one call can serve both kinds: 7 against a best of 5 answers
    // true for a maximum and false for a minimum.
    return UpdateEach<KESMinMaxIntRecordBase, bool>(value, keys);
}

std::vector<double> KESStatistics::UpdateAverageRecord(int value, const Keys& keys)
{
    return UpdateEach<KESAverageRecord, double>(value, keys);
}

void KESStatistics::UpdateIntRecord(int value, const Keys& keys)
{
    for (const std::string& key : keys)
        if (auto* record = RecordToChange<KESIntRecord>(key))
            record->Update(value);
}

void KESStatistics::IncrementAllRecentValuesRecord(int delta, const Keys& keys)
{
    for (const std::string& key : keys)
        if (auto* record = RecordToChange<KESRecentValuesRecord>(key))
            record->UpdateAverageByAmount(delta);
}

void KESStatistics::RemoveLastRecentValuesRecord(const Keys& keys)
{
    for (const std::string& key : keys)
        if (auto* record = RecordToChange<KESRecentValuesRecord>(key))
            record->RemoveLast();
}

void KESStatistics::CopyRecord(const std::string& fromKey, const std::string& toKey)
{
    const KESRecord* from = GetRecord(fromKey);
    KESRecord* to = GetRecord(toKey);
    // Records of different families pass this check without a log entry, and Copy() then leaves
    // the target as it was.
    if (from && to)
        to->Copy(*from);
    else
        KESLogger::LogError("****** Failed to copy stat from [" + fromKey + "] to [" + toKey + "]");
}

void KESStatistics::ResetAllRecords()
{
    // Records are emptied in place, so pointers from GetRecord() stay valid.
    for (const auto& [key, record] : records)
        record->Reset();
}

std::string KESStatistics::FormatTimeValueInSeconds(int seconds)
{
    return KESLocalization::ToTimeString(seconds);
}

// Saves.

void KESStatistics::LoadMyData(KESIStorageReader& reader)
{
    for (const auto& [key, record] : records)
        record->LoadMyData(reader);
}

void KESStatistics::SaveMyData(KESIStorageWriter& writer)
{
    for (const auto& [key, record] : records)
        record->SaveMyData(writer);
}

void KESStatistics::MergeNewDataFromCloud(KESIStorageReader& newData, KESIStorageReader& previousData)
{
    Merge(newData, &previousData);
}

void KESStatistics::Merge(KESIStorageReader& newData, KESIStorageReader* previousData)
{
    const int latestResetRequestCounter = newData.GetInt(LATEST_RESET_REQUEST_COUNTER_KEY, 0);
    // With 2 handled and 3 in the save, the save replaces our data and 3 is noted, so the next
    // merge with 3 goes record by record.
    if (latestResetRequestCounter > lastResetRequestHandled) {
        lastResetRequestHandled = latestResetRequestCounter;
        // Must come before the load, because a record whose key is missing from the save keeps
        // what it has.
        ResetAllRecords();
        // Unlike a merge, this also takes over last and recent values.
        return LoadMyData(newData);
    }
    for (const auto& [key, record] : records)
        record->MergeFromCloud(newData, previousData);
}

} // namespace vorpex

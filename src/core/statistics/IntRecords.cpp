/*
 * Implements statistics that hold a single int: plain values, running totals and best values.
 * Setting, loading, copying and resetting keep the number and its valid flag in step. Merges read
 * the other save into a temporary plain record, then apply its value under the same limits and
 * comparisons as local updates.
 */
#include "core/statistics/IntRecords.h"

#include "core/managers/KESIStorage.h"
#include "platform/base/Format.h"

#include <algorithm>

namespace vorpex
{

/// What another save holds under a record's key.
static KESIntRecord StoredRecord(const std::string& key, KESIStorageReader* save)
{
    KESIntRecord stored(key);
    // Without a save, or without the key in it, the result has value 0 and no valid data.
    if (save)
        stored.LoadMyData(*save);
    return stored;
}

void KESSingleIntRecordBase::SetValue(int value)
{
    _value = value;
    _hasValidData = true;
}

void KESSingleIntRecordBase::Reset()
{
    _value = unsetValue;
    _hasValidData = false;
}

void KESSingleIntRecordBase::SaveMyData(KESIStorageWriter& writer)
{
    writer.SetInt(GetStorageKey(), _value);
}

void KESSingleIntRecordBase::LoadMyData(KESIStorageReader& reader)
{
    if (!reader.HasKey(GetStorageKey()))
        return;
    _value = reader.GetInt(GetStorageKey(), unsetValue);
    // Either marker counts as unset, whichever kind of record wrote it.
    _hasValidData = !IsUnsetMarker(_value);
}

std::string KESSingleIntRecordBase::ValueString(const Culture& culture) const
{
    return FormatArgument(value()).Text("N0", culture);
}

std::string KESSingleIntRecordBase::ToString() const
{
    return Format("StatRecord: {0} = {1}", key(), value());
}

void KESSingleIntRecordBase::Copy(const KESRecord& source)
{
    const auto* other = dynamic_cast<const KESSingleIntRecordBase*>(&source);
    if (!other)
        return;
    if (other->hasValidData())
        SetValue(other->value());
    else
        Reset(); // a 0 in place of the marker would load as a best value
}

// Totals.

int KESCumulativeIntRecord::Update(int amount)
{
    SetTotal(static_cast<long long>(value()) + amount);
    return value();
}

void KESCumulativeIntRecord::SetTotal(long long total)
{
    // Keeps a total off both markers, which would read as 0: 2147483640 plus 100 becomes
    // 2147483646.
    SetValue(static_cast<int>(std::clamp<long long>(total, SMALLEST + 1, LARGEST - 1)));
}

void KESCumulativeIntRecord::Combine(const KESCumulativeIntRecord& other)
{
    if (other.hasValidData())
        Update(other.value());
}

void KESCumulativeIntRecord::MergeFromCloud(KESIStorageReader& newData, KESIStorageReader* previousData)
{
    const long long theirs = StoredRecord(key(), &newData).value();
    // With 50 here, 45 there and 30 at the previous merge, 15 are gained and the total is 65. A
    // total that shrank there gains 0, and the result never falls below theirs.
    const long long gained = std::max(theirs - StoredRecord(key(), previousData).value(), 0LL);
    SetTotal(std::max(value() + gained, theirs));
}

// Best values.

bool KESMinMaxIntRecordBase::Update(int argValue)
{
    if (hasValidData() && !Beats(argValue, value()))
        return false;
    SetValue(argValue);
    return true;
}

void KESMinMaxIntRecordBase::Combine(const KESMinMaxIntRecordBase& other)
{
    if (other.hasValidData())
        Update(other.value());
}

void KESMinMaxIntRecordBase::MergeFromCloud(KESIStorageReader& newData, KESIStorageReader*)
{
    // Taking the better of two values can be repeated without changing the result, so the previous
    // save isn't needed.
    if (const KESIntRecord theirs = StoredRecord(key(), &newData); theirs.hasValidData())
        Update(theirs.value());
}

} // namespace vorpex

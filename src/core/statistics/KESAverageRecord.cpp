/*
 * Keeps an average as a sum and a count, and divides only when the value is read. New values,
 * other records and gains from the cloud are added through one method that takes a sum with its
 * count. The valid flag guards the division against a count of 0.
 */
#include "core/statistics/KESAverageRecord.h"

#include "core/managers/KESIStorage.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"

#include <algorithm>

namespace vorpex
{

float KESAverageRecord::value() const
{
    return _hasValidData ? static_cast<float>(sum) / static_cast<float>(count) : 0;
}

int KESAverageRecord::intValue() const
{
    return RoundToInt(value());
}

float KESAverageRecord::Update(int argValue)
{
    Combine(argValue, 1);
    return value();
}

void KESAverageRecord::Combine(std::int64_t argSum, int argCount)
{
    // Also reached with a count of 0 from an empty record, or from a merge in which the other
    // device has nothing new.
    if (argCount <= 0)
        return;
    sum += argSum;
    count += argCount;
    _hasValidData = true;
}

void KESAverageRecord::Reset()
{
    sum = count = 0;
    _hasValidData = false;
}

void KESAverageRecord::SaveMyData(KESIStorageWriter& writer)
{
    if (!_hasValidData)
        return;
    writer.SetLong(GetStorageKey() + SUM_KEY, sum);
    writer.SetInt(GetStorageKey() + COUNT_KEY, count);
}

void KESAverageRecord::LoadMyData(KESIStorageReader& reader)
{
    if (!reader.HasKey(GetStorageKey() + SUM_KEY))
        return;
    count = reader.GetCount(GetStorageKey() + COUNT_KEY);
    // An int is at most 2147483648 away from 0, so a count of 2 allows sums up to 4294967296
    // either way.
    const std::int64_t largestSum = std::int64_t{count} << 31; // of so many ints
    sum = std::clamp(reader.GetLong(GetStorageKey() + SUM_KEY, 0), -largestSum, largestSum);
    // A saved count of 0 leaves the record without valid data, so value() gives 0 instead of
    // dividing.
    _hasValidData = count > 0;
}

std::string KESAverageRecord::ValueString(const Culture& culture) const
{
    return FormatArgument(value()).Text("N2", culture);
}

std::string KESAverageRecord::DecimalValueString(const Culture& culture) const
{
    return FormatArgument(value()).Text("N0", culture);
}

std::string KESAverageRecord::ToString() const
{
    return Format("StatRecord: {0} = {1}", key(), value());
}

void KESAverageRecord::Copy(const KESRecord& source)
{
    const auto* other = dynamic_cast<const KESAverageRecord*>(&source);
    if (!other)
        return;
    sum = other->sum;
    count = other->count;
    _hasValidData = other->_hasValidData;
}

void KESAverageRecord::MergeFromCloud(KESIStorageReader& newData, KESIStorageReader* previousData)
{
    KESAverageRecord theirs(key());
    KESAverageRecord before(key());
    theirs.LoadMyData(newData);
    // Without a previous save `before` stays at 0, so the differences below are their whole sum
    // and count.
    if (previousData)
        before.LoadMyData(*previousData);
    // With 100 from 10 values here, 60 from 6 there and 40 from 4 before, the merge adds 20 from 2
    // and ends at 120 from 12.
    if (theirs.sum < before.sum)
        Copy(theirs); // the other device was reset
    else
        Combine(theirs.sum - before.sum, theirs.count - before.count);
}

} // namespace vorpex

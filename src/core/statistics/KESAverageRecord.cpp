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

void KESAverageRecord::SaveMyData(KESIStorageWriter& argWriter)
{
    if (!_hasValidData)
        return;
    argWriter.SetLong(GetStorageKey() + SUM_KEY, sum);
    argWriter.SetInt(GetStorageKey() + COUNT_KEY, count);
}

void KESAverageRecord::LoadMyData(KESIStorageReader& argReader)
{
    if (!argReader.HasKey(GetStorageKey() + SUM_KEY))
        return;
    count = argReader.GetCount(GetStorageKey() + COUNT_KEY);
    const std::int64_t largestSum = std::int64_t{count} << 31; // of so many ints
    sum = std::clamp(argReader.GetLong(GetStorageKey() + SUM_KEY, 0), -largestSum, largestSum);
    _hasValidData = count > 0;
}

std::string KESAverageRecord::ValueString(const Culture& argCulture) const
{
    return FormatArgument(value()).Text("N2", argCulture);
}

std::string KESAverageRecord::DecimalValueString(const Culture& argCulture) const
{
    return FormatArgument(value()).Text("N0", argCulture);
}

std::string KESAverageRecord::ToString() const
{
    return Format("StatRecord: {0} = {1}", key(), value());
}

void KESAverageRecord::Copy(const KESRecord& argSource)
{
    const auto* source = dynamic_cast<const KESAverageRecord*>(&argSource);
    if (!source)
        return;
    sum = source->sum;
    count = source->count;
    _hasValidData = source->_hasValidData;
}

void KESAverageRecord::MergeFromCloud(KESIStorageReader& argNewData, KESIStorageReader* argPreviousData)
{
    KESAverageRecord theirs(key());
    KESAverageRecord before(key());
    theirs.LoadMyData(argNewData);
    if (argPreviousData)
        before.LoadMyData(*argPreviousData);
    if (theirs.sum < before.sum)
        Copy(theirs); // the other device was reset
    else
        Combine(theirs.sum - before.sum, theirs.count - before.count);
}

} // namespace vorpex

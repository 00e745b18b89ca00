#include "core/statistics/IntRecords.h"

#include "core/managers/KESIStorage.h"
#include "platform/base/Format.h"

#include <algorithm>

namespace vorpex
{
namespace
{
/// What another save holds under a record's key.
KESIntRecord StoredRecord(const std::string& key, KESIStorageReader* save)
{
    KESIntRecord stored(key);
    if (save)
        stored.LoadMyData(*save);
    return stored;
}
} // namespace

void KESSingleIntRecordBase::SetValue(int argValue)
{
    _value = argValue;
    _hasValidData = true;
}

void KESSingleIntRecordBase::Reset()
{
    _value = unsetValue;
    _hasValidData = false;
}

void KESSingleIntRecordBase::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetInt(GetStorageKey(), _value);
}

void KESSingleIntRecordBase::LoadMyData(KESIStorageReader& argReader)
{
    if (!argReader.HasKey(GetStorageKey()))
        return;
    _value = argReader.GetInt(GetStorageKey(), unsetValue);
    _hasValidData = !IsUnsetMarker(_value);
}

std::string KESSingleIntRecordBase::ValueString(const Culture& argCulture) const
{
    return FormatArgument(value()).Text("N0", argCulture);
}

std::string KESSingleIntRecordBase::ToString() const
{
    return Format("StatRecord: {0} = {1}", key(), value());
}

void KESSingleIntRecordBase::Copy(const KESRecord& argSource)
{
    const auto* source = dynamic_cast<const KESSingleIntRecordBase*>(&argSource);
    if (!source)
        return;
    if (source->hasValidData())
        SetValue(source->value());
    else
        Reset(); // a 0 in place of the marker would load as a best value
}

// Totals.

int KESCumulativeIntRecord::Update(int argAmount)
{
    SetTotal(static_cast<long long>(value()) + argAmount);
    return value();
}

void KESCumulativeIntRecord::SetTotal(long long argTotal)
{
    SetValue(static_cast<int>(std::clamp<long long>(argTotal, SMALLEST + 1, LARGEST - 1)));
}

void KESCumulativeIntRecord::Combine(const KESCumulativeIntRecord& argOther)
{
    if (argOther.hasValidData())
        Update(argOther.value());
}

void KESCumulativeIntRecord::MergeFromCloud(KESIStorageReader& argNewData, KESIStorageReader* argPreviousData)
{
    const long long theirs = StoredRecord(key(), &argNewData).value();
    const long long gained = std::max(theirs - StoredRecord(key(), argPreviousData).value(), 0LL);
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

void KESMinMaxIntRecordBase::Combine(const KESMinMaxIntRecordBase& argOther)
{
    if (argOther.hasValidData())
        Update(argOther.value());
}

void KESMinMaxIntRecordBase::MergeFromCloud(KESIStorageReader& argNewData, KESIStorageReader*)
{
    if (const KESIntRecord theirs = StoredRecord(key(), &argNewData); theirs.hasValidData())
        Update(theirs.value());
}

} // namespace vorpex

#include "core/statistics/KESRecentValuesRecord.h"

#include "core/managers/KESIStorage.h"

#include <algorithm>
#include <limits>
#include <numeric>

namespace vorpex
{
namespace
{
constexpr int MOST_SAVED_VALUES = 100'000;

int SaturatedInt(long long number)
{
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<long long>(number, Limits::min(), Limits::max()));
}
} // namespace

KESRecentValuesRecord::KESRecentValuesRecord(std::string argKey, int argMaxValuesAllowed)
    : KESRecord(std::move(argKey)), maxValuesAllowed(std::max(argMaxValuesAllowed, 0))
{
}

void KESRecentValuesRecord::SetMaxValuesAllowed(int argMaxValuesAllowed)
{
    if (argMaxValuesAllowed <= 0)
        return;
    maxValuesAllowed = argMaxValuesAllowed;
    UpdateValuesToLimit();
}

std::vector<int> KESRecentValuesRecord::KeptValues() const
{
    return {values.end() - std::min<std::ptrdiff_t>(std::ssize(values), maxValuesAllowed), values.end()};
}

int KESRecentValuesRecord::value() const
{
    const std::vector<int> kept = KeptValues();
    return SaturatedInt(std::accumulate(kept.begin(), kept.end(), 0LL));
}

float KESRecentValuesRecord::averageValue() const
{
    const std::size_t count = KeptValues().size();
    return count > 0 ? static_cast<float>(value()) / static_cast<float>(count) : 0;
}

int KESRecentValuesRecord::Update(int argValue)
{
    _hasValidData = true;
    values.push_back(argValue);
    UpdateValuesToLimit();
    return value();
}

void KESRecentValuesRecord::RemoveLast()
{
    if (!values.empty())
        values.pop_back();
}

void KESRecentValuesRecord::UpdateAverageByAmount(int argDelta)
{
    for (int& kept : values)
        kept = SaturatedInt(static_cast<long long>(kept) + argDelta);
}

void KESRecentValuesRecord::Reset()
{
    values.clear();
    _hasValidData = false;
}

std::string KESRecentValuesRecord::StorageKeyAt(int argIndex) const
{
    return GetStorageKey() + VALUES_KEY + std::to_string(argIndex);
}

void KESRecentValuesRecord::SaveMyData(KESIStorageWriter& argWriter)
{
    if (values.empty())
        return;
    argWriter.SetInt(GetStorageKey() + NUM_VALUES_SAVED_KEY, static_cast<int>(values.size()));
    for (int index = 0; const int kept : values)
        argWriter.SetInt(StorageKeyAt(index++), kept);
}

void KESRecentValuesRecord::LoadMyData(KESIStorageReader& argReader)
{
    const std::string countKey = GetStorageKey() + NUM_VALUES_SAVED_KEY;
    if (!argReader.HasKey(countKey))
        return;
    values.resize(argReader.GetIntInRange(countKey, 0, 0, MOST_SAVED_VALUES));
    for (int index = 0; int& loaded : values)
        loaded = argReader.GetInt(StorageKeyAt(index++), 0);
    _hasValidData = !values.empty();
}

std::string KESRecentValuesRecord::ValueString(const Culture&) const
{
    std::string text;
    for (const int kept : KeptValues())
        text += std::to_string(kept) + ", ";
    return text;
}

void KESRecentValuesRecord::Copy(const KESRecord& argSource)
{
    const auto* source = dynamic_cast<const KESRecentValuesRecord*>(&argSource);
    if (!source)
        return;
    values = source->values;
    maxValuesAllowed = source->maxValuesAllowed;
    _hasValidData = source->_hasValidData;
}

} // namespace vorpex

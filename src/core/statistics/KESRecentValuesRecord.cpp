/*
 * Keeps the latest numbers in a list and works out their sum and average from the newest ones
 * within the limit. An update appends and then trims the list, while a load leaves it whole, so
 * these results come from KeptValues() and not from the list itself. Each number is saved under
 * its own index, beside a count that a load needs to find.
 */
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

// A negative limit becomes 0, because KeptValues() would otherwise step past the end of the list.
KESRecentValuesRecord::KESRecentValuesRecord(std::string key, int argMaxValuesAllowed)
    : KESRecord(std::move(key)), maxValuesAllowed(std::max(argMaxValuesAllowed, 0))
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
    // With a limit of 3, the list 1, 2, 3, 4 gives 2, 3, 4; a shorter list is given whole.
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
    // Divides by the number of values present, not by the limit: 2 and 4 under a limit of 5
    // average 3.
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

void KESRecentValuesRecord::UpdateAverageByAmount(int delta)
{
    // Adding 1 to 2, 3, 4 moves the average from 3 to 4. A value stops at the int limits instead
    // of overflowing.
    for (int& kept : values)
        kept = SaturatedInt(static_cast<long long>(kept) + delta);
}

void KESRecentValuesRecord::Reset()
{
    values.clear();
    _hasValidData = false;
}

std::string KESRecentValuesRecord::StorageKeyAt(int index) const
{
    return GetStorageKey() + VALUES_KEY + std::to_string(index);
}

void KESRecentValuesRecord::SaveMyData(KESIStorageWriter& writer)
{
    if (values.empty())
        return;
    // Counts the whole list, so loaded values beyond the limit are saved again until a trim drops
    // them.
    writer.SetInt(GetStorageKey() + NUM_VALUES_SAVED_KEY, static_cast<int>(values.size()));
    for (int index = 0; const int kept : values)
        writer.SetInt(StorageKeyAt(index++), kept);
}

void KESRecentValuesRecord::LoadMyData(KESIStorageReader& reader)
{
    const std::string countKey = GetStorageKey() + NUM_VALUES_SAVED_KEY;
    if (!reader.HasKey(countKey))
        return;
    values.resize(reader.GetIntInRange(countKey, 0, 0, MOST_SAVED_VALUES));
    for (int index = 0; int& loaded : values)
        loaded = reader.GetInt(StorageKeyAt(index++), 0);
    _hasValidData = !values.empty();
}

std::string KESRecentValuesRecord::ValueString(const Culture&) const
{
    std::string text;
    for (const int kept : KeptValues())
        text += std::to_string(kept) + ", ";
    return text;
}

void KESRecentValuesRecord::Copy(const KESRecord& source)
{
    const auto* other = dynamic_cast<const KESRecentValuesRecord*>(&source);
    if (!other)
        return;
    // The limit is taken over too, so later updates here trim to the source's length.
    values = other->values;
    maxValuesAllowed = other->maxValuesAllowed;
    _hasValidData = other->_hasValidData;
}

} // namespace vorpex

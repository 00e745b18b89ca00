/*
 * Looks up key numbers in one shared map from number to name, built from the rows of LocKey at
 * first use, and hands requests for texts on to KESLocalization.
 */
#include "core/localization/LocString.h"

#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"

#include <set>
#include <unordered_map>

namespace vorpex
{

/// Labels ask by number all the time, so the list of names is searched once only.
static const std::unordered_map<int, std::string>& NamesByNumber()
{
    static const std::unordered_map<int, std::string> names = [] {
        std::unordered_map<int, std::string> made;
        for (const EnumName& row : EnumNames<LocKey>::ROWS)
            made.emplace(static_cast<int>(row.value), row.name);
        return made;
    }();
    return names;
}

std::string LocString::GetKeyName(int rawKeyId)
{
    const auto name = NamesByNumber().find(rawKeyId);
    return name == NamesByNumber().end() ? std::to_string(rawKeyId) : name->second;
}

LocKey LocString::IntToLocKey(int rawKeyId)
{
    return NamesByNumber().contains(rawKeyId) ? static_cast<LocKey>(rawKeyId) : LocKey::INVALID_KEY;
}

// The set drops duplicates and order, so {5, 0, 5} counts as {0, 5}. With equal sizes, finding
// each given id among the known ones proves both sets equal. INVALID_KEY's 0 is a known number
// too, so a list without it counts as different.
bool LocString::AreKESEnumsDifferent(const std::vector<int>& ids)
{
    const std::set<int> given(ids.begin(), ids.end());
    if (given.size() != NamesByNumber().size())
        return true;
    for (const int id : given)
        if (!NamesByNumber().contains(id))
            return true;
    return false;
}

std::string LocStringExtentions::Get(LocKey key)
{
    return KESLocalization::GetTranslatedValue(key);
}

std::string LocStringExtentions::GetEnglish(LocKey key)
{
    return KESLocalization::GetEnglishString(key);
}

} // namespace vorpex

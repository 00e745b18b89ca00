#include "framework/progression/DOVProgressionTitleData.h"

#include "core/localization/LocKeys.h"

#include <algorithm>
#include <map>
#include <ranges>

namespace vorpex
{
VORPEX_DATA_ASSET(DOVProgressionTitleData);

void DOVTitleData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, titleId, levelEarned, femaleTitleId, maleTitleId);
}

void DOVProgressionTitleData::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, titles);
}

void DOVProgressionTitleData::AddNewTitle(int argTitleId, std::uint32_t argLevel,
                                          std::string_view argFemaleKeyName, std::string_view argMaleKeyName)
{
    const auto textOf = [](std::string_view keyName) {
        return LocString(EnumFromName<LocKey>(keyName).value_or(LocKey::INVALID_KEY));
    };
    titles.push_back({argTitleId, argLevel, textOf(argFemaleKeyName), textOf(argMaleKeyName)});
}

const DOVTitleData* DOVProgressionTitleData::GetTitleForID(int argTitleId) const
{
    for (const DOVTitleData& title : titles | std::views::reverse)
        if (title.titleId == argTitleId)
            return &title;
    return nullptr;
}

const DOVTitleData* DOVProgressionTitleData::GetTitleForLevel(std::uint32_t argLevel) const
{
    for (const DOVTitleData& title : titles | std::views::reverse)
        if (title.levelEarned == argLevel)
            return &title;
    return nullptr;
}

std::vector<const DOVTitleData*>
DOVProgressionTitleData::GetTitlesAvailableForLevel(std::uint32_t argLevel) const
{
    std::map<std::uint32_t, const DOVTitleData*> byLevel;
    for (const DOVTitleData& title : titles)
        if (title.levelEarned <= argLevel)
            byLevel[title.levelEarned] = &title;
    const auto available = byLevel | std::views::values;
    return {available.begin(), available.end()};
}

std::uint32_t DOVProgressionTitleData::HighestTitleLevel() const
{
    return titles.empty() ? 0 : std::ranges::max(titles, {}, &DOVTitleData::levelEarned).levelEarned;
}

const DOVTitleData* DOVProgressionTitleData::GetNewestTitleForLevel(std::uint32_t argPlayerLevel) const
{
    const bool isCycling = argPlayerLevel > HighestTitleLevel();
    const auto rankOf = [&](const DOVTitleData& title) -> std::uint32_t {
        if (isCycling)
            return GetLevelForTitle(title, argPlayerLevel);
        return title.levelEarned <= argPlayerLevel ? title.levelEarned : 0;
    };
    const DOVTitleData* newest = nullptr;
    std::uint32_t bestRank = 1; // 0 is not earned
    for (const DOVTitleData& title : titles) {
        if (const std::uint32_t rank = rankOf(title); rank >= bestRank) {
            bestRank = rank;
            newest = &title;
        }
    }
    return newest;
}

std::uint32_t DOVProgressionTitleData::GetLevelForTitle(const DOVTitleData& argTitle,
                                                        std::uint32_t argPlayerLevel) const
{
    const std::uint32_t cycleLength = titles.empty() ? 0 : titles.back().levelEarned;
    if (cycleLength == 0 || argPlayerLevel <= cycleLength)
        return 1;
    return argPlayerLevel / cycleLength + (argPlayerLevel % cycleLength >= argTitle.levelEarned ? 1 : 0);
}

DOVProgressionTitleData::NextTitle
DOVProgressionTitleData::GetNextTitleUnlocked(std::uint32_t argPlayerLevel) const
{
    const DOVTitleData* present = GetNewestTitleForLevel(argPlayerLevel);
    // What doesn't change during the first round and one whole cycle never does.
    const std::uint64_t lastToTry = std::min<std::uint64_t>(
        std::uint64_t{argPlayerLevel} + 2 * std::uint64_t{HighestTitleLevel()} + 1, UINT32_MAX);
    for (std::uint32_t level = argPlayerLevel; level < lastToTry;)
        if (const DOVTitleData* title = GetNewestTitleForLevel(++level); title != present)
            return {title, level};
    return {};
}

} // namespace vorpex

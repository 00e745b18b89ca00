/*
 * Looks up titles by id or level in one table, and works out which a player holds once the levels
 * have gone past its end and the titles come round again. GetLevelForTitle counts how often a
 * title was earned; GetNewestTitleForLevel ranks the titles by that count, and
 * GetNextTitleUnlocked tries level after level with it. The returned pointers point into `titles`,
 * so adding or clearing titles can leave them dangling.
 */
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

// Appends without sorting, so titles must be added by rising level: the cycle length is read from
// the last one. A key name that LocKey doesn't know becomes INVALID_KEY.
void DOVProgressionTitleData::AddNewTitle(int titleId, std::uint32_t level, std::string_view femaleKeyName,
                                          std::string_view maleKeyName)
{
    const auto textOf = [](std::string_view keyName) {
        return LocString(EnumFromName<LocKey>(keyName).value_or(LocKey::INVALID_KEY));
    };
    titles.push_back({titleId, level, textOf(femaleKeyName), textOf(maleKeyName)});
}

const DOVTitleData* DOVProgressionTitleData::GetTitleForId(int titleId) const
{
    for (const DOVTitleData& title : titles | std::views::reverse)
        if (title.titleId == titleId)
            return &title;
    return nullptr;
}

const DOVTitleData* DOVProgressionTitleData::GetTitleForLevel(std::uint32_t level) const
{
    for (const DOVTitleData& title : titles | std::views::reverse)
        if (title.levelEarned == level)
            return &title;
    return nullptr;
}

std::vector<const DOVTitleData*>
DOVProgressionTitleData::GetTitlesAvailableForLevel(std::uint32_t level) const
{
    // The map sorts by level, and a later title replaces an earlier one of the same level.
    std::map<std::uint32_t, const DOVTitleData*> byLevel;
    for (const DOVTitleData& title : titles)
        if (title.levelEarned <= level)
            byLevel[title.levelEarned] = &title;
    const auto available = byLevel | std::views::values;
    return {available.begin(), available.end()};
}

std::uint32_t DOVProgressionTitleData::HighestTitleLevel() const
{
    return titles.empty() ? 0 : std::ranges::max(titles, {}, &DOVTitleData::levelEarned).levelEarned;
}

const DOVTitleData* DOVProgressionTitleData::GetNewestTitleForLevel(std::uint32_t playerLevel) const
{
    const bool isCycling = playerLevel > HighestTitleLevel();
    // In the first round, the highest level earned wins; after it, the title earned most often.
    // With titles at 5, 10 and 20, level 32 gives counts of 2, 2 and 1. The tie goes to the later
    // title, the one at 10, because the loop below accepts equal ranks.
    const auto rankOf = [&](const DOVTitleData& title) -> std::uint32_t {
        if (isCycling)
            return GetLevelForTitle(title, playerLevel);
        return title.levelEarned <= playerLevel ? title.levelEarned : 0;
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

std::uint32_t DOVProgressionTitleData::GetLevelForTitle(const DOVTitleData& title,
                                                        std::uint32_t playerLevel) const
{
    // The last title's level is the length of a cycle. A length of 0 is caught before the
    // division.
    const std::uint32_t cycleLength = titles.empty() ? 0 : titles.back().levelEarned;
    if (cycleLength == 0 || playerLevel <= cycleLength)
        return 1;
    // Whole cycles count for every title, and the rest counts for those it has reached. With a
    // cycle of 20, level 27 leaves 7: the title at 5 has been earned twice, the one at 10 once.
    return playerLevel / cycleLength + (playerLevel % cycleLength >= title.levelEarned ? 1 : 0);
}

DOVProgressionTitleData::NextTitle
DOVProgressionTitleData::GetNextTitleUnlocked(std::uint32_t playerLevel) const
{
    const DOVTitleData* present = GetNewestTitleForLevel(playerLevel);
    // What doesn't change during the first round and one whole cycle never does.
    const std::uint64_t lastToTry = std::min<std::uint64_t>(
        std::uint64_t{playerLevel} + 2 * std::uint64_t{HighestTitleLevel()} + 1, UINT32_MAX);
    // The limit is worked out in 64 bits and capped, so neither it nor ++level can wrap. With a
    // single title at 5, level 7 tries up to 18, finds no change and returns a null title.
    for (std::uint32_t level = playerLevel; level < lastToTry;)
        if (const DOVTitleData* title = GetNewestTitleForLevel(++level); title != present)
            return {title, level};
    return {};
}

void DOVProgressionTitleData::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, titles);
}

} // namespace vorpex

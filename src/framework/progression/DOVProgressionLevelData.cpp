/*
 * Looks up what levels cost, singly or summed, in one table indexed by level, and what the
 * numbered wins of a day bring. The sum uses the single lookup for the levels beyond the table's
 * end.
 */
#include "framework/progression/DOVProgressionLevelData.h"

#include <algorithm>
#include <numeric>

namespace vorpex
{

VORPEX_DATA_ASSET(DOVProgressionLevelData);

std::vector<std::string> DOVProgressionLevelData::FindMistakes() const
{
    const auto& thresholds = experiencePointThresholds;
    // The size test comes first, so that begin() + 1 is valid. Entry 0 may be 0, but a later 0
    // would stop the climb in DOVProgressionManager::ApplyExp, which takes it for a level that
    // can't be reached.
    if (thresholds.size() < 2 || std::find(thresholds.begin() + 1, thresholds.end(), 0) != thresholds.end())
        return {"every level from 1 up needs a threshold above 0"};
    return {};
}

std::uint32_t DOVProgressionLevelData::GetNthWinOfTheDayBonusXp(DOVGameWonExpResult::BonusType type) const
{
    using enum DOVGameWonExpResult::BonusType;
    if (type == FirstWinOfTheDay)
        return firstWinOfTheDayExpBonus;
    if (type == FifthWinOfTheDay)
        return fifthWinOfTheDayExpBonus;
    return type == TenthWinOfTheDay ? tenthWinOfTheDayExpBonus : 0;
}

std::uint32_t DOVProgressionLevelData::GetExperiencePointsNeededForLevel(std::uint32_t level) const
{
    const auto& thresholds = experiencePointThresholds;
    // In an empty table size() - 1 would wrap, hence the test. With {0, 100, 200}, levels 2 and 9
    // both give 200.
    return thresholds.empty() ? 0 : thresholds[std::min<std::size_t>(level, thresholds.size() - 1)];
}

std::uint64_t DOVProgressionLevelData::GetTotalExperiencePointsNeededForLevel(std::uint32_t level) const
{
    const auto& thresholds = experiencePointThresholds;
    // Level 0 counts too, hence the + 1, in 64 bits so that the highest level doesn't wrap. With
    // {0, 100, 200} and level 4, five levels are wanted and three are listed: 300 + 2 * 200 = 700.
    const std::uint64_t numLevels = std::uint64_t{level} + 1;
    const std::uint64_t numListed = std::min<std::uint64_t>(numLevels, thresholds.size());
    return std::accumulate(thresholds.data(), thresholds.data() + numListed, std::uint64_t{0}) +
           (numLevels - numListed) * GetExperiencePointsNeededForLevel(level);
}

void DOVProgressionLevelData::ClearLevelData(std::uint32_t numLevels)
{
    // At least one entry remains. The size is fixed here, as AddNewLevel only overwrites entries
    // and at() throws for a level beyond them.
    experiencePointThresholds.assign(std::max(numLevels, 1u), 0);
}

void DOVProgressionLevelData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, expEarnedOnGameWon, firstWinOfTheDayExpBonus, fifthWinOfTheDayExpBonus,
                  tenthWinOfTheDayExpBonus, perfectGameExpBonus, experiencePointThresholds,
                  significantLevelUpInterval);
}

} // namespace vorpex

#pragma once

#include "framework/progression/DOVGameWonExpResult.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// What each player level costs, and what a win brings.
class DOVProgressionLevelData : public DataAsset
{
public:
    std::uint32_t expEarnedOnGameWon = 0;
    std::uint32_t firstWinOfTheDayExpBonus = 100;
    std::uint32_t fifthWinOfTheDayExpBonus = 100;
    std::uint32_t tenthWinOfTheDayExpBonus = 100;
    std::uint32_t perfectGameExpBonus = 25;
    /// The experience that rising into a level costs, from level 0 on. Later levels cost as much as the last.
    std::vector<std::uint32_t> experiencePointThresholds{0};
    std::uint32_t significantLevelUpInterval = 50; // 0: no level is significant

    virtual std::uint32_t GetExpEarnedOnGameWon() const { return expEarnedOnGameWon; }
    std::uint32_t GetPerfectGameBonusXp() const { return perfectGameExpBonus; }
    /// 0 for any other kind of bonus.
    std::uint32_t GetNthWinOfTheDayBonusXp(DOVGameWonExpResult::BonusType type) const;
    std::uint32_t GetSignificantLevelUpInterval() const { return significantLevelUpInterval; }

    std::uint32_t GetExperiencePointsNeededForLevel(std::uint32_t level) const;
    /// The sum of all levels up to and including this one.
    std::uint64_t GetTotalExperiencePointsNeededForLevel(std::uint32_t level) const;

    // For tools that fill the table.
    void ClearLevelData(std::uint32_t numLevels);
    void AddNewLevel(std::uint32_t level, std::uint32_t exp) { experiencePointThresholds.at(level) = exp; }

    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;
};

} // namespace vorpex

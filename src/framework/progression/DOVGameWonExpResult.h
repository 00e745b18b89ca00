#pragma once

#include <cstdint>
#include <vector>

namespace vorpex
{

/// The experience of one won game, with its bonuses.
struct DOVGameWonExpResult {
    /// In rising priority.
    enum class BonusType {
        None = -1,
        XpEvent = 1,
        PerfectGame = 2,
        FirstWinOfTheDay = 3,
        FifthWinOfTheDay = 4,
        TenthWinOfTheDay = 5,
        Count = 6,
    };
    struct Bonus {
        BonusType type = BonusType::None;
        std::uint32_t exp = 0;
        bool operator==(const Bonus&) const = default;
    };

    std::uint32_t baseExpAdded = 0;
    std::vector<Bonus> bonusesApplied;

    void AddBonus(Bonus bonus) { bonusesApplied.push_back(bonus); }
    bool HasBonusType(BonusType type) const;
    /// The one that the views announce; None without bonuses.
    BonusType GetPriorityBonusType() const;
    bool HasExtraBonus() const { return IsPriorityBonus(GetPriorityBonusType()); }
    std::uint32_t GetTotalExpApplied() const;

    static bool IsPriorityBonus(BonusType type)
    {
        return type == BonusType::PerfectGame || IsNthDayBonus(type);
    }
    static bool IsNthDayBonus(BonusType type)
    {
        return type >= BonusType::FirstWinOfTheDay && type <= BonusType::TenthWinOfTheDay;
    }
};

} // namespace vorpex

/*
 * Searches and adds up the bonuses of one won game.
 */
#include "framework/progression/DOVGameWonExpResult.h"

#include "framework/progression/SaturatedExp.h"

namespace vorpex
{

bool DOVGameWonExpResult::HasBonusType(BonusType type) const
{
    return std::ranges::find(bonusesApplied, type, &Bonus::type) != bonusesApplied.end();
}

DOVGameWonExpResult::BonusType DOVGameWonExpResult::GetPriorityBonusType() const
{
    // std::ranges::max needs at least one element, hence the test. XpEvent (1) with
    // FirstWinOfTheDay (3) gives FirstWinOfTheDay.
    return bonusesApplied.empty() ? BonusType::None : std::ranges::max(bonusesApplied, {}, &Bonus::type).type;
}

std::uint32_t DOVGameWonExpResult::GetTotalExpApplied() const
{
    // The sum has 64 bits, so adding bonuses can't wrap it at 32.
    std::uint64_t total = baseExpAdded;
    for (const Bonus& bonus : bonusesApplied)
        total += bonus.exp;
    return SaturatedExp(total);
}

} // namespace vorpex

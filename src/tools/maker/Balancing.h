// Sets a level's shots and stars by the games of the simulated players.
#pragma once

#include "tools/maker/LibraryPlan.h"

namespace vorpex
{

struct Balance {
    static constexpr int NUM_GAMES = 50;

    double averageShots = 0; // for the dynamic difficulty's table
    int shotsDealt = 0;
    StarThresholds stars{};
    // Of NUM_GAMES games; the rates in percent.
    int casualWinRate = 0;
    int carefulWinRate = 0;
    int mostCarefulShots = 0;

    void ApplyTo(BubbleBoard& level) const;
};

/// Nothing, and a problem, for a board that can't meet the order's win rate, or is too hard for the careful
/// player.
std::optional<Balance> FindBalance(const BubbleBoard& level, const LevelOrder& order,
                                   const ScoringValues& scoring, std::string& problem);

} // namespace vorpex

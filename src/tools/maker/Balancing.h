// Sets a level's shots and stars by the games of the simulated players.
#pragma once

#include "tools/analysis/SimulatedPlayers.h"
#include "tools/maker/LibraryPlan.h"

namespace vorpex
{

struct Balance {
    double averageShots = 0; // for the dynamic difficulty's table
    int shotsDealt = 0;
    StarThresholds stars{};
    // Of the order's number of games; the rates in percent.
    int casualWinRate = 0;
    int carefulWinRate = 0;
    int handicappedWinRate = 0; // the careful player's, with the fewest shots that the game deals
    int mostCarefulShots = 0;
    PlayFigures figures; // of the careful player's games
    double shotsSavedBySpecials = 0;
    GameRecord solution; // the careful player's best game, which earns three stars
};

/// Nothing, and a problem, for a board that can't meet the order's win rate, or is too hard for the careful
/// player.
std::optional<Balance> FindBalance(const BubbleBoard& level, const LevelOrder& order,
                                   const ScoringValues& scoring, std::string& problem);

/// For a level that keeps its shots: what FindBalance gives it, from the same games.
StarThresholds FindStars(const BubbleBoard& level, const LevelOrder& order, const ScoringValues& scoring);

} // namespace vorpex

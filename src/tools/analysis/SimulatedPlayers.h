// Stand-ins for people, by which a level's shots and stars are set. They use no power-ups.
#pragma once

#include "engine/level/Scoring.h"

#include <cstdint>
#include <span>
#include <vector>

namespace vorpex
{

struct PlayedGame {
    static constexpr int MAX_SHOTS = 80;

    int shots = 0;  // that cleared the board; MAX_SHOTS for a game that was given up
    int points = 0; // without those for saved shots
};

/// Looks at so many random angles for each shot, and takes the one that clears most.
struct SimulatedPlayer {
    int numAngles = 0;
    bool swaps = false;

    /// Draws from this thread's random source.
    PlayedGame Play(const BubbleBoard& level, const ScoringValues& scoring) const;
    /// The same seed gives the same games.
    std::vector<PlayedGame> PlayGames(const BubbleBoard& level, const ScoringValues& scoring, int numGames,
                                      std::uint64_t seed) const;
};

inline constexpr SimulatedPlayer carefulPlayer{.numAngles = 60, .swaps = true};
inline constexpr SimulatedPlayer casualPlayer{.numAngles = 8, .swaps = false};

/// In percent, rounded down.
int WinRate(std::span<const PlayedGame> games, int shotsDealt);
double AverageShots(std::span<const PlayedGame> games);
int MostShots(std::span<const PlayedGame> games);

} // namespace vorpex

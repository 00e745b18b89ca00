// Stand-ins for people, by which a level's shots and stars are set. They use no power-ups.
#pragma once

#include "engine/level/Scoring.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace vorpex
{

/// All it takes to play a game again.
struct GameRecord {
    struct Move {
        int color = 0;
        float angle = -90; // degrees, whole or half
    };
    int luck = 0; // seeds what the rules leave to chance
    std::vector<Move> moves;

    /// "712 0:-93.5 2:-41": the luck, then each shot's colour and angle.
    std::string ToText() const;
    static std::optional<GameRecord> FromText(std::string_view text);
};

struct PlayedGame {
    static constexpr int MAX_SHOTS = 80;

    int shots = 0;                // that cleared the board; MAX_SHOTS for a game that was given up
    int points = 0;               // without those for saved shots
    int pointsBeforeLastShot = 0; // what the score meter showed during play
    int idleShots = 0;            // that cleared nothing
    int mopUpShots = 0;           // for the last few bubbles
    int mostCleared = 0;          // bubbles by one shot
    int lastCleared = 0;          // bubbles by the last shot
    GameRecord record;

    int Score(int shotsDealt, const ScoringValues& scoring) const
    {
        return points + (shotsDealt - shots) * scoring.savedBulletPointValue;
    }
};

PlayedGame Replay(const BubbleBoard& level, const ScoringValues& scoring, const GameRecord& record);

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

inline constexpr SimulatedPlayer CAREFUL_PLAYER{.numAngles = 60, .swaps = true};
inline constexpr SimulatedPlayer CASUAL_PLAYER{.numAngles = 8, .swaps = false};

/// In percent, rounded down.
int WinRate(std::span<const PlayedGame> games, int shotsDealt);
double AverageShots(std::span<const PlayedGame> games);
int MostShots(std::span<const PlayedGame> games);

/// What makes a level exciting or dull, in percent.
struct PlayFigures {
    int idleShots = 0;   // of all shots
    int mopUpShots = 0;  // of all shots
    int mostCleared = 0; // of the level's bubbles; the games' average

    static PlayFigures Of(const BubbleBoard& level, std::span<const PlayedGame> games);
};

} // namespace vorpex

// What each level of the library is to be, worked out from assets/design/library/plan.json.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

/// The casual player's wins, in percent.
struct WinRateGoal {
    int lowest = 0;
    int best = 0;
    int highest = 100;

    bool Allows(int winRate) const { return lowest <= winRate && winRate <= highest; }
};

struct LevelOrder {
    static constexpr int USUAL_NUM_GAMES = 50;

    int number = 0;
    bool isChallenge = false;
    WinRateGoal winRate;
    int numGames = USUAL_NUM_GAMES; // by which the win rates are judged
    /// What the game deals a player without handicap on top of the level's average.
    int spareShots = 0;
    /// What the game takes from a good player.
    int largestHandicap = 0;
    bool getsOnlyStars = false; // and keeps its shots
};

/// One order for each level. Nothing, and a problem, when the plan or a file that it names has a mistake.
std::optional<std::vector<LevelOrder>> LoadLibraryPlan(std::string& problem);

} // namespace vorpex

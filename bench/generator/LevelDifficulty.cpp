// Lets the simulated players play levels with the shots that the game deals a player without handicap:
//     LevelDifficulty [games for each level] [first level] [last level] [seed]
//
// Without a seed, fifty games are those of assets/design/library/results.csv; with one, they are new. At the
// end stands how many of the wins earned one, two and three stars, as docs/levels.md tells it.
#include "engine/level/BubbleBoard.h"
#include "tools/analysis/SimulatedPlayers.h"
#include "tools/files/DesignFiles.h"
#include "tools/maker/LibraryFiles.h"

#include <array>
#include <cstdio>
#include <cstdlib>
#include <numeric>

using namespace vorpex;

namespace
{

// The tally of one player over all levels of the run.
struct Wins {
    // The index is the number of stars, 0 to 3; at() in Count throws for more.
    std::array<int, 4> byStars{};
    int withStarDuringPlay = 0; // before the last shot

    // Expects a won game: the caller leaves out those that took more shots than the level allows.
    void Count(const PlayedGame& game, const BubbleBoard& level, const ScoringValues& scoring)
    {
        // Set up anew for each game, as the counts depend on the level.
        ScoreCounts counts;
        counts.SetupForNewGame(level);
        ++byStars.at(counts.GetStarCountForScore(game.Score(level.totalBulletsAllowed, scoring), scoring));
        // The comparison adds 1 or 0. It uses the points from before the last shot, not the final
        // score that the line above rates.
        withStarDuringPlay += counts.GetStarCountForScore(game.pointsBeforeLastShot, scoring) > 0;
    }

    void Print(const char* player) const
    {
        // At least 1, so that a player without wins gets 0 % instead of a division by zero.
        const int all = std::max(1, std::reduce(byStars.begin(), byStars.end()));
        const auto percent = [&](int wins) { return 100.0 * wins / all; };
        std::printf("%s: of %d wins %.0f %% earned one star, %.0f %% two, %.0f %% three, %.0f %% none; "
                    "%.0f %% had a star before the last shot\n",
                    player, all, percent(byStars[1]), percent(byStars[2]), percent(byStars[3]),
                    percent(byStars[0]), percent(withStarDuringPlay));
    }
};

} // namespace

int main(int numArguments, char** arguments)
{
    const auto argument = [&](int place, int fallback) {
        // An argument that isn't a number reads as 0, which for the games is then raised to 1.
        return numArguments > place ? std::atoi(arguments[place]) : fallback;
    };
    const int numGames = std::max(1, argument(1, LevelOrder::USUAL_NUM_GAMES));
    // Declared outside the loop over the levels, so that the wins add up until the end.
    struct {
        const char* name;
        SimulatedPlayer player;
        Wins wins;
    } players[] = {{"careful", CAREFUL_PLAYER, {}}, {"casual", CASUAL_PLAYER, {}}};
    std::string problem;
    const auto scoring = DesignFiles::LoadScoringValues(problem);
    const auto plan = LoadLibraryPlan(problem);
    for (int number = argument(2, 1); number <= argument(3, 600); ++number) {
        // If the scoring or the plan failed to load, no level is loaded either. The first round
        // then ends the program with the message that is still in problem.
        const auto file =
            scoring && plan ? DesignFiles::LoadLevel(LibraryFiles::LevelPath(number), problem) : std::nullopt;
        if (!file) {
            std::fprintf(stderr, "%s\n", problem.c_str());
            return EXIT_FAILURE;
        }
        const BubbleBoard& level = file->board;
        std::printf("%3d %3d bubbles %2d shots", number, level.GetNumBubbles(), level.totalBulletsAllowed);
        for (auto& [name, player, wins] : players) {
            // The seed differs by level and by the argument: level 7 with seed 2 gives 20007. Both
            // players get the same one. The suffix ull keeps large arguments from overflowing an
            // int.
            const auto games =
                player.PlayGames(level, *scoring, numGames, number + 10'000ull * argument(4, 0));
            // The plan counts from 0, the levels from 1. With 30 shots allowed and a largest
            // handicap of 4, this is 26.
            const int fewestShots = level.totalBulletsAllowed - plan->at(number - 1).largestHandicap;
            std::printf(" | %s wins %3d %%, with the fewest shots %3d %%, needs %4.1f, at most %2d", name,
                        WinRate(games, level.totalBulletsAllowed), WinRate(games, fewestShots),
                        AverageShots(games), MostShots(games));
            const PlayFigures figures = PlayFigures::Of(level, games);
            std::printf(", %2d %% clear nothing, %2d %% for the last bubbles", figures.idleShots,
                        figures.mopUpShots);
            // Games may run past the allowed shots, which AverageShots and MostShots take in, but
            // only those within them count as wins.
            for (const PlayedGame& game : games)
                if (game.shots <= level.totalBulletsAllowed)
                    wins.Count(game, level, *scoring);
        }
        std::puts("");
    }
    for (const auto& [name, player, wins] : players)
        wins.Print(name);
}

// Lets the simulated players play levels with the shots that the game deals a player without handicap:
//     LevelDifficulty [games for each level] [first level] [last level] [seed]
//
// Without a seed, fifty games are those of assets/design/library/results.csv; with one, they are new.
#include "engine/level/BubbleBoard.h"
#include "tools/analysis/SimulatedPlayers.h"
#include "tools/files/DesignFiles.h"
#include "tools/maker/LibraryFiles.h"

#include <cstdio>
#include <cstdlib>

using namespace vorpex;

int main(int argc, char** argv)
{
    const auto argument = [&](int place, int fallback) {
        return argc > place ? std::atoi(argv[place]) : fallback;
    };
    const int numGames = std::max(1, argument(1, LevelOrder::USUAL_NUM_GAMES));
    std::string problem;
    const auto scoring = DesignFiles::LoadScoringValues(problem);
    for (int number = argument(2, 1); number <= argument(3, 600); ++number) {
        const auto file =
            scoring ? DesignFiles::LoadLevel(LibraryFiles::LevelPath(number), problem) : std::nullopt;
        if (!file) {
            std::fprintf(stderr, "%s\n", problem.c_str());
            return EXIT_FAILURE;
        }
        const BubbleBoard& level = file->board;
        std::printf("%3d %3d bubbles %2d shots", number, level.GetNumBubbles(), level.totalBulletsAllowed);
        for (const auto& [name, player] : {std::pair{"careful", carefulPlayer}, {"casual", casualPlayer}}) {
            const auto games =
                player.PlayGames(level, *scoring, numGames, number + 10'000ull * argument(4, 0));
            std::printf(" | %s wins %3d %%, needs %4.1f, at most %2d", name,
                        WinRate(games, level.totalBulletsAllowed), AverageShots(games), MostShots(games));
        }
        std::puts("");
    }
}

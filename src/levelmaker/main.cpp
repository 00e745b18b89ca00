// Gives the game's drawn levels their shots and stars, by assets/design/library/plan.json; docs/levels.md
// tells how.
#include "tools/files/DesignFiles.h"
#include "tools/maker/LibraryFiles.h"

#include <cstdio>
#include <cstdlib>
#include <thread>

using namespace vorpex;

namespace
{

int Fail(const std::string& problem)
{
    std::fprintf(stderr, "%s\n", problem.c_str());
    return EXIT_FAILURE;
}

} // namespace

int main(int numArguments, char** arguments)
{
    const bool onlyStars = numArguments > 1 && arguments[1] == std::string("--stars");
    if (onlyStars) {
        --numArguments;
        ++arguments;
    }
    std::string problem;
    const auto plan = LoadLibraryPlan(problem);
    const auto scoring = plan ? DesignFiles::LoadScoringValues(problem) : std::nullopt;
    if (!scoring)
        return Fail(problem);

    const int numLevels = static_cast<int>(plan->size());
    const auto argument = [&](int place, int fallback) {
        return numArguments > place ? std::atoi(arguments[place]) : fallback;
    };
    const int first = argument(1, 1);
    const int last = argument(2, numArguments > 1 ? first : numLevels);
    if (numArguments > 4 || first < 1 || last < first || last > numLevels)
        return Fail("Usage: levelmaker [--stars] [FIRST LEVEL [LAST LEVEL [THREADS]]]");
    LibraryWork work{.scoring = *scoring,
                     .numThreads = argument(3, static_cast<int>(std::thread::hardware_concurrency()))};
    for (int number = first; number <= last; ++number) {
        auto drawn = DesignFiles::LoadLevel(LibraryFiles::LevelPath(number), problem);
        if (!drawn)
            return Fail(problem);
        work.levels.push_back({.order = plan->at(number - 1), .board = std::move(drawn->board)});
        work.levels.back().order.getsOnlyStars = onlyStars;
    }
    work.onProgress = [numOrdered = work.levels.size()](int numDone) {
        std::fprintf(stderr, "\r%d of %zu levels", numDone, numOrdered);
    };
    const std::vector<MadeLevel> levels = MakeLevels(std::move(work));
    std::fputc('\n', stderr);
    int exitCode = EXIT_SUCCESS;
    for (const MadeLevel& level : levels)
        if (!level.problem.empty())
            exitCode =
                Fail("Level " + std::to_string(level.order.number) + " stays as it was: " + level.problem);
    if (!LibraryFiles::SaveLevels(levels, numLevels, problem) || !LibraryFiles::SaveLists(numLevels, problem))
        return Fail(problem);
    return exitCode;
}

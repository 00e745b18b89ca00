// Makes the game's levels from assets/design/library/plan.json; docs/levels.md tells how.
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

/// The segments that are large enough to be remembered.
std::optional<std::set<std::string>> FindMotifs(std::string& problem)
{
    constexpr int MIN_BUBBLES = 30;
    std::set<std::string> motifs;
    for (const std::string& name : DesignFolders::NamesIn(DesignFolder::Segments)) {
        const auto segment =
            DesignFiles::LoadLevel(*DesignFolders::FileFor(DesignFolder::Segments, name, problem), problem);
        if (!segment)
            return std::nullopt;
        if (segment->board.GetNumBubbles() >= MIN_BUBBLES)
            motifs.insert(name);
    }
    return motifs;
}

/// Orders the levels from `first` to `last`, and loads those that stay as they are.
bool Prepare(LibraryWork& work, std::vector<LevelOrder> plan, int first, int last, bool onlyStars,
             std::string& problem)
{
    for (LevelOrder& order : plan) {
        if (onlyStars) {
            order.job.reset();
            order.keepsShots = true;
        }
        const bool isOrdered = first <= order.number && order.number <= last;
        if (isOrdered)
            work.orders.push_back(order);
        const Path file = LibraryFiles::LevelPath(order.number);
        if (order.job && (isOrdered || !exists(file)))
            continue;
        auto level = DesignFiles::LoadLevel(file, problem);
        if (!level)
            return false;
        work.standingLevels.emplace(order.number, std::move(level->board));
    }
    return true;
}

/// A board that a designer has saved in the meantime would be gone without a word.
void TellOfReplacedBoards(const std::vector<MadeLevel>& levels)
{
    std::string numbers;
    std::string problem;
    for (const MadeLevel& level : levels) {
        const Path file = LibraryFiles::LevelPath(level.order.number);
        if (!level.order.job || !level.problem.empty() || !exists(file))
            continue;
        const auto present = DesignFiles::LoadLevel(file, problem);
        if (!present || !present->board.EqualsBoardDataOnly(level.board))
            numbers += " " + std::to_string(level.order.number);
    }
    if (!numbers.empty())
        std::fprintf(stderr,
                     "These levels have another board now:%s. List a level under \"handMade\" in "
                     "plan.json to keep your own.\n",
                     numbers.c_str());
}

} // namespace

int main(int argc, char** argv)
{
    std::string problem;
    const auto plan = LoadLibraryPlan(problem);
    const auto scoring = plan ? DesignFiles::LoadScoringValues(problem) : std::nullopt;
    auto motifs = scoring ? FindMotifs(problem) : std::nullopt;
    if (!motifs)
        return Fail(problem);

    const int numLevels = static_cast<int>(plan->size());
    const bool onlyStars = argc > 1 && argv[1] == std::string("--stars");
    if (onlyStars) {
        --argc;
        ++argv;
    }
    const auto argument = [&](int place, int fallback) {
        return argc > place ? std::atoi(argv[place]) : fallback;
    };
    const int first = argument(1, 1);
    const int last = argument(2, argc > 1 ? first : numLevels);
    LibraryWork work{.motifs = std::move(*motifs),
                     .scoring = *scoring,
                     .numThreads = argument(3, static_cast<int>(std::thread::hardware_concurrency()))};
    if (argc > 4 || first < 1 || last < first || last > numLevels)
        return Fail("Usage: levelmaker [--stars] [FIRST LEVEL [LAST LEVEL [THREADS]]]");
    if (!Prepare(work, *plan, first, last, onlyStars, problem))
        return Fail(problem);

    work.onProgress = [&](int numDone) {
        std::fprintf(stderr, "\r%d of %zu levels", numDone, work.orders.size());
    };
    const std::vector<MadeLevel> levels = MakeLevels(work);
    std::fputc('\n', stderr);
    int exitCode = EXIT_SUCCESS;
    for (const MadeLevel& level : levels)
        if (!level.problem.empty())
            exitCode = Fail("Level " + std::to_string(level.order.number) + " (" +
                            (level.order.job ? level.order.job->sourceName : "by hand") +
                            ") stays as it was: " + level.problem);
    TellOfReplacedBoards(levels);
    if (!LibraryFiles::SaveLevels(levels, numLevels, problem) || !LibraryFiles::SaveLists(numLevels, problem))
        return Fail(problem);
    return exitCode;
}

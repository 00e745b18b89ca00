#include "tools/maker/LibraryMaker.h"

#include "tools/maker/FirstShots.h"

#include <mutex>
#include <thread>

namespace vorpex
{
namespace
{

std::optional<Balance> BalanceOf(MadeLevel& level, const ScoringValues& scoring)
{
    if (level.order.getsOnlyStars)
        return Balance{.stars = FindStars(level.board, level.order, scoring)};
    if (!level.board.startingBullets.empty()) // chosen by a designer, or earlier
        return FindBalance(level.board, level.order, scoring, level.problem);
    // The more colours are known, the less is left to luck. Some levels need more of that to be hard enough.
    const std::vector<int> colors = ChooseFirstShots(level.board, level.order.number);
    for (const std::size_t numKnown : {8, 5, 4, 3, 2}) {
        SetFirstShots(level.board, std::span(colors).first(std::min(numKnown, colors.size())));
        if (const auto balance = FindBalance(level.board, level.order, scoring, level.problem))
            return balance;
    }
    return std::nullopt;
}

void Make(MadeLevel& level, const ScoringValues& scoring)
{
    const std::optional<Balance> balance = BalanceOf(level, scoring);
    if (!balance)
        return;
    level.problem.clear();
    level.balance = *balance;
}

} // namespace

std::vector<MadeLevel> MakeLevels(LibraryWork work)
{
    std::mutex mutex; // for the next two
    std::size_t numTaken = 0;
    int numDone = 0;
    const auto makeAll = [&] {
        std::unique_lock lock(mutex);
        while (numTaken < work.levels.size()) {
            MadeLevel& level = work.levels[numTaken++];
            lock.unlock();
            Make(level, work.scoring);
            lock.lock();
            ++numDone;
            if (work.onProgress)
                work.onProgress(numDone);
        }
    };
    std::vector<std::jthread> workers;
    for (int i = 0; i < std::max(1, work.numThreads); ++i)
        workers.emplace_back(makeAll);
    workers.clear(); // joins them
    return std::move(work.levels);
}

} // namespace vorpex

// Runs random phase lists, with random settings, on empty, full, one-row and random boards:
//     FuzzPhases [lists] [first seed] [threads]
//
// Best under the sanitizers. Exits with 1 after a faulty board or any error in the log.
#include "platform/base/Log.h"
#include "tools/generator/RandomRecipes.h"

#include <atomic>
#include <chrono>
#include <cstdio>
#include <mutex>
#include <thread>

using namespace vorpex;

int main(int numArguments, char** arguments)
{
    const int numLists = numArguments > 1 ? std::atoi(arguments[1]) : 100'000;
    const int firstSeed = numArguments > 2 ? std::atoi(arguments[2]) : 0;
    const int numThreads =
        numArguments > 3 ? std::atoi(arguments[3]) : static_cast<int>(std::thread::hardware_concurrency());
    SetLogSink([](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) // popping an empty stack is only a warning, and common here
            std::puts(std::string(text).c_str());
    });

    const RandomRecipes recipes;
    std::atomic<int> numBegun = 0;
    std::mutex slowestMutex;
    std::pair<double, int> slowest; // seconds, seed
    const auto work = [&] {
        for (int i = numBegun++; i < numLists; i = numBegun++) {
            const auto start = std::chrono::steady_clock::now();
            if (const std::string fault = recipes.RunCase(firstSeed + i); !fault.empty())
                LogError(fault);
            const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
            const std::lock_guard lock(slowestMutex);
            slowest = std::max(slowest, {time.count(), firstSeed + i});
        }
    };
    std::vector<std::jthread> threads;
    for (int i = 0; i < std::max(numThreads, 1); ++i)
        threads.emplace_back(work);
    threads.clear();
    std::printf("%d lists, %d errors; the slowest took %.2f s (seed %d)\n", numLists, LoggedErrorCount(),
                slowest.first, slowest.second);
    return LoggedErrorCount() == 0 ? 0 : 1;
}

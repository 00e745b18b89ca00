// What frames of the whole game cost the processor, without the driver's drawing. Include it in one source
// file.
#pragma once

#include "CountedAllocations.h"
#include "ThreadTime.h"
#include "support/Stage.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <malloc.h>
#include <vector>

namespace vorpex
{

/// `Game` is a GameStage or a MapStage.
template <class Game> class Timed : public Game
{
public:
    explicit Timed(int level = 0) : Game(level) { Camera::RenderAll(); } // unpacks pictures

    /// Answers its milliseconds.
    double TimeFrame()
    {
        const long allocationsBefore = allocations;
        const double start = ThreadMilliseconds();
        this->Frames();
        Camera::RenderAll(); // no window is open: everything but the driver's work
        const double duration = ThreadMilliseconds() - start;
        allocationCount += allocations - allocationsBefore;
        return milliseconds.emplace_back(duration);
    }
    void Report(benchmark::State& state)
    {
        std::sort(milliseconds.begin(), milliseconds.end());
        state.counters["median ms"] = milliseconds[milliseconds.size() / 2];
        state.counters["worst ms"] = milliseconds.back();
        state.counters["allocations"] =
            static_cast<double>(allocationCount) / static_cast<double>(milliseconds.size());
    }

private:
    std::vector<double> milliseconds;
    long allocationCount = 0;
};

/// Plays the benchmark's rounds, and reports by how much the heap has grown.
inline void MeasureKeptBytes(benchmark::State& state, const auto& playRound)
{
    const std::size_t before = mallinfo2().uordblks;
    for ([[maybe_unused]] auto round : state)
        playRound();
    state.counters["kept bytes"] = static_cast<double>(mallinfo2().uordblks) - static_cast<double>(before);
}

} // namespace vorpex

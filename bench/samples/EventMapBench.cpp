// What flinging the weekly event's map costs the processor. A frame should take less than 1 ms at the median.

#include "bench/TimedFrames.h"
#include "samples/eventmap/EventMapStage.h"

#include <benchmark/benchmark.h>

namespace vorpex
{

struct UnseenEventMap : EventMapStage {
    explicit UnseenEventMap(int level) : EventMapStage(level, 30, "") {}
};

/// From end to end and back, so that elements come and go all the time.
static void FlingEventMap(benchmark::State& state)
{
    Timed<UnseenEventMap> game(14);
    game.Open();
    for ([[maybe_unused]] auto round : state) {
        for (const float direction : {1.0f, -1.0f}) {
            game.Fling(direction);
            while (game.scroller().IsMoving())
                game.TimeFrame();
        }
    }
    game.Report(state);
}
BENCHMARK(FlingEventMap)->Iterations(10)->Unit(benchmark::kMillisecond);

} // namespace vorpex

BENCHMARK_MAIN();

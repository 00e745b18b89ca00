// A whole level without screens: its deal, every shot, and a save after each one.
#include "game/session/SessionFixture.h"

#include <benchmark/benchmark.h>

namespace vorpex
{
namespace
{

void PlayLevelWithSaves(benchmark::State& state)
{
    int shots = 0;
    for (auto _ : state) {
        state.PauseTiming();
        auto fixture = std::make_unique<SessionFixture>();
        // The search for good shots is the player's work, not the session's.
        state.ResumeTiming();
        while (fixture->session().IsGameInProgress() && !fixture->screens.isContinueOffered) {
            state.PauseTiming();
            const float angle = fixture->BestAim(fixture->session().CurrentBulletModel()).angle;
            state.ResumeTiming();
            fixture->Shoot(angle);
            benchmark::DoNotOptimize(fixture->Save());
            ++shots;
        }
        state.PauseTiming();
        fixture.reset();
        state.ResumeTiming();
    }
    state.counters["shots"] = benchmark::Counter(shots, benchmark::Counter::kAvgIterations);
}
BENCHMARK(PlayLevelWithSaves)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace vorpex

BENCHMARK_MAIN();

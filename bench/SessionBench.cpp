// The session without screens: a whole level with a save after each shot, and deals across the library.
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

/// With a stride of 31, each deal has to load another collection.
void DealLevels(benchmark::State& state)
{
    SessionFixture game;
    int levelIndex = 0;
    for (auto _ : state) {
        levelIndex = (levelIndex + static_cast<int>(state.range(0))) % game.session().GetNumLevels();
        game.session().DealGame(levelIndex);
        game.Step();
    }
}
BENCHMARK(DealLevels)->ArgName("stride")->Arg(1)->Arg(31)->Unit(benchmark::kMillisecond);

/// Wins every level of the library as the game deals it, without continues.
void WinEveryLevel(benchmark::State& state)
{
    constexpr int MAX_ATTEMPTS = 10;
    for (auto _ : state) {
        SessionFixture game;
        BubbleGameLogic& session = game.session();
        int losses = 0;
        for (int levelIndex = 0, attempts = 0; levelIndex < session.GetNumLevels();) {
            if (++attempts > MAX_ATTEMPTS)
                return state.SkipWithError(Format("level {0} isn't won", levelIndex + 1).c_str());
            session.DealGame(levelIndex);
            game.Step();
            game.PlayToTheEnd();
            if (session.IsGameInProgress())
                session.EndTheGame();
            if (session.HighestUnlockedLevelIndex() > levelIndex) {
                ++levelIndex;
                attempts = 0;
            } else {
                ++losses;
            }
        }
        state.counters["losses"] = losses;
    }
}
BENCHMARK(WinEveryLevel)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
} // namespace vorpex

BENCHMARK_MAIN();

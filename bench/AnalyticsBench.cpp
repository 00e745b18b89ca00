// What logging one event costs the frame, in the running game with all four providers and the crash reports.
#include "game/analytics/events/LevelEvents.h"
#include "game/analytics/events/ScreenEvents.h"
#include "play/RunningGame.h"
#include "services/analytics/KESAnalyticsManager.h"
#include "support/ReceivedEvents.h"
#include "support/TemporaryFolder.h"

#include <benchmark/benchmark.h>

namespace vorpex
{
namespace
{

/// No event of the game goes to all four services.
struct ForAllServices : BubbleAnalyticEvents::PopupClicked, KESFaAfEventBase {
    ForAllServices() : PopupClicked("Results", "Next"), KESFaAfEventBase("clicked", "clicked") {}
};

template <class Event> void LogEvent(benchmark::State& state)
{
    const TemporaryFolder saves;
    SetDataFolder(saves);
    const ReceivedEvents services;
    RunningGame game(saves);
    game.WaitUntil([] { return KESAnalyticsManager::instance->IsInitialized(); });
    game.session().DealGame(static_cast<int>(state.range(0)) - 1, /*without an ad*/ true);
    for (auto _ : state)
        LogAnalyticsEvent(Event());
}
// The argument is the level's number.
BENCHMARK(LogEvent<ForAllServices>)->Arg(20)->Unit(benchmark::kMicrosecond);
BENCHMARK(LogEvent<BubbleAnalyticEvents::LevelComplete>)->Arg(1)->Arg(20)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vorpex

BENCHMARK_MAIN();

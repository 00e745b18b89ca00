// What a frame of the whole game costs the processor, without the driver's drawing: median and worst one.
#include "TimedFrames.h"
#include "engine/actions/BoardActions.h"
#include "support/GameStage.h"

namespace vorpex
{
namespace
{

constexpr std::string_view FULL_BOARD = R"(
    R  R  Y  Y  G  R  G  G  G  G  G
     R  B  Y  G  Y  Y  G  B  B  G
    G  R  R  Y  G  Y  B  R  B  B  B
     B  R  G  Y  B  B  B  B  Y  Y
    B  B  R  Y  G  R  B  G  G  G  G
     R  B  Y  G  Y  Y  G  B  B  G
    G  R  R  Y  G  Y  B  R  B  B  B
     B  R  G  Y  B  B  B  B  Y  Y
    R  R  Y  Y  G  R  G  G  G  G  G
     R  B  Y  G  Y  Y  G  B  B  G
    G  R  R  Y  G  Y  B  R  B  B  B)";

/// Two rows that pop hold three that drop.
constexpr std::string_view CHAIN = R"(
    R  R  R  R  R  R  R  R  R  R  R
     .  .  .  .  R  .  .  .  .  .
    B  G  Y  B  G  Y  B  G  Y  B  G
     B  G  Y  B  G  Y  B  G  Y  B)";

using TimedGame = Timed<GameStage<Stage>>;

void StandStill(benchmark::State& state)
{
    TimedGame game;
    game.Show(FULL_BOARD);
    game.Frames(60);
    for ([[maybe_unused]] auto frame : state)
        game.TimeFrame();
    game.Report(state);
}
BENCHMARK(StandStill)->Iterations(600)->Unit(benchmark::kMicrosecond);

void AimWithAMovingFinger(benchmark::State& state, BulletBubbleType shot)
{
    TimedGame game(12); // so far on that the bomb is unlocked
    game.Show(FULL_BOARD);
    if (shot != BulletBubbleType::Basic)
        TimedGame::session().OnPowerUpToggled(true, shot);
    game.Press(TimedGame::Towards(-90));
    int step = 0;
    for ([[maybe_unused]] auto frame : state) {
        const float angle = -90 + 70 * std::sin(static_cast<float>(++step) * 0.02f);
        Input::PostTouch(0, TouchPhase::Moved, TimedGame::Towards(angle));
        game.TimeFrame();
    }
    game.Report(state);
}
BENCHMARK_CAPTURE(AimWithAMovingFinger, a bubble, BulletBubbleType::Basic)
    ->Iterations(600)
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(AimWithAMovingFinger, a bomb, BulletBubbleType::Radius)
    ->Iterations(600)
    ->Unit(benchmark::kMicrosecond);

void PopAndDropThirty(benchmark::State& state)
{
    TimedGame game;
    for ([[maybe_unused]] auto shot : state) {
        state.PauseTiming();
        game.Show(CHAIN);
        game.Frames(10);
        state.ResumeTiming();
        TimedGame::session().LaunchBullet(
            std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(0), -100.0f));
        for (int frame = 0; frame < 120; ++frame)
            game.TimeFrame();
    }
    game.Report(state);
}
BENCHMARK(PopAndDropThirty)->Iterations(5)->Unit(benchmark::kMillisecond);

/// What fifty deals leave behind.
void DealFiftyLevels(benchmark::State& state)
{
    TimedGame game;
    const auto dealAll = [&game] {
        for (int level = 0; level < 50; ++level) {
            TimedGame::session().DealGame(level, true); // at once, without asking for an ad
            game.Frames(5);
        }
    };
    dealAll(); // everything that is kept has been loaded by now
    MeasureKeptBytes(state, dealAll);
}
BENCHMARK(DealFiftyLevels)->Iterations(20)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace vorpex

BENCHMARK_MAIN();

// What a frame costs while a finger aims over a full board, with the whole game around it. The driver's part
// of the drawing isn't counted.
#include "CountedAllocations.h"
#include "platform/draw/DrawList.h"
#include "platform/draw/Renderer.h"
#include "support/GameStage.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

namespace vorpex
{
namespace
{

// Eleven rows of eleven and ten bubbles in turn, without a gap.
constexpr const char* fullBoard = R"(
    R  R  Y  Y  G  R  G  G  G  G  G
     R  B  Y  G  Y  Y  G  B  B  G
    G  R  R  Y  G  Y  B  R  B  B  B
     B  R  G  Y  B  B  B  B  Y  Y
    B  B  R  G  Y  R  B  G  R  G  G
     B  R  G  Y  B  R  G  Y  R  B
    B  B  R  G  Y  R  B  G  R  G  G
     R  B  Y  G  Y  Y  G  B  B  G
    R  R  Y  Y  G  R  G  G  G  G  G
     B  R  G  Y  B  R  G  Y  R  B
    G  R  R  Y  G  Y  B  R  B  B  B
)";

// The lifted finger is the baseline: what the other two cost beyond it is the price of aiming.
enum class Finger { Lifted, Aiming, AimingAPowerUp };

void PlayFrames(benchmark::State& state, Finger finger)
{
    GameStage<Stage> game(12);
    game.Show(fullBoard);
    if (finger == Finger::AimingAPowerUp)
        game.session().OnPowerUpToggled(true, BulletBubbleType::Radius);
    if (finger != Finger::Lifted)
        game.Press(game.Towards(-90));
    // Runs before anything is counted, so that the work of showing the board and of the first
    // touch stays out of the figures.
    game.Frames(30);

    DrawList list;
    std::vector<double> milliseconds;
    // Reserved before the allocations are read, so that storing up to a million times adds none of
    // its own to the count.
    milliseconds.reserve(1'000'000);
    const long allocationsBefore = allocations;
    float angle = -160;
    for ([[maybe_unused]] auto frame : state) {
        const auto start = std::chrono::steady_clock::now();
        // Sweeps from -160 to just past -20 in steps of 0.7, about 200 frames, then jumps back and
        // starts again.
        angle = angle > -20 ? -160 : angle + 0.7f;
        if (finger != Finger::Lifted)
            game.Move(game.Towards(angle));
        else
            game.Frames();
        list.Clear();
        for (SceneObject* root : game.world.Roots())
            DrawSubtree(*root, list);
        milliseconds.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    state.counters["allocations"] =
        static_cast<double>(allocations - allocationsBefore) / static_cast<double>(milliseconds.size());
    // Sorted, so that a place in the list is a rank: of 1000 frames, index 500 is the median, 990
    // the 99th of 100 and 999 the worst.
    std::sort(milliseconds.begin(), milliseconds.end());
    state.counters["median ms"] = milliseconds[milliseconds.size() / 2];
    state.counters["99th of 100 ms"] = milliseconds[milliseconds.size() * 99 / 100];
    state.counters["worst ms"] = milliseconds.back();
}
BENCHMARK_CAPTURE(PlayFrames, without a touch, Finger::Lifted)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PlayFrames, aiming, Finger::Aiming)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PlayFrames, aiming a bomb, Finger::AimingAPowerUp)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vorpex

BENCHMARK_MAIN();

// 5,000 running tweens: time for one frame and the memory asked for meanwhile.
#include "CountedAllocations.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "platform/ui/Canvas.h"
#include "support/Tweens.h"

#include <benchmark/benchmark.h>

namespace vorpex
{
namespace
{

// Measures tweens under two loads: many that keep running, and small batches that are started anew
// in each iteration. RunningTweens mixes four kinds of tweener and also counts the allocations
// during its timed frames; StartAndFinish repeats a single kind with no duration.
constexpr int COUNT = 5000;

void RunningTweens(benchmark::State& state)
{
    TweenWorld world;
    for (int i = 0; i < COUNT; ++i) {
        SceneObject& object = SceneObject::Create("Bubble");
        // Durations run from 1 to about 6 seconds, so the tweens don't all turn back in the same
        // frame. As 28 is a multiple of 4, each kind of tweener gets seven of the easings: the
        // position tweens get 0, 4, 8 and so on up to 24.
        const TweenSettings settings{.duration = 1 + i * 0.001f,
                                     .easing = static_cast<TweenEasing>(i % 28),
                                     .style = PlayStyle::PingPong};
        switch (i % 4) {
        case 0:
            KESPositionTweener::GetPooledTween({}, {1, 2, 0}, object.GetTransform(), TweenIn::LocalSpace,
                                               settings)
                ->Start();
            break;
        case 1:
            KESScaleTweener::GetPooledTween({1, 1, 1}, {2, 2, 1}, object.GetTransform(), settings)->Start();
            break;
        case 2:
            KESCanvasGroupAlphaTweener::GetPooledTween(0, 1, object.AddComponent<CanvasGroup>(), settings)
                ->Start();
            break;
        case 3:
            KESGenericTweener::Create([](float factor) { benchmark::DoNotOptimize(factor); }, settings)
                ->Start();
            break;
        }
    }
    // Comes before the count is read, so that memory for starting the tweens isn't included.
    world.Update(0.016f, 100);
    const long before = allocations;
    for (auto _ : state)
        world.Update(0.016f);
    // A total over all iterations, not a number per frame.
    state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(RunningTweens)->Unit(benchmark::kMicrosecond);

void StartAndFinish(benchmark::State& state)
{
    TweenWorld world;
    Transform& place = SceneObject::Create("Bubble").GetTransform();
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i)
            KESPositionTweener::GetPooledTween({}, {1, 2, 0}, place, TweenIn::LocalSpace, {.duration = 0})
                ->Start();
        world.Update(0.016f, 2);
    }
}
BENCHMARK(StartAndFinish)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vorpex

BENCHMARK_MAIN();

// What sound costs: a frame's worth of samples with many sources at once.
#include "platform/audio/AudioMixer.h"
#include "platform/audio/AudioSource.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <benchmark/benchmark.h>

#include <vector>

using namespace vorpex;

/// 1/60 s of sound; the argument is the number of sources.
static void MixFrame(benchmark::State& state, const char* clip)
{
    World world;
    for (int i = 0; i < state.range(0); ++i) {
        auto& source = SceneObject::Create("Source").AddComponent<AudioSource>();
        source.SetClip(AssetLibrary::Shared().Load<AudioClip>(clip));
        source.SetLoop(true);
        source.Play();
    }
    std::vector<StereoSample> frame(AudioMixer::FREQUENCY / 60);
    for (auto _ : state)
        AudioMixer::Render(frame);
}
BENCHMARK_CAPTURE(MixFrame, effects, "bubbles/pop1")->Arg(0)->Arg(1)->Arg(32);
BENCHMARK_CAPTURE(MixFrame, music, "music/garden")->Arg(1);

BENCHMARK_MAIN();

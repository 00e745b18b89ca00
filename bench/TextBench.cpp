// How long texts take to place, and letters to be made.
#include "platform/text/TextLayout.h"

#include <benchmark/benchmark.h>

using namespace vorpex;

constexpr std::string_view sentence =
    "Your next bubbles come from the <b>cup</b>: tap it to swap them, then aim with your finger and let go!";

static void PlaceParagraph(benchmark::State& state)
{
    const TextStyle style{.size = 40};
    for (auto _ : state)
        benchmark::DoNotOptimize(TextLayout::Make(sentence, style, {0, 0, 800, 400}));
}
BENCHMARK(PlaceParagraph);

static void FitParagraph(benchmark::State& state)
{
    const TextStyle style{.fitsSize = true, .minimumSize = 10, .maximumSize = 200};
    for (auto _ : state)
        benchmark::DoNotOptimize(TextLayout::Make(sentence, style, {0, 0, 800, 400}));
}
BENCHMARK(FitParagraph);

static void MakeAlphabet(benchmark::State& state)
{
    for (auto _ : state) {
        AssetLibrary::Shared().DropUnused();
        const auto font = AssetLibrary::Shared().Load<Font>("fonts/Title");
        for (const auto& glyph : font->Shape(u"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz", 0, 52))
            benchmark::DoNotOptimize(font->PictureOf(glyph.id));
    }
}
BENCHMARK(MakeAlphabet)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();

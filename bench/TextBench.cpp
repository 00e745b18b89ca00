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

/// What the first popup in Chinese costs: the font, and 30 characters.
static void MakeChineseSentence(benchmark::State& state)
{
    constexpr std::u16string_view text = u"配對這顆泡放走螢火蟲牠會飛向最大的一組並將其消除擊中閃電就能";
    for (auto _ : state) {
        AssetLibrary::Shared().DropUnused();
        const auto font = AssetLibrary::Shared().Load<Font>("fonts/ChineseTraditional");
        for (const auto& glyph : font->Shape(text, 0, static_cast<int>(text.size())))
            benchmark::DoNotOptimize(font->PictureOf(glyph.id));
    }
}
BENCHMARK(MakeChineseSentence)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();

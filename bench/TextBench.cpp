// How long texts take to place, and letters to be made.
#include "platform/text/TextLayout.h"

#include <benchmark/benchmark.h>

using namespace vorpex;

// Times the layout of one sentence with tags, at a given size and at a size to be found between
// two limits, and the making of letter pictures from a newly loaded font. Both layouts use the
// same text and box, so they differ only in their style.
constexpr std::string_view SENTENCE =
    "Your next bubbles come from the <b>cup</b>: tap it to swap them, then aim with your finger and let go!";

static void PlaceParagraph(benchmark::State& state)
{
    const TextStyle style{.size = 40};
    for (auto _ : state)
        benchmark::DoNotOptimize(TextLayout::Make(SENTENCE, style, {0, 0, 800, 400}));
}
BENCHMARK(PlaceParagraph);

static void FitParagraph(benchmark::State& state)
{
    const TextStyle style{.fitsSize = true, .minimumSize = 10, .maximumSize = 200};
    for (auto _ : state)
        benchmark::DoNotOptimize(TextLayout::Make(SENTENCE, style, {0, 0, 800, 400}));
}
BENCHMARK(FitParagraph);

/// Loads the font anew each time.
static void MakeLetters(benchmark::State& state, const char* fontPath, std::u16string_view text)
{
    for (auto _ : state) {
        // `font` ends with each pass, so the previous one is no longer held here when unused
        // assets are dropped. Declared outside the loop, it would still be in use.
        AssetLibrary::Shared().DropUnused();
        const auto font = AssetLibrary::Shared().Load<Font>(fontPath);
        // Pictures are asked for by glyph id, which shaping yields, so shaping is part of the
        // time.
        for (const auto& glyph : font->Shape(text, 0, static_cast<int>(text.size())))
            benchmark::DoNotOptimize(font->PictureOf(glyph.id));
    }
}
BENCHMARK_CAPTURE(MakeLetters, Alphabet, "fonts/Title",
                  u"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz")
    ->Unit(benchmark::kMillisecond);
// What the first popup in Chinese costs: the font, and 30 characters.
BENCHMARK_CAPTURE(MakeLetters, ChineseSentence, "fonts/ChineseTraditional",
                  u"配對這顆泡放走螢火蟲牠會飛向最大的一組並將其消除擊中閃電就能")
    ->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();

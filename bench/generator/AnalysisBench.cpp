// The full analysis of a level of 200 bubbles, alone and eight at once. The aim: under 250 ms on one core,
// and seven times the rate on eight.
#include "tools/analysis/BubbleBoardAnalyzer.h"
#include "tools/generator/Recipes.h"

#include <benchmark/benchmark.h>

using namespace vorpex;

namespace
{

constexpr const char* IN_GROUPS = "BreakUpColors10";
/// The worst case: no game ends before its 50 shots.
constexpr const char* IN_NOISE = "RecolorRandom";

void Analyze200Bubbles(benchmark::State& state, const char* coloring)
{
    GeneratorParams recipe = RecipeOf(coloring);
    recipe.basicColorsActive[4] = true;
    BubbleBoard level = After(recipe, FullRows(19));
    const SeededGeneration seeded(recipe, 1);
    int numShots = 0;
    for (auto _ : state)
        numShots += BubbleBoardAnalyzer::PerformAnalysis(level, 50)->solverDataGood[0].GetLength();
    state.SetItemsProcessed(state.iterations());
    state.SetLabel(std::to_string(level.GetNumBubbles()) + " bubbles, " +
                   std::to_string(numShots / state.iterations()) + " shots");
}

BENCHMARK_CAPTURE(Analyze200Bubbles, groups, IN_GROUPS)
    ->Unit(benchmark::kMillisecond)
    ->Threads(1)
    ->Threads(8)
    ->UseRealTime()
    ->MinTime(2);
BENCHMARK_CAPTURE(Analyze200Bubbles, noise, IN_NOISE)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();

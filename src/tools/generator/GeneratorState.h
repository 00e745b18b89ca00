// What phases remember from one to the next. Every thread has its own, like the `EngineHost` from which they
// draw their random numbers, so any number of threads can generate at once.
#pragma once

#include "engine/level/BubbleBoard.h"
#include "platform/base/Random.h"
#include "platform/base/Referable.h"
#include "tools/generator/GeneratorScene.h"

namespace vorpex
{

struct GeneratorState {
    /// The last board is the stack's top.
    using LevelStack = std::vector<BubbleBoard>;

    /// Empty on workers and in programs without a window.
    Ref<GeneratorScene> scene;
    /// Go before the scene's parameters and the own stack. Whoever sets one clears it again.
    const GeneratorParams* generatorParametersOverride = nullptr;
    LevelStack* levelStackOverride = nullptr;

    LevelStack ownLevelStack;
    int colorCounter = 0;                     // the colour of new bubbles
    bool booleanBubbleState = false;          // whether the cages of the last placement were open
    std::vector<std::string> segmentsRunning; // outermost first

    static GeneratorState& Current();
};

/// As long as it lives, this thread's phases and bots depend on the parameters and the seed alone: they get a
/// fresh state, in which the seed also chooses the first colour. Afterwards state and random source are as
/// before.
class SeededGeneration
{
public:
    SeededGeneration(const GeneratorParams& parameters, std::uint64_t seed);
    SeededGeneration(GeneratorParams&&, std::uint64_t) = delete; // they must outlive it
    ~SeededGeneration();
    SeededGeneration(const SeededGeneration&) = delete;

private:
    GeneratorState stateBefore;
    Random randomBefore;
};

} // namespace vorpex

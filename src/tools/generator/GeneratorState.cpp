/*
 * Lends this thread a fresh generator state and a seeded random source for a guard's lifetime, so
 * nested guards on one thread must end in reverse order.
 */
#include "tools/generator/GeneratorState.h"

#include "engine/EngineHost.h"
#include "tools/generator/GeneratorPhases.h"

#include <utility>

namespace vorpex
{

GeneratorState& GeneratorState::Current()
{
    thread_local GeneratorState state;
    return state;
}

SeededGeneration::SeededGeneration(const GeneratorParams& parameters, std::uint64_t seed)
    : stateBefore(std::exchange(GeneratorState::Current(), {.generatorParametersOverride = &parameters})),
      randomBefore(std::exchange(EngineHost::Current().random, Random(seed)))
{
    // Comes after the swap, so the colour goes to the fresh state.
    GeneratorState::Current().colorCounter = GeneratorPhases::GetActiveColorFromIndex(seed);
}

SeededGeneration::~SeededGeneration()
{
    GeneratorState::Current() = std::move(stateBefore);
    EngineHost::Current().random = randomBefore;
}

} // namespace vorpex

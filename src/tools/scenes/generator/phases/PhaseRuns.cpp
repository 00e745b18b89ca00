/*
 * Turns a phase list into runs of equal neighbours and back, and writes those runs as text.
 */
#include "tools/scenes/generator/phases/PhaseRuns.h"

#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "tools/generator/GeneratorPhases.h"

namespace vorpex
{

std::vector<PhaseRun> Condense(const PhaseList& phases)
{
    std::vector<PhaseRun> runs;
    for (int index = 0; index < std::ssize(phases); ++index) {
        // A new run starts with quantity 0, and the increment below counts its first phase. A, A,
        // B, A gives A twice at index 0, B once at 2 and A once at 3.
        if (runs.empty() || runs.back().phase != phases[index])
            runs.push_back({.phase = phases[index], .firstIndex = index});
        ++runs.back().quantity;
    }
    return runs;
}

PhaseList Expand(const std::vector<PhaseRun>& runs)
{
    PhaseList phases;
    for (const PhaseRun& run : runs)
        phases.insert(phases.end(), run.quantity, run.phase);
    return phases;
}

std::string GetPhasesString(const PhaseList& phases)
{
    std::string text;
    int number = 0;
    for (const PhaseRun& run : Condense(phases)) {
        const std::string& key = run.phase->key;
        // The key of a random pick is split at its # signs, to list the parts with commas.
        const bool isPick = key.starts_with(GeneratorPhases::PICK_RANDOM_PHASE_KEY);
        text += Format("{0}. {1}", ++number, isPick ? Join(Split(key, '#'), ", ") : key);
        text += run.quantity > 1 ? Format(" (x{0})\n", run.quantity) : "\n";
    }
    return text;
}

} // namespace vorpex

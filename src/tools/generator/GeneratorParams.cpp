/*
 * Stores a recipe as flat keys in a JSON object and reads it back. Phases stand there by key,
 * under numbered names beside their count, so loading asks the registry for the phase objects
 * again.
 */
#include "tools/generator/GeneratorParams.h"

#include "engine/records/RecordValues.h"
#include "platform/base/Format.h"
#include "tools/generator/GeneratorPhases.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr std::string_view PHASES_COUNT_KEY = "phasesCount";
constexpr std::string_view PHASE_INDEX_KEY = "phase{0}";
constexpr std::string_view MIN_HEIGHT_KEY = "MIN_HEIGHT";
constexpr std::string_view MAX_HEIGHT_KEY = "MAX_HEIGHT";
constexpr std::string_view BASIC_COLORS_TOGGLE_KEY = "BASIC_COLOR_{0}_TOGGLE";

} // namespace

void GeneratorParams::SaveData(JsonObject& dictionary) const
{
    dictionary[PHASES_COUNT_KEY] = phasesList.size();
    for (std::size_t i = 0; i < phasesList.size(); ++i)
        dictionary[Format(PHASE_INDEX_KEY, i)] = phasesList[i]->key;
    dictionary[MIN_HEIGHT_KEY] = minHeight;
    dictionary[MAX_HEIGHT_KEY] = maxHeight;
    for (std::size_t color = 0; color < basicColorsActive.size(); ++color)
        dictionary[Format(BASIC_COLORS_TOGGLE_KEY, color)] = basicColorsActive[color];
}

void GeneratorParams::LoadData(const JsonObject& dictionary)
{
    // Empties the phase list, which the loop below only appends to, and gives absent heights and
    // colours their defaults.
    SetDefaultValues();
    // A damaged count must not run on far beyond the keys that are there.
    const int numPhases =
        std::min(GetIntValue(dictionary, PHASES_COUNT_KEY, 0), static_cast<int>(dictionary.size()));
    // In a file of 14 keys with three phases, a count of 900 ends after 14 tries; those past
    // phase2 find no key and add nothing.
    for (int i = 0; i < numPhases; ++i)
        if (PhasePtr phase =
                GeneratorPhases::GetPhaseFromKey(GetValue(dictionary, Format(PHASE_INDEX_KEY, i)).TextOr("")))
            phasesList.push_back(std::move(phase));
    minHeight = GetIntValue(dictionary, MIN_HEIGHT_KEY, minHeight);
    maxHeight = GetIntValue(dictionary, MAX_HEIGHT_KEY, maxHeight);
    // The first toggle decides: without it all colours stay active, but once it is there, another
    // that is missing counts as off.
    if (!dictionary.contains(Format(BASIC_COLORS_TOGGLE_KEY, 0)))
        return;
    for (std::size_t color = 0; color < basicColorsActive.size(); ++color)
        basicColorsActive[color] = GetBoolValue(dictionary, Format(BASIC_COLORS_TOGGLE_KEY, color), false);
}

} // namespace vorpex

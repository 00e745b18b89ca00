// What the registry is made of. Each family lists its phases in the panel's order.
//
// The descriptions are the tooltips that designers know. Where one is loose, a comment at its phase says so.
#pragma once

#include "tools/generator/GeneratorPhases.h"

namespace vorpex::GeneratorPhases
{

using PhaseAction = decltype(Phase::action);

std::vector<Phase> AdditionPhases();
std::vector<Phase> SubtractionPhases();
std::vector<Phase> SymmetryPhases();
std::vector<Phase> StackPhases();
std::vector<Phase> ColoringPhases();
std::vector<Phase> OtherPhases();

/// Empty for a key that describes no composite phase. Reads no file and doesn't ask the registry.
PhaseAction MakeCompositeAction(std::string_view key);
// The clicks that have the scene ask for a composite phase, and run it.
void AskForSegmentPhases();
void AskForSegmentOnly();
void AskForRandomPick();

/// An operation with its further arguments filled in.
template <class Operation, class... Arguments> PhaseAction With(Operation operation, Arguments... arguments)
{
    return [=](BubbleBoard& board) { operation(board, arguments...); };
}

} // namespace vorpex::GeneratorPhases

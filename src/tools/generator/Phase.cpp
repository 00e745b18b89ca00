/*
 * Runs a phase and trims what it leaves, words its description, and sorts phases into the buttons
 * and drop-downs of a group.
 */
#include "tools/generator/Phase.h"

#include "engine/level/BoardEdits.h"
#include "tools/generator/GeneratorPhases.h"

namespace vorpex
{

void Phase::ExecuteOnBoard(BubbleBoard& board) const
{
    action(board);
    // Without parameters nothing is trimmed. With a maxHeight of 12, row 12 stays and row 13 goes.
    if (const GeneratorParams* parameters = GeneratorPhases::GetParameters())
        RemoveBubblesIf(board,
                        [&](const Bubble& bubble) { return bubble.position.row > parameters->maxHeight; });
}

std::string Phase::GetLongDescription(std::string_view extraPrefix) const
{
    const std::string name = std::string(extraPrefix) + buttonName;
    return description.empty() ? name : name + ": " + description;
}

void PhaseGroup::AddPhase(const PhasePtr& phase)
{
    if (phase->subGroupText.empty()) {
        children.emplace_back(phase);
        return;
    }
    PhaseSubGroup* subGroup = children.empty() ? nullptr : std::get_if<PhaseSubGroup>(&children.back());
    // Only the last child can take the phase, so the order of calls counts: texts A, A, B, A give
    // three sub-groups, two of them for A.
    if (!subGroup || subGroup->baseText != phase->subGroupText)
        subGroup = &std::get<PhaseSubGroup>(children.emplace_back(PhaseSubGroup{phase->subGroupText}));
    subGroup->itemNames.push_back(phase->buttonName);
    subGroup->itemPhases.push_back(phase);
}

} // namespace vorpex

// Phase lists, boards and patterns for the generator's tests and benchmarks.
#pragma once

#include "engine/level/BoardEdits.h"
#include "engine/level/BubblePlacement.h"
#include "platform/base/Text.h"
#include "tools/generator/GeneratorPhases.h"

namespace vorpex
{

/// Keys between spaces. Only the four colours of BoardPicture are active.
inline GeneratorParams RecipeOf(std::string_view keys, int minHeight = 25, int maxHeight = 35)
{
    GeneratorParams recipe;
    for (const std::string& key : Split(keys, ' '))
        if (!key.empty())
            recipe.phasesList.push_back(GeneratorPhases::GetPhaseFromKey(key));
    recipe.minHeight = minHeight;
    recipe.maxHeight = maxHeight;
    recipe.basicColorsActive = {true, true, true, true};
    return recipe;
}

/// Runs a recipe on a board that needn't be empty. New bubbles begin with the first active colour.
inline BubbleBoard After(const GeneratorParams& recipe, BubbleBoard board, std::uint64_t seed = 1)
{
    const SeededGeneration seeded(recipe, seed);
    GeneratorState::Current().colorCounter = GeneratorPhases::GetActiveColorFromIndex(0);
    for (const PhasePtr& phase : recipe.phasesList)
        phase->ExecuteOnBoard(board);
    return board;
}

/// All of colour 0.
inline BubbleBoard FullRows(int numRows, int numCols = 11)
{
    BubbleBoard board(numCols, 6);
    for (const RowCol cell : CellsOfRows(board, 0, numRows - 1))
        board.SetBubble(std::make_shared<BubbleBasic>(cell, 0));
    return board;
}

struct PatternCell {
    RowCol cell;
    PlacementInfoType type;
    bool isTarget = false;
};

inline BubblePlacementDefinition DefinitionOf(const std::vector<PatternCell>& cells,
                                              PlacementSymmetryType symmetry = PlacementSymmetryType::None)
{
    BubblePlacementDefinition definition;
    definition.symmetryType = symmetry;
    BubbleBoard& pattern = definition.patterns.emplace_back().board;
    for (const PatternCell& cell : cells) {
        const auto info = std::make_shared<BubblePlacementInfo>(cell.cell);
        info->SetPlacementType(cell.type);
        if (cell.isTarget)
            info->AddEffector(std::make_shared<BubbleEffectorPlacementTarget>());
        pattern.SetBubble(info);
    }
    return definition;
}

} // namespace vorpex

/*
 * Finds the empty cells that line closed holes, a hole being a connected empty region with no cell
 * on a wall, in the top row, or level with or below the lowest bubbles, either by testing the
 * region around one cell or by sweeping all regions of the board.
 */
#include "tools/generator/phases/Holes.h"

#include "engine/level/BoardEdits.h"
#include "tools/generator/GeneratorPhases.h"

namespace vorpex::GeneratorPhases
{

/// The walls are those of the widest board.
static bool OpensHole(const BubbleBoard& board, RowCol cell)
{
    const int lastCol = HexGridBase::NUM_COLUMNS - 1 - cell.IsRowShort();
    return cell.col == 0 || cell.col == lastCol || cell.row == 0 ||
           cell.row >= board.bubbleGrid.GetLowestRow();
}

bool IsInnerEdgeEmptyPosition(const BubbleBoard& board, RowCol cell)
{
    bool isOpen = false;
    const auto staysClosed = [&](RowCol reached) {
        isOpen |= OpensHole(board, reached);
        return !isOpen; // which ends the search
    };
    // Called for its effect on `isOpen`, which the callback sets.
    board.bubbleGrid.GetAllConnectedEmptySpaces(cell, staysClosed);
    return !isOpen && CountNeighbors(board, cell) > 0;
}

std::vector<RowCol> GetAllInnerEdgeEmptyPositions(const BubbleBoard& board)
{
    std::vector<RowCol> edge;
    for (const std::vector<RowCol>& region : board.bubbleGrid.GetAllConnectedEmptySpaceGroups())
        if (std::ranges::none_of(region, [&](RowCol cell) { return OpensHole(board, cell); }))
            std::ranges::copy_if(region, std::back_inserter(edge),
                                 [&](RowCol cell) { return CountNeighbors(board, cell) > 0; });
    return edge;
}

} // namespace vorpex::GeneratorPhases

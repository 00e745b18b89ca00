/*
 * Lists, copies, moves and removes bubbles cell by cell. New bubbles go in through CopyBubbleTo(),
 * which checks the cell with HasCell() and stores a clone, so a source board never shares bubbles
 * with the target.
 */
#include "engine/level/BoardEdits.h"

namespace vorpex
{

bool HasCell(const BubbleBoard& board, RowCol cell)
{
    return board.IsValid(cell) && HexGridBase::IsStorable(cell);
}

std::vector<RowCol> CellsOfRows(const BubbleBoard& board, int firstRow, int lastRow)
{
    std::vector<RowCol> cells;
    // A negative firstRow starts at the roof. The inner loop stops at the first refused column:
    // with 11 columns, row 1 gives columns 0 to 9.
    for (int row = std::max(firstRow, 0); row <= lastRow && row < HexGridBase::MAX_ROWS; ++row)
        for (RowCol cell(row, 0); HasCell(board, cell); ++cell.col)
            cells.push_back(cell);
    return cells;
}

std::vector<RowCol> CellsDownToLowestRow(const BubbleBoard& board)
{
    return CellsOfRows(board, 0, board.bubbleGrid.GetLowestRow());
}

RowCol MirrorCellOf(const BubbleBoard& board, RowCol cell)
{
    // With 11 columns, (0,2) becomes (0,8), but (1,2) becomes (1,7).
    return {cell.row, cell.GetColReflectedOverYAxis(board.numCols)};
}

int CountNeighbors(const BubbleBoard& board, RowCol cell)
{
    return static_cast<int>(std::ranges::count_if(
        cell.GetAllNeighbors(), [&](RowCol neighbor) { return board.HasBubbleAt(neighbor); }));
}

void CopyBubbleTo(BubbleBoard& board, const Bubble& bubble, RowCol cell)
{
    if (HasCell(board, cell))
        board.SetBubble(bubble.Clone(cell));
}

void CopyBubblesFrom(BubbleBoard& board, const BubbleBoard& source, int rowShift)
{
    source.ForEachBubble([&](const BubblePtr& bubble) {
        CopyBubbleTo(board, *bubble, bubble->position + RowCol(rowShift, 0));
    });
}

void MoveBubbles(BubbleBoard& board, const std::function<RowCol(RowCol)>& newCellOf)
{
    // The grid is emptied before anything is placed, so a moved bubble can't overwrite one still
    // waiting its turn.
    for (const BubblePtr& bubble : board.bubbleGrid.TakeAllEntries())
        CopyBubbleTo(board, *bubble, newCellOf(bubble->position));
}

void RemoveBubblesIf(BubbleBoard& board, const std::function<bool(const Bubble&)>& condition)
{
    std::vector<RowCol> cells;
    for (const BubblePtr& bubble : board.bubbleGrid.GetEntriesList())
        if (condition(*bubble))
            cells.push_back(bubble->position);
    // Clearing waits until here because a condition may look at neighbours.
    for (const RowCol cell : cells)
        board.ClearBubbleAt(cell);
}

void RemoveDisconnectedBubbles(BubbleBoard& board)
{
    for (const BubblePtr& bubble : board.bubbleGrid.GetAllDisconnectedEntries())
        board.ClearBubbleAt(bubble->position);
}

} // namespace vorpex

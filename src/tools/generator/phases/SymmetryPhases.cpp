// Phases that mirror one part of the board onto another.
#include "engine/level/BoardEdits.h"
#include "tools/generator/phases/PhaseFamilies.h"

namespace vorpex::GeneratorPhases
{
namespace
{

// Works in place, without a snapshot, because the left half is only read and its mirror cells are
// written.
void CreateVerticalSymmetry(BubbleBoard& board)
{
    for (const RowCol cell : CellsDownToLowestRow(board)) {
        // With 11 columns, columns 0 to 4 are the source. Column 5 of a long row is its own mirror
        // and stays as it is.
        if (cell.col >= board.numCols / 2)
            continue;
        // Holding the pointer by value keeps the bubble alive even if the copy replaces it in its
        // own cell.
        if (const BubblePtr bubble = board.GetBubbleAt(cell))
            CopyBubbleTo(board, *bubble, MirrorCellOf(board, cell));
        else
            board.ClearBubbleAt(MirrorCellOf(board, cell));
    }
}

/// Rows keep their parity, so a lowest row that is odd is lost.
void CreateHorizontalSymmetry(BubbleBoard& board)
{
    const BubbleBoard snapshot = board.Clone();
    // With a lowest row of 7 the middle is 3: row 0 is copied to row 6, row 2 to row 4, and row 3
    // onto itself. Row 7 has no source and stays empty.
    const int middleRow = snapshot.bubbleGrid.GetLowestRow() / 2;
    board.ClearEntireBoard();
    for (const RowCol cell : CellsOfRows(board, 0, middleRow)) {
        if (const BubblePtr& bubble = snapshot.GetBubbleAt(cell)) {
            CopyBubbleTo(board, *bubble, cell);
            CopyBubbleTo(board, *bubble, {2 * middleRow - cell.row, cell.col});
        }
    }
}

/// A new row joins the board to its mirror image.
void ExtendHorizontalSymmetry(BubbleBoard& board)
{
    // Listed before the joint row is filled, so that only the old bubbles are mirrored.
    const BubbleList original = board.GetAllBubbles();
    // With a lowest row of 5 the joint is row 6, row 5 is mirrored to 7 and row 0 to 12. Twice the
    // joint row is even, so every row keeps its parity.
    const int jointRow = board.bubbleGrid.GetLowestRow() + 1;
    for (const RowCol cell : CellsOfRows(board, jointRow, jointRow)) {
        // A joint cell copies the bubble that touches it from the upper left, or else from the
        // upper right. With neither it stays free.
        const RowCol above = board.HasBubbleAt(cell.GetTopLeftNeighbor()) ? cell.GetTopLeftNeighbor()
                                                                          : cell.GetTopRightNeighbor();
        if (const BubblePtr bubble = board.GetBubbleAt(above))
            CopyBubbleTo(board, *bubble, cell);
    }
    for (const BubblePtr& bubble : original)
        CopyBubbleTo(board, *bubble, {2 * jointRow - bubble->position.row, bubble->position.col});
}

} // namespace

std::vector<Phase> SymmetryPhases()
{
    return {
        {"", "Vert. Symmetry", "CreateVerticalSymmetryPhase", CreateVerticalSymmetry,
         "Creates vertical symmetry by making the right side of the board like the left side."},
        {"", "Horiz. Symmetry", "CreateHorizontalSymmetryPhase", CreateHorizontalSymmetry,
         "Creates horizontal symmetry by making the bottom half of the board like the top half."},
        {"", "Horiz. Symmetry Extend", "HorizontalSymmetryExtend", ExtendHorizontalSymmetry,
         "Extends the board height by duplicating the board, mirroring it horizontally, and placing it "
         "immediately below the current board."},
    };
}

} // namespace vorpex::GeneratorPhases

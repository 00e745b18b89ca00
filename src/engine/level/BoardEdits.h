// Small walks and changes for those who design boards. Cells that a board doesn't have are passed over.
#pragma once

#include "engine/level/BubbleBoard.h"

namespace vorpex
{

/// Whether the cell is valid, and not too far down to be stored.
bool HasCell(const BubbleBoard& board, RowCol cell);
/// Row by row from the left, both rows included.
std::vector<RowCol> CellsOfRows(const BubbleBoard& board, int firstRow, int lastRow);
/// The same from the roof to the lowest bubble's row.
std::vector<RowCol> CellsDownToLowestRow(const BubbleBoard& board);
/// The cell across the vertical centre line.
RowCol MirrorCellOf(const BubbleBoard& board, RowCol cell);
int CountNeighbors(const BubbleBoard& board, RowCol cell);

/// Replaces the bubble in the cell, if any.
void CopyBubbleTo(BubbleBoard& board, const Bubble& bubble, RowCol cell);
/// All bubbles of another board, so many rows further down; they replace what is there.
void CopyBubblesFrom(BubbleBoard& board, const BubbleBoard& source, int rowShift = 0);
/// Moves all bubbles at once; those that leave the board are lost.
void MoveBubbles(BubbleBoard& board, const std::function<RowCol(RowCol)>& newCellOf);
/// Judges all bubbles first, then removes those that meet the condition.
void RemoveBubblesIf(BubbleBoard& board, const std::function<bool(const Bubble&)>& condition);
void RemoveDisconnectedBubbles(BubbleBoard& board);

} // namespace vorpex

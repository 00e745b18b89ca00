/*
 * Marks a level's filled cells in one bit set and their mirror images in another, so that IsLike
 * can compare both with another level's cells.
 */
#include "tools/maker/Outline.h"

#include "engine/level/BoardEdits.h"

namespace vorpex
{

Outline::Outline(const BubbleBoard& level, int firstRow)
{
    const auto fill = [firstRow](Cells& set, RowCol cell) {
        const int index = (cell.row - firstRow) * HexGridBase::NUM_COLUMNS + cell.col;
        // Drops cells above firstRow, whose index is negative, and those past the set's end.
        if (index >= 0 && index < static_cast<int>(set.size()))
            set.set(index);
    };
    level.ForEachBubble([&](const BubblePtr& bubble) {
        fill(cells, bubble->position);
        fill(mirrored, MirrorCellOf(level, bubble->position));
    });
}

Outline Outline::OfOpening(const BubbleBoard& level)
{
    constexpr int ROWS_SHOWN = 11;
    const int firstRow = std::max(level.bubbleGrid.GetLowestRow() + 1 - ROWS_SHOWN, 0);
    // An odd first row moves up by one, 7 to 6.
    return Outline(level, firstRow - firstRow % 2); // long rows stay long
}

bool Outline::IsLike(const Outline& other) const
{
    const auto overlaps = [&other](const Cells& own) {
        // Of 100 cells filled in either, 19 may differ but not 20. Two empty outlines aren't
        // alike.
        return 5 * (own ^ other.cells).count() < (own | other.cells).count();
    };
    return overlaps(cells) || overlaps(mirrored);
}

} // namespace vorpex

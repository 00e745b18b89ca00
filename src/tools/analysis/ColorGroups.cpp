/*
 * Takes the board's own colour groups, strips their repeats and notes for each cell which group it
 * belongs to, so that a lookup by cell needs no search. The constructor does all the work; the
 * lookups only read.
 */
#include "tools/analysis/ColorGroups.h"

#include "engine/level/BubbleBoard.h"

namespace vorpex
{

static std::size_t PlaceOf(RowCol cell)
{
    return cell.row * HexGridBase::NUM_COLUMNS + cell.col;
}

// With a lowest row of 4 the table covers rows 0 to 4.
ColorGroups::ColorGroups(const BubbleBoard& board, int minGroupSize)
    : indexOfCell(PlaceOf({board.bubbleGrid.GetLowestRow() + 1, 0}), NONE)
{
    for (BubbleList& group : board.GetAllColorGroups(minGroupSize)) {
        // The board repeats the first bubble at the end, unless it matches nothing, not even itself.
        if (group.size() > 1)
            group.pop_back();
        // Without its repeat a group can be one short of the minimum.
        if (std::ssize(group) < minGroupSize)
            continue;
        for (const BubblePtr& member : group)
            indexOfCell[PlaceOf(member->position)] = static_cast<int>(groups.size());
        groups.push_back(std::move(group));
    }
}

int ColorGroups::IndexAt(RowCol cell) const
{
    return HexGridBase::IsStorable(cell) && PlaceOf(cell) < indexOfCell.size() ? indexOfCell[PlaceOf(cell)]
                                                                               : NONE;
}

int ColorGroups::SizeAt(RowCol cell) const
{
    const int index = IndexAt(cell);
    return index == NONE ? 0 : static_cast<int>(groups[index].size());
}

} // namespace vorpex

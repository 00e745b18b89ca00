#pragma once

#include "engine/Forward.h"

namespace vorpex
{

/// A board's colour groups as the design tools count them: with every bubble once.
class ColorGroups
{
public:
    static constexpr int NONE = -1;

    ColorGroups(const BubbleBoard& board, int minGroupSize);

    /// In the order of their first bubbles.
    const std::vector<BubbleList>& All() const { return groups; }
    /// The place in All of the cell's group, or NONE.
    int IndexAt(RowCol cell) const;
    /// 0 for a cell in no group.
    int SizeAt(RowCol cell) const;

private:
    std::vector<BubbleList> groups;
    std::vector<int> indexOfCell; // row by row
};

} // namespace vorpex

#include "tools/maker/Outline.h"

#include "engine/level/BoardEdits.h"

namespace vorpex
{

Outline::Outline(const BubbleBoard& level)
{
    const auto fill = [](Cells& set, RowCol cell) {
        if (const std::size_t index = cell.row * HexGridBase::NUM_COLUMNS + cell.col; index < set.size())
            set.set(index);
    };
    level.ForEachBubble([&](const BubblePtr& bubble) {
        fill(cells, bubble->position);
        fill(mirrored, MirrorCellOf(level, bubble->position));
    });
}

bool Outline::IsLike(const Outline& other) const
{
    const auto overlaps = [&other](const Cells& own) {
        return 5 * (own ^ other.cells).count() < (own | other.cells).count();
    };
    return overlaps(cells) || overlaps(mirrored);
}

} // namespace vorpex

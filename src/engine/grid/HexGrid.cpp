/*
 * Finds cells by their geometry alone, without looking at what a grid stores, and logs refused
 * positions. The search widens ring by ring, and the group query builds on it with one step for
 * each member.
 */
#include "engine/grid/HexGrid.h"

#include "core/containers/KESLogger.h"
#include "platform/base/Ranges.h"

namespace vorpex
{

std::vector<RowCol> HexGridBase::GetNeighborPositionsOf(RowCol position, int numGenerations)
{
    std::vector<RowCol> found;
    if (position == RowCol::INVALID)
        return found;
    const auto addNeighborsOf = [&](RowCol cell) {
        for (const RowCol next : cell.GetAllNeighbors())
            if (next.IsValid(NUM_COLUMNS) && next != position && !Contains(found, next))
                found.push_back(next);
    };
    // `ringStart` to `ringEnd` spans the previous ring in `found`. Far from the edges the rings
    // add 6, then 12 cells.
    std::size_t ringStart = 0;
    for (int generation = 0; generation < numGenerations; ++generation) {
        const std::size_t ringEnd = found.size();
        if (generation == 0)
            addNeighborsOf(position);
        // `found` grows inside this loop, so it runs by index and stops at the old end.
        for (std::size_t i = ringStart; i < ringEnd; ++i)
            addNeighborsOf(found[i]);
        if (found.size() == ringEnd)
            break;
        ringStart = ringEnd;
    }
    return found;
}

std::vector<RowCol> HexGridBase::GetNeighborPositionsOfGroup(const std::vector<RowCol>& group)
{
    const std::unordered_set<RowCol> members(group.begin(), group.end());
    std::vector<RowCol> found;
    for (const RowCol member : group)
        for (const RowCol next : GetNeighborPositionsOf(member, 1))
            if (!members.contains(next))
                found.push_back(next);
    return found;
}

void HexGridBase::ReportUnstorable(RowCol cell)
{
    KESLogger::LogErrorFormat("No room for an entry at {0}: a grid holds {1} rows of {2} cells", cell,
                              MAX_ROWS, NUM_COLUMNS);
}

} // namespace vorpex

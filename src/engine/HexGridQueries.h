// The bodies of HexGrid's templates; include HexGrid.h.
#pragma once

#include "engine/HexGrid.h"

namespace vorpex
{

// Accepts any cell: one outside the columns or the stored rows gives the empty handle, so callers
// need no bounds check.
template <class Handle> const Handle& HexGrid<Handle>::GetEntryAt(RowCol cell) const
{
    if (cell.row < 0 || cell.col < 0 || cell.col >= NUM_COLUMNS)
        return nothing;
    const std::size_t rows = entries.size() / NUM_COLUMNS;
    return static_cast<std::size_t>(cell.row) < rows ? entries[IndexOf(cell)] : nothing;
}

// Looks only in the cell that the entry names as its position, so the entry must not be null.
// Where the type offers Equals, an equal entry there counts too; otherwise it must be the same
// handle.
template <class Handle> bool HexGrid<Handle>::Contains(const Handle& entry) const
{
    const Handle& there = GetEntryAt(entry->position);
    if (there == entry)
        return true;
    if constexpr (requires { entry->Equals(*there); })
        return there && entry->Equals(*there);
    return false;
}

template <class Handle> bool HexGrid<Handle>::SetEntry(const Handle& entry)
{
    const RowCol cell = entry->position;
    if (!IsStorable(cell)) {
        ReportUnstorable(cell);
        return false;
    }
    // Storage grows by whole rows: an entry in row 4 needs 5 * NUM_COLUMNS slots. Growing may move
    // the slots, so it comes before the reference is taken.
    if (const std::size_t needed = (cell.row + 1) * NUM_COLUMNS; entries.size() < needed)
        entries.resize(needed);
    Handle& slot = entries[IndexOf(cell)];
    // The list mirrors the occupied slots. A replaced entry passes on its place in the list; the
    // search needs the old handle, so the slot is overwritten afterwards.
    if (slot)
        *std::find(entriesList.begin(), entriesList.end(), slot) = entry;
    else
        entriesList.push_back(entry);
    slot = entry;
    // Lowest means the greatest row number. An invalid cache stays invalid, because this entry
    // need not be the lowest; FindLowest searches on demand.
    if (lowestCached.IsRowValid() && cell.row >= lowestCached.row)
        lowestCached = cell;
    return true;
}

// The entry keeps the new position even when SetEntry refuses the cell. A cell that it held before
// isn't emptied here.
template <class Handle> bool HexGrid<Handle>::SetEntryAt(RowCol cell, const Handle& entry)
{
    entry->position = cell;
    return SetEntry(entry);
}

template <class Handle> void HexGrid<Handle>::ClearEntryAt(RowCol cell)
{
    if (!HasEntryAt(cell))
        return;
    Handle& slot = entries[IndexOf(cell)];
    // Must run while the slot still holds the handle, which is the search key.
    entriesList.erase(std::find(entriesList.begin(), entriesList.end(), slot));
    if (lowestCached == cell)
        InvalidateCaches();
    slot = Handle{};
}

template <class Handle> void HexGrid<Handle>::ClearAllEntries()
{
    entries.clear();
    entriesList.clear();
    InvalidateCaches();
}

template <class Handle> template <class Action> void HexGrid<Handle>::ForEachEntry(Action&& action) const
{
    // Counts by index because the list may grow, and added entries are visited too. Removing the
    // current entry moves the next one into its place, which the loop has then passed.
    for (std::size_t i = 0; i < entriesList.size(); ++i) {
        const Handle entry = entriesList[i]; // the action may change the list
        action(entry);
    }
}

template <class Handle>
template <class Filter>
std::vector<Handle> HexGrid<Handle>::GetNeighborsOf(RowCol position, int numGenerations,
                                                    Filter&& filter) const
{
    Entries found;
    const auto take = [&](RowCol cell) {
        if (const Handle& entry = GetEntryAt(cell); entry && filter(entry))
            found.push_back(entry);
    };
    if (numGenerations == 1 && position != RowCol::INVALID) {
        for (const RowCol cell : position.GetAllNeighbors())
            if (cell.IsValid(NUM_COLUMNS))
                take(cell);
        return found;
    }
    for (const RowCol cell : GetNeighborPositionsOf(position, numGenerations))
        take(cell);
    return found;
}

// A neighbour that touches several members is listed once for each of them.
template <class Handle> std::vector<Handle> HexGrid<Handle>::GetNeighborsOfGroup(const Entries& group) const
{
    Entries found;
    for (const Handle& member : group)
        for (const Handle& neighbor : GetNeighborsOf(member, 1))
            if (std::find(group.begin(), group.end(), neighbor) == group.end())
                found.push_back(neighbor);
    return found;
}

// A new mark makes every cell unvisited without clearing the array. 0 is never handed out, since
// cells added by the resize start with it.
template <class Handle> unsigned HexGrid<Handle>::BeginFill() const
{
    visited.resize(entries.size());
    if (++lastMark == 0) { // marks of four thousand million fills ago would count again
        std::fill(visited.begin(), visited.end(), 0);
        lastMark = 1;
    }
    return lastMark;
}

// Walks depth first from the start through touching entries that pass the check; those that fail
// are borders and stay unmarked. The start is indexed without a bounds check, so callers pass an
// occupied cell. Fills share the stack and the marks, so neither check nor visit may start another
// fill on this grid.
template <class Handle>
template <class Filter, class Visit>
void HexGrid<Handle>::Fill(RowCol start, unsigned mark, Filter& check, Visit&& visit) const
{
    cellsToVisit.clear();
    cellsToVisit.push_back(start);
    while (!cellsToVisit.empty()) {
        const RowCol cell = cellsToVisit.back();
        cellsToVisit.pop_back();
        const int index = IndexOf(cell);
        // Several neighbours can stack the same cell before it is visited, hence this second look
        // at the mark.
        if (visited[index] == mark || !check(entries[index]))
            continue;
        visited[index] = mark;
        if (!visit(entries[index]))
            return;
        // The last one is explored first.
        for (const RowCol next :
             {cell.GetTopLeftNeighbor(), cell.GetTopRightNeighbor(), cell.GetRightNeighbor(),
              cell.GetBotRightNeighbor(), cell.GetBotLeftNeighbor(), cell.GetLeftNeighbor()})
            if (HasEntryAt(next) && visited[IndexOf(next)] != mark)
                cellsToVisit.push_back(next);
    }
}

// Appends to returnList, and the limit counts what is already there: with 2 entries in it and a
// limit of 5, at most 3 are added. A negative limit counts as 0.
template <class Handle>
template <class Filter>
void HexGrid<Handle>::GetAllConnectedNeighborsOf(Entries& returnList, RowCol startPosition, Filter&& check,
                                                 int maxGroupSize) const
{
    const auto hasRoom = [&] {
        return returnList.size() < static_cast<std::size_t>(std::max(maxGroupSize, 0));
    };
    if (!HasEntryAt(startPosition) || !hasRoom())
        return;
    Fill(startPosition, BeginFill(), check, [&](const Handle& entry) {
        returnList.push_back(entry);
        return hasRoom();
    });
}

template <class Handle>
template <class Filter>
std::vector<std::vector<Handle>> HexGrid<Handle>::GetAllConnectedNeighborGroups(int minGroupSize,
                                                                                Filter&& check) const
{
    std::vector<Entries> groups;
    // One mark serves all the fills, so an entry reached by an earlier group doesn't start
    // another.
    const unsigned mark = BeginFill();
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const Handle& first = entries[i];
        if (!first || visited[i] == mark || !check(first))
            continue;
        Entries group;
        Fill(first->position, mark, check, [&](const Handle& entry) {
            group.push_back(entry);
            return true;
        });
        group.push_back(first);
        if (static_cast<int>(group.size()) >= minGroupSize)
            groups.push_back(std::move(group));
    }
    return groups;
}

// Marks what hangs on row 0 through entries that pass the check, then collects the rest, group by
// group. Entries in row 0 are never listed. The result lives in the grid and is overwritten by the
// next call.
template <class Handle>
template <class Filter>
const std::vector<Handle>& HexGrid<Handle>::GetAllDisconnectedEntries(Filter&& check) const
{
    const unsigned mark = BeginFill();
    for (int col = 0; col < NUM_COLUMNS; ++col)
        if (HasEntryAt(RowCol(0, col)))
            Fill(RowCol(0, col), mark, check, [](const Handle&) { return true; });

    disconnectedEntries.clear();
    for (const Handle& first : entriesList) {
        if (first->position.row == 0 || visited[IndexOf(first->position)] == mark)
            continue;
        const std::size_t countBefore = disconnectedEntries.size();
        Fill(first->position, mark, check, [&](const Handle& entry) {
            disconnectedEntries.push_back(entry);
            return true;
        });
        if (disconnectedEntries.size() == countBefore) // an entry that fails the check stands alone
            disconnectedEntries.push_back(first);
    }
    return disconnectedEntries;
}

template <class Handle> std::vector<RowCol> HexGrid<Handle>::GetEmptySpaceNeighborsOf(RowCol position) const
{
    std::vector<RowCol> free;
    // The row under the lowest entry still counts, but nothing beyond, which keeps regions finite:
    // with the lowest entry in row 6, cells down to row 7 qualify.
    const int lastRow = GetLowestRow() + 1;
    for (const RowCol cell : position.GetAllNeighbors())
        if (cell.IsValid(NUM_COLUMNS) && cell.row <= lastRow && !HasEntryAt(cell))
            free.push_back(cell);
    return free;
}

template <class Handle>
template <class Filter>
std::vector<RowCol> HexGrid<Handle>::GetAllConnectedEmptySpaces(RowCol startPosition, Filter&& check) const
{
    std::vector<RowCol> region;
    if (HasEntryAt(startPosition))
        return region;
    // The start's neighbours are explored even when the start itself fails the check.
    std::vector<RowCol> frontier = GetEmptySpaceNeighborsOf(startPosition);
    frontier.push_back(startPosition);
    std::unordered_set<RowCol> explored;
    for (std::size_t i = 0; i < frontier.size(); ++i) {
        const RowCol cell = frontier[i];
        // Inserting before the check means that a cell is checked only once, even if it fails or
        // was queued twice.
        if (!explored.insert(cell).second || !check(cell))
            continue;
        region.push_back(cell);
        for (const RowCol next : GetEmptySpaceNeighborsOf(cell))
            if (!explored.contains(next))
                frontier.push_back(next);
    }
    return region;
}

template <class Handle>
std::vector<std::vector<RowCol>> HexGrid<Handle>::GetAllConnectedEmptySpaceGroups() const
{
    std::vector<std::vector<RowCol>> groups;
    std::unordered_set<RowCol> grouped;
    // Seeds stop at the lowest entry's row, though a region may spread into the row beneath. A
    // free row under a full one makes no group of its own.
    const int lastRow = GetLowestRow();
    for (int row = 0; row <= lastRow; ++row) {
        for (RowCol seed(row, 0); seed.IsValid(NUM_COLUMNS); ++seed.col) {
            if (HasEntryAt(seed) || grouped.contains(seed))
                continue;
            groups.push_back(GetAllConnectedEmptySpaces(seed));
            grouped.insert(groups.back().begin(), groups.back().end());
        }
    }
    return groups;
}

template <class Handle>
std::vector<RowCol> HexGrid<Handle>::GetSurroundingHullPositionsOf(RowCol position,
                                                                   int rowDifferenceLimit) const
{
    if (HasEntryAt(position))
        return {position};
    // With position row 5, a limit of 2 and the lowest entry in row 6, the region covers rows 3 to
    // 6. A position just under the lowest entry fails the check, yet its neighbours are still
    // tried.
    const int lastRow = std::min(GetLowestRow(), position.row + rowDifferenceLimit);
    const int firstRow = std::max(0, position.row - rowDifferenceLimit);
    return GetNeighborPositionsOfGroup(GetAllConnectedEmptySpaces(position, [&](RowCol cell) {
        return cell.IsValid(NUM_COLUMNS) && cell.row >= firstRow && cell.row <= lastRow;
    }));
}

template <class Handle>
std::vector<Handle> HexGrid<Handle>::GetSurroundingHullOf(RowCol position, int rowDifferenceThreshold) const
{
    Entries hull;
    for (const RowCol cell : GetSurroundingHullPositionsOf(position, rowDifferenceThreshold))
        if (const Handle& entry = GetEntryAt(cell))
            hull.push_back(entry);
    return hull;
}

// With no entries the cache stays invalid and the next call searches again. Among several entries
// in the lowest row, the first in the list wins.
template <class Handle> void HexGrid<Handle>::FindLowest() const
{
    if (lowestCached.IsRowValid())
        return;
    for (const Handle& entry : entriesList)
        if (entry->position.row > lowestCached.row)
            lowestCached = entry->position;
}

template <class Handle> Handle HexGrid<Handle>::GetLowestEntry() const
{
    FindLowest();
    return GetEntryAt(lowestCached);
}

// Searches the list, as the cache knows nothing of the filter. The filter must not change the
// list, since a pointer into it is held.
template <class Handle> template <class Filter> Handle HexGrid<Handle>::GetLowestEntry(Filter&& filter) const
{
    const Handle* lowest = nullptr;
    for (const Handle& entry : entriesList)
        if ((!lowest || entry->position.row > (*lowest)->position.row) && filter(entry))
            lowest = &entry;
    return lowest ? *lowest : Handle{};
}

// An empty grid gives 0, the same as one whose entries all lie in row 0.
template <class Handle> int HexGrid<Handle>::GetLowestRow() const
{
    FindLowest();
    return std::max(lowestCached.row, 0);
}

// Slots are stored row by row, so the first occupied one has the smallest row number.
template <class Handle> Handle HexGrid<Handle>::GetHighestEntry() const
{
    const auto first = std::find_if(entries.begin(), entries.end(), [](const Handle& e) { return bool(e); });
    return first == entries.end() ? Handle{} : *first;
}

template <class Handle> int HexGrid<Handle>::GetHighestRow() const
{
    const Handle highest = GetHighestEntry();
    return highest ? highest->position.row : 0;
}

} // namespace vorpex

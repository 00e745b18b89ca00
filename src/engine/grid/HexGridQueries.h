// The bodies of HexGrid's templates; include HexGrid.h.
#pragma once

#include "engine/grid/HexGrid.h"

namespace vorpex
{

template <class Handle> auto HexGrid<Handle>::FindFilled(RowCol cell) const -> const Cell*
{
    // Columns need their own check: column 11 of row 2 would give index 33, which is row 3, column
    // 0. Rows past the end are caught by the size below.
    if (cell.row < 0 || cell.col < 0 || cell.col >= NUM_COLUMNS)
        return nullptr;
    const auto index = static_cast<std::size_t>(IndexOf(cell));
    return index < cells.size() && cells[index].entry ? &cells[index] : nullptr;
}

template <class Handle> const Handle& HexGrid<Handle>::GetEntryAt(RowCol cell) const
{
    const Cell* filled = FindFilled(cell);
    return filled ? filled->entry : nothing;
}

template <class Handle> bool HexGrid<Handle>::Contains(const Handle& entry) const
{
    // Only the cell at the entry's current position is looked at, so an entry whose position
    // changed after it was stored isn't found in its old cell.
    const Handle& there = GetEntryAt(entry->position);
    if (there == entry)
        return true;
    if constexpr (requires { entry->Equals(*there); })
        return there && entry->Equals(*there);
    return false;
}

template <class Handle> bool HexGrid<Handle>::SetEntry(Handle entry)
{
    const RowCol position = entry->position;
    if (!IsStorable(position)) {
        ReportUnstorable(position);
        return false;
    }
    const int index = IndexOf(position);
    // Grows by whole rows: an entry in row 4 makes room for 55 cells. This may move the cells, so
    // pointers and references into them end here.
    if (static_cast<std::size_t>(index) >= cells.size())
        cells.resize((position.row + 1) * NUM_COLUMNS);
    Cell& cell = cells[index];
    // A place of 0 marks a free cell. An occupied one keeps its place and its index, so a
    // replacement inherits the old position in the entry order.
    if (cell.place == 0) {
        cell.place = nextPlace++;
        filledCells.push_back(static_cast<std::uint16_t>(index));
    }
    cell.entry = std::move(entry);
    // The cache is kept up only while it holds a cell. Otherwise it stays empty until `FindLowest`
    // is next asked.
    if (lowestCached.IsRowValid() && position.row >= lowestCached.row)
        lowestCached = position;
    return true;
}

template <class Handle> bool HexGrid<Handle>::SetEntryAt(RowCol cell, Handle entry)
{
    entry->position = cell;
    return SetEntry(std::move(entry));
}

template <class Handle> void HexGrid<Handle>::ClearEntryAt(RowCol cell)
{
    // A cell that can't be stored gets an index past the end and leaves by the same exit as an
    // unused one.
    const std::size_t index = IsStorable(cell) ? IndexOf(cell) : cells.size();
    if (index >= cells.size() || cells[index].place == 0) // the entry itself may be gone: views get destroyed
        return;
    cells[index] = {};
    // Searching and closing the gap takes time in proportion to the number of entries, but keeps
    // the others in entry order.
    filledCells.erase(std::ranges::find(filledCells, index));
    if (lowestCached == cell)
        InvalidateCaches();
}

template <class Handle> std::vector<Handle> HexGrid<Handle>::TakeAllEntries()
{
    Entries taken;
    taken.reserve(filledCells.size());
    for (const int index : filledCells)
        taken.push_back(std::move(cells[index].entry));
    // The cells hold moved-from handles now. The index list is still whole, and the clearing goes
    // by it.
    ClearAllEntries();
    return taken;
}

template <class Handle> void HexGrid<Handle>::ClearAllEntries()
{
    for (const int index : filledCells)
        cells[index] = {};
    filledCells.clear();
    nextPlace = 1;
    InvalidateCaches();
}

template <class Handle> template <class Action> void HexGrid<Handle>::ForEachEntry(Action&& action) const
{
    // Index and size are read afresh for each step, because the action may add entries and make
    // the list move in memory.
    for (std::size_t i = 0; i < filledCells.size(); ++i) {
        const Handle entry = cells[filledCells[i]].entry; // the action may change the grid
        action(entry);
    }
}

template <class Handle>
template <class Action>
void HexGrid<Handle>::ForEachNeighborOf(RowCol position, Action&& action) const
{
    // A cell has six neighbours, so a fixed array is enough. Sorting by `place` gives the entry
    // order without a search through `filledCells`.
    std::array<const Cell*, 6> neighbors;
    auto end = neighbors.begin();
    for (const RowCol cell : position.GetAllNeighbors())
        if (const Cell* filled = FindFilled(cell))
            *end++ = filled;
    // Sorts the whole range. GCC 12 gives a false warning for std::sort here.
    std::partial_sort(neighbors.begin(), end, end,
                      [](const Cell* a, const Cell* b) { return a->place < b->place; });
    std::for_each(neighbors.begin(), end, [&](const Cell* cell) { action(cell->entry); });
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
    // One step can't reach a cell twice, so the search for duplicates in `GetNeighborPositionsOf`
    // isn't needed. The order is the same.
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

template <class Handle> std::vector<Handle> HexGrid<Handle>::GetNeighborsOfGroup(const Entries& group) const
{
    Entries found;
    for (const Handle& member : group)
        for (const Handle& neighbor : GetNeighborsOf(member, 1))
            if (std::find(group.begin(), group.end(), neighbor) == group.end())
                found.push_back(neighbor);
    return found;
}

// The caller raises `currentMark` first, or keeps it to skip what an earlier walk has marked.
// `start` must be a filled cell, since it is looked up without a check.
template <class Handle>
template <class Filter, class Visit>
void HexGrid<Handle>::Fill(RowCol start, Filter& check, Visit&& visit) const
{
    cellsToVisit.clear();
    cellsToVisit.push_back(start);
    while (!cellsToVisit.empty()) {
        const RowCol position = cellsToVisit.back();
        cellsToVisit.pop_back();
        const Cell& cell = cells[IndexOf(position)];
        // A cell can be on the stack several times, as it is marked when taken off and not when
        // put on. Entries that fail the check stay unmarked and may be checked again from another
        // side.
        if (cell.mark == currentMark || !check(cell.entry))
            continue;
        cell.mark = currentMark;
        if (!visit(cell.entry))
            return;
        // The last one is explored first.
        for (const RowCol next :
             {position.GetTopLeftNeighbor(), position.GetTopRightNeighbor(), position.GetRightNeighbor(),
              position.GetBotRightNeighbor(), position.GetBotLeftNeighbor(), position.GetLeftNeighbor()})
            if (const Cell* filled = FindFilled(next); filled && filled->mark != currentMark)
                cellsToVisit.push_back(next);
    }
}

template <class Handle>
template <class Filter>
void HexGrid<Handle>::GetAllConnectedNeighborsOf(Entries& returnList, RowCol startPosition, Filter&& check,
                                                 int maxGroupSize) const
{
    // A negative limit counts as 0; without that the cast would turn it into a huge number.
    const auto hasRoom = [&] {
        return returnList.size() < static_cast<std::size_t>(std::max(maxGroupSize, 0));
    };
    if (!HasEntryAt(startPosition) || !hasRoom())
        return;
    ++currentMark;
    Fill(startPosition, check, [&](const Handle& entry) {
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
    // One mark serves all the fills of this call, so no entry lands in two groups. Groups come in
    // the order of their first cell, row by row.
    ++currentMark;
    for (const Cell& first : cells) {
        if (!first.entry || first.mark == currentMark || !check(first.entry))
            continue;
        Entries group;
        Fill(first.entry->position, check, [&](const Handle& entry) {
            group.push_back(entry);
            return true;
        });
        group.push_back(first.entry);
        if (static_cast<int>(group.size()) >= minGroupSize)
            groups.push_back(std::move(group));
    }
    return groups;
}

// Marks what is linked to the roof and returns how many entries that is. Cells are marked when put
// on the stack, so none is counted twice. The mark stays current for the caller.
template <class Handle>
template <class Filter>
int HexGrid<Handle>::MarkWhatHangsFromRoof(Filter& check) const
{
    int numMarked = 0;
    const auto mark = [&](RowCol position) {
        const Cell* cell = FindFilled(position);
        if (!cell || cell->mark == currentMark || !check(cell->entry))
            return;
        cell->mark = currentMark;
        cellsToVisit.push_back(position);
        ++numMarked;
    };
    ++currentMark;
    cellsToVisit.clear();
    for (int col = 0; col < NUM_COLUMNS; ++col)
        mark({0, col});
    while (!cellsToVisit.empty()) {
        const RowCol position = cellsToVisit.back();
        cellsToVisit.pop_back();
        for (const RowCol next : position.GetAllNeighbors())
            mark(next);
    }
    return numMarked;
}

template <class Handle>
template <class Filter>
const std::vector<Handle>& HexGrid<Handle>::GetAllDisconnectedEntries(Filter&& check) const
{
    disconnectedEntries.clear();
    // When the number marked equals the number stored, nothing hangs loose and the second walk is
    // saved.
    if (MarkWhatHangsFromRoof(check) == Count())
        return disconnectedEntries;
    for (const int index : filledCells) {
        const Cell& first = cells[index];
        // Roof entries never count as loose, even if they fail the check and so bear no mark.
        if (first.entry->position.row == 0 || first.mark == currentMark)
            continue;
        const std::size_t countBefore = disconnectedEntries.size();
        // Runs under the mark of the roof walk, so it passes over what hangs from the roof, and
        // the test above skips groups that are already collected.
        Fill(first.entry->position, check, [&](const Handle& entry) {
            disconnectedEntries.push_back(entry);
            return true;
        });
        if (disconnectedEntries.size() == countBefore) // an entry that fails the check stands alone
            disconnectedEntries.push_back(first.entry);
    }
    return disconnectedEntries;
}

template <class Handle> std::vector<RowCol> HexGrid<Handle>::GetEmptySpaceNeighborsOf(RowCol position) const
{
    std::vector<RowCol> free;
    // For an empty grid the lowest row counts as 0, so cells of rows 0 and 1 are offered.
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
    // The list is a queue that grows while it is read, hence the index and the copy of the cell.
    // It may hold duplicates; `explored` drops them, and also keeps a cell that failed from being
    // checked again.
    for (std::size_t i = 0; i < frontier.size(); ++i) {
        const RowCol cell = frontier[i];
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
    const int lastRow = GetLowestRow();
    // With the lowest entry in row 3, seeds are taken from rows 0 to 3. Cells of row 4 come in
    // only through a region that reaches them.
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
    // From row 6 with a limit of 2 and the lowest entry in row 7, the region spans rows 4 to 7.
    // Its neighbours can lie one row further out.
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

template <class Handle> void HexGrid<Handle>::FindLowest() const
{
    if (lowestCached.IsRowValid())
        return;
    for (const Handle& entry : GetEntriesList())
        if (entry->position.row > lowestCached.row)
            lowestCached = entry->position;
}

template <class Handle> Handle HexGrid<Handle>::GetLowestEntry() const
{
    FindLowest();
    return GetEntryAt(lowestCached);
}

template <class Handle> template <class Filter> Handle HexGrid<Handle>::GetLowestEntry(Filter&& filter) const
{
    const Handle* lowest = nullptr;
    // The row is compared first, so the filter sees only entries lower than the best so far.
    // Within a row the first match in entry order stays.
    for (const Handle& entry : GetEntriesList())
        if ((!lowest || entry->position.row > (*lowest)->position.row) && filter(entry))
            lowest = &entry;
    return lowest ? *lowest : Handle{};
}

template <class Handle> int HexGrid<Handle>::GetLowestRow() const
{
    FindLowest();
    // An empty grid leaves the cache invalid, which becomes row 0 here.
    return std::max(lowestCached.row, 0);
}

template <class Handle> Handle HexGrid<Handle>::GetHighestEntry() const
{
    // Indices run row by row, so the smallest is the leftmost of the top row: of 25, 13 and 14 it
    // is 13, which is row 1, column 2.
    return filledCells.empty() ? Handle{} : cells[std::ranges::min(filledCells)].entry;
}

template <class Handle> int HexGrid<Handle>::GetHighestRow() const
{
    const Handle highest = GetHighestEntry();
    // Row 0 can thus mean an empty grid or an entry at the roof.
    return highest ? highest->position.row : 0;
}

} // namespace vorpex

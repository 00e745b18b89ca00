// The hexagonal board as a container: one entry for each cell, and the queries that the rules are built on.
//
// A grid belongs to one thread at a time, and a filter or action passed to a query must not query the same
// grid: all queries share the grid's scratch memory.
#pragma once

#include "engine/grid/RowCol.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>
#include <ranges>
#include <unordered_set>
#include <vector>

namespace vorpex
{

/// The filter of a query that takes everything.
struct AnyEntry {
    constexpr bool operator()(const auto&) const { return true; }
};

/// What doesn't depend on the kind of entry.
class HexGridBase
{
public:
    static constexpr int NUM_COLUMNS = 11; // cells stored for every row, long or short
    static constexpr int MAX_ROWS = 1000;
    static constexpr int NO_SIZE_LIMIT = std::numeric_limits<int>::max();

    static constexpr bool IsStorable(RowCol cell)
    {
        return cell.row >= 0 && cell.row < MAX_ROWS && cell.col >= 0 && cell.col < NUM_COLUMNS;
    }
    /// The valid cells within so many steps of a cell, without the cell itself: ring by ring, and within a
    /// ring in the neighbour order of the previous ring's cells. Nothing for INVALID.
    static std::vector<RowCol> GetNeighborPositionsOf(RowCol position, int numGenerations);
    /// For each cell of the group the neighbours that don't belong to it; one that touches several is listed
    /// for each.
    static std::vector<RowCol> GetNeighborPositionsOfGroup(const std::vector<RowCol>& group);
    static int GetPathDistanceBetweenEntries(RowCol a, RowCol b) { return RowCol::PathDistance(a, b); }

protected:
    static void ReportUnstorable(RowCol cell);
};

/// `Handle` is a pointer-like value (shared_ptr, Ref) to something with a `RowCol position`.
template <class Handle> class HexGrid : public HexGridBase
{
public:
    using Entries = std::vector<Handle>;

    int Count() const { return static_cast<int>(filledCells.size()); }
    int GetNumEntries() const { return Count(); }
    /// Every entry once, in "entry order": the order in which the cells were filled. This is a view; use
    /// ForEachEntry to change the grid while iterating.
    auto GetEntriesList() const
    {
        return filledCells |
               std::views::transform([this](int index) -> const Handle& { return cells[index].entry; });
    }
    /// Empty for free cells and everything outside the storage. The reference holds until the grid changes.
    const Handle& GetEntryAt(RowCol cell) const;
    const Handle& GetEntryAt(int row, int col) const { return GetEntryAt(RowCol(row, col)); }
    const Handle& operator[](RowCol cell) const { return GetEntryAt(cell); }
    bool HasEntryAt(RowCol cell) const { return static_cast<bool>(GetEntryAt(cell)); }
    /// Whether the entry, or one that equals it, sits at the entry's position.
    bool Contains(const Handle& entry) const;

    /// Stores the entry at its own position. It takes the place of a previous occupant in the entry order,
    /// else it goes last. A position outside the storage is refused with a log line and false. An entry that
    /// sits in another cell must be cleared there first.
    bool SetEntry(Handle entry);
    bool SetEntryAt(RowCol cell, Handle entry);
    void ClearEntryAt(RowCol cell);
    void ClearEntry(const Handle& entry) { ClearEntryAt(entry->position); }
    void ClearAllEntries();
    /// Empties the grid and hands out what was in it, in entry order.
    Entries TakeAllEntries();
    void InvalidateCaches() { lowestCached = RowCol::INVALID; }

    /// Entries added during the walk are visited too.
    template <class Action> void ForEachEntry(Action&& action) const;
    /// The entries beside a cell, in entry order. The action must leave the grid alone.
    template <class Action> void ForEachNeighborOf(RowCol position, Action&& action) const;

    bool AreNeighbors(const Handle& a, const Handle& b) const
    {
        return a->position.IsNeighborOf(b->position);
    }
    /// The entries within so many steps, in the order of GetNeighborPositionsOf.
    template <class Filter = AnyEntry>
    Entries GetNeighborsOf(RowCol position, int numGenerations, Filter&& filter = {}) const;
    Entries GetNeighborsOf(const Handle& entry, int numGenerations) const
    {
        return GetNeighborsOf(entry->position, numGenerations);
    }
    /// The outside neighbours of each member in turn; an entry that touches several members is listed for
    /// each.
    Entries GetNeighborsOfGroup(const Entries& group) const;

    /// Appends the start's entry and all that is connected to it through entries that pass the check, depth
    /// first. Stops when the list holds `maxGroupSize` entries, those it came with included.
    template <class Filter = AnyEntry>
    void GetAllConnectedNeighborsOf(Entries& returnList, RowCol startPosition, Filter&& check = {},
                                    int maxGroupSize = NO_SIZE_LIMIT) const;
    /// Every connected group of entries that pass the check. The first entry stands in its group twice, first
    /// and last, and counts twice towards `minGroupSize`: two touching entries make a group of 3.
    template <class Filter = AnyEntry>
    std::vector<Entries> GetAllConnectedNeighborGroups(int minGroupSize, Filter&& check = {}) const;
    /// What has no connection to the roof row through entries that pass the check. The list is the grid's own
    /// and holds until the next call.
    template <class Filter = AnyEntry> const Entries& GetAllDisconnectedEntries(Filter&& check = {}) const;

    /// The free neighbours, down to one row below the lowest entry.
    std::vector<RowCol> GetEmptySpaceNeighborsOf(RowCol position) const;
    /// The free cells that can be reached through free cells which pass the check.
    template <class Filter = AnyEntry>
    std::vector<RowCol> GetAllConnectedEmptySpaces(RowCol startPosition, Filter&& check = {}) const;
    /// All free regions of the rows down to the lowest entry, with their cells of the row below.
    std::vector<std::vector<RowCol>> GetAllConnectedEmptySpaceGroups() const;
    /// The cells around the free region at the position, no more than so many rows away; an occupied position
    /// is its own hull. Cells that touch the region more than once are listed as often.
    std::vector<RowCol> GetSurroundingHullPositionsOf(RowCol position, int rowDifferenceLimit) const;
    /// The entries among those cells.
    Entries GetSurroundingHullOf(RowCol position, int rowDifferenceThreshold) const;

    /// An entry of the lowest row; empty when there is none.
    Handle GetLowestEntry() const;
    template <class Filter> Handle GetLowestEntry(Filter&& filter) const;
    /// 0 for an empty grid.
    int GetLowestRow() const;
    /// The leftmost entry of the highest occupied row.
    Handle GetHighestEntry() const;
    int GetHighestRow() const;

private:
    struct Cell {
        Handle entry;
        unsigned place = 0;             // increases along the entry order; 0 in a free cell
        mutable std::uint64_t mark = 0; // of the last flood fill that visited the cell
    };

    static int IndexOf(RowCol cell) { return cell.row * NUM_COLUMNS + cell.col; }
    const Cell* FindFilled(RowCol cell) const;
    void FindLowest() const;
    /// Walks depth first over connected entries that pass the check and don't bear the current mark yet.
    /// `visit` gets each of them and answers whether to go on.
    template <class Filter, class Visit> void Fill(RowCol start, Filter& check, Visit&& visit) const;
    template <class Filter> int MarkWhatHangsFromRoof(Filter& check) const;

    inline static const Handle nothing{};
    std::vector<Cell> cells;                // row by row, grown as needed
    std::vector<std::uint16_t> filledCells; // indices, in entry order
    unsigned nextPlace = 1;

    // A new mark for each fill saves clearing the old ones.
    mutable std::uint64_t currentMark = 0;
    mutable std::vector<RowCol> cellsToVisit;
    mutable Entries disconnectedEntries;
    mutable RowCol lowestCached = RowCol::INVALID;
};

} // namespace vorpex

#include "engine/grid/HexGridQueries.h"

// How many steps each cell is away from where a chain of pops begins.
#pragma once

#include "engine/grid/HexGrid.h"

#include <algorithm>
#include <deque>
#include <memory>
#include <vector>

namespace vorpex
{

template <class Content> struct ChainDepthCell {
    RowCol position;
    Content content{};
    int chainDepth = -1; // not reached yet
};

/// Depths grow from neighbour to neighbour; a gap counts as many steps as it is wide.
template <class Content> class ChainDepthGrid : public HexGrid<std::shared_ptr<ChainDepthCell<Content>>>
{
public:
    using Cell = ChainDepthCell<Content>;
    using CellPtr = std::shared_ptr<Cell>;

    /// A cell that is there already stays.
    void AddCellAt(RowCol position, Content content)
    {
        if (!this->HasEntryAt(position))
            this->SetEntry(std::make_shared<Cell>(Cell{position, std::move(content)}));
    }

    /// The origin, which need not be a cell of the grid, gets `chainRootOffset`; no cell ends below 0.
    void CalculateChainDepthFromPosition(RowCol chainPropagationOrigin, int chainRootOffset)
    {
        const bool isOriginTemporary = !this->HasEntryAt(chainPropagationOrigin);
        AddCellAt(chainPropagationOrigin, {});
        unknownCells.assign(this->GetEntriesList().begin(), this->GetEntriesList().end());
        knownCells.clear();
        Reach(this->GetEntryAt(chainPropagationOrigin), chainRootOffset);
        SpreadToNeighbors();
        while (!unknownCells.empty()) {
            BridgeShortestGap();
            SpreadToNeighbors();
        }
        for (const CellPtr& cell : knownCells)
            cell->chainDepth = std::max(cell->chainDepth, 0);
        if (isOriginTemporary)
            this->ClearEntryAt(chainPropagationOrigin);
    }

private:
    void Reach(CellPtr cell, int depth)
    {
        cell->chainDepth = depth;
        std::erase(unknownCells, cell);
        knownCells.push_back(cell);
        searchQueue.push_back(std::move(cell));
    }

    void SpreadToNeighbors()
    {
        while (!searchQueue.empty()) {
            const CellPtr cell = searchQueue.front();
            searchQueue.pop_front();
            for (const CellPtr& neighbor : this->GetNeighborsOf(cell->position, 1))
                if (std::find(unknownCells.begin(), unknownCells.end(), neighbor) != unknownCells.end())
                    Reach(neighbor, cell->chainDepth + 1);
        }
    }

    void BridgeShortestGap()
    {
        CellPtr nearest;
        int shortest = HexGridBase::NO_SIZE_LIMIT;
        int depth = 0;
        for (const CellPtr& unknown : unknownCells)
            for (const CellPtr& known : knownCells)
                if (const int distance = RowCol::PathDistance(unknown->position, known->position);
                    distance < shortest) {
                    nearest = unknown;
                    shortest = distance;
                    depth = distance + known->chainDepth;
                }
        Reach(nearest, depth);
    }

    std::vector<CellPtr> unknownCells;
    std::vector<CellPtr> knownCells;
    std::deque<CellPtr> searchQueue;
};

} // namespace vorpex

#pragma once

#include "engine/grid/RowCol.h"
#include "engine/records/IVorpexSerializable.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// The path of a lightning bolt across the board: one for its trunk and one for each fork.
class BubbleChainPath : public IVorpexSerializable
{
public:
    /// Null for the trunk.
    const std::shared_ptr<const BubbleChainPath>& GetParentChainPath() const { return parentChainPath; }
    /// The parent's cell at which this path begins; INVALID for the trunk.
    RowCol GetForkPoint() const { return forkPoint; }
    void SetChainParent(std::shared_ptr<const BubbleChainPath> parent, RowCol argForkPoint);

    void Add(RowCol point) { path.push_back(point); }
    void Insert(int index, RowCol point) { path.insert(path.begin() + index, point); }
    int Count() const { return static_cast<int>(path.size()); }
    RowCol& operator[](int index) { return path[index]; }
    RowCol operator[](int index) const { return path[index]; }
    bool Contains(RowCol point) const;
    std::vector<RowCol>::const_iterator begin() const { return path.begin(); }
    std::vector<RowCol>::const_iterator end() const { return path.end(); }

    /// Steps from the lightning's origin to the path's first cell, across forks.
    int GetStartChainIndex() const;
    /// Steps from the origin to a cell of this path; -1 for other cells.
    int GetChainIndexOfPoint(RowCol point) const;

    std::string ToString() const; // "[5,3], [4,3]"
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;

private:
    std::shared_ptr<const BubbleChainPath> parentChainPath;
    RowCol forkPoint = RowCol::INVALID;
    std::vector<RowCol> path;
};

} // namespace vorpex

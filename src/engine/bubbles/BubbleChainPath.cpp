/*
 * Stores the cells of one lightning path and turns a cell into its distance from the lightning's
 * origin. A fork adds its own offset to its parent's index of the fork point, recursing up to the
 * trunk, which starts at 0.
 */
#include "engine/bubbles/BubbleChainPath.h"

#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"
#include "platform/base/Ranges.h"

#include <algorithm>

namespace vorpex
{

void BubbleChainPath::SetChainParent(std::shared_ptr<const BubbleChainPath> parent, RowCol argForkPoint)
{
    parentChainPath = std::move(parent);
    forkPoint = argForkPoint;
}

bool BubbleChainPath::Contains(RowCol point) const
{
    return vorpex::Contains(path, point);
}

int BubbleChainPath::GetStartChainIndex() const
{
    // The fork point must lie on the parent, whose lookup otherwise gives -1 as the base.
    return parentChainPath ? parentChainPath->GetChainIndexOfPoint(forkPoint) : 0;
}

int BubbleChainPath::GetChainIndexOfPoint(RowCol point) const
{
    const auto found = std::ranges::find(path, point);
    // If the fork point has index 2 on the parent, this path's second cell gets 2 + 1 = 3.
    return found == path.end() ? -1 : GetStartChainIndex() + static_cast<int>(found - path.begin());
}

std::string BubbleChainPath::ToString() const
{
    std::string text;
    for (const RowCol point : path)
        text += (text.empty() ? "" : ", ") + point.ToString();
    return text;
}

void BubbleChainPath::SaveData(JsonObject& dictionary) const
{
    JsonArray points;
    for (const RowCol point : path)
        points.push_back(ToJson(point));
    dictionary[SaveLoadKeys::FORK_POINT] = ToJson(forkPoint);
    // The parent isn't saved; SetChainParent has to link it again.
    dictionary[SaveLoadKeys::PATH_POINTS] = std::move(points);
}

void BubbleChainPath::LoadData(const JsonObject& dictionary)
{
    forkPoint = ToRowCol(GetValue(dictionary, SaveLoadKeys::FORK_POINT)).value_or(forkPoint);
    if (const JsonArray* points = GetValue(dictionary, SaveLoadKeys::PATH_POINTS).AsArray())
        for (const Json& point : *points)
            if (const std::optional<RowCol> cell = ToRowCol(point))
                path.push_back(*cell);
}

} // namespace vorpex

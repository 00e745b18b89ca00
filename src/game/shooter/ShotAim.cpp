/*
 * Steadies the shooter's aim and draws the guide line to match. Each frame, Aim credits time to
 * the cell under the finger, lets older cells run down and then picks the most recently touched
 * cell with enough time; its last angle is fired. At 60 frames a second a slip of 3 frames
 * collects 0.05 s, below the default limit of 1/15 s, so a held cell keeps the aim. GetGuidePath
 * is independent of that state.
 */
#include "game/shooter/ShotAim.h"

#include "platform/base/Format.h"

#include <algorithm>

namespace vorpex
{

std::string ShotAccumulationData::ToString() const
{
    return Format("Angle: {0:n2}, Time: {1:n3}, Initial Time Stamp: {2:n2}, Last Updated Time Stamp: {3:n2}",
                  angle, timeAccumulated, initialTimeStamp, lastUpdatedTimeStamp);
}

float StickyAim::Aim(RowCol cell, float angle, float frameSeconds, double now)
{
    Accumulate(cell, angle, frameSeconds, now);
    Decay(frameSeconds, now);
    const Cell* best = BestCell();
    // An invalid cell collects time too, but when it wins the raw angle is used.
    return best && best->position != RowCol::INVALID ? best->data.angle : angle;
}

void StickyAim::Accumulate(RowCol position, float angle, float seconds, double now)
{
    auto cell = std::find_if(cells.begin(), cells.end(),
                             [position](const Cell& known) { return known.position == position; });
    if (cell == cells.end())
        cell = cells.insert(cell, {position, {.initialTimeStamp = now}});
    cell->data.angle = angle;
    cell->data.timeAccumulated =
        std::clamp(cell->data.timeAccumulated + seconds, 0.0f, maxPositionTimeAccumulation);
    cell->data.lastUpdatedTimeStamp = now;
}

void StickyAim::Decay(float seconds, double now)
{
    std::erase_if(cells, [this, seconds, now](Cell& cell) {
        if (now - cell.data.initialTimeStamp <= maxPositionTimeAccumulation)
            return false;
        // A cell still aimed at regains this each frame; the others fade out.
        cell.data.timeAccumulated -= seconds;
        return cell.data.timeAccumulated <= 0;
    });
}

const StickyAim::Cell* StickyAim::BestCell() const
{
    constexpr float TOLERANCE = 0.0001f;
    const Cell* best = nullptr;
    for (const Cell& cell : cells)
        if (cell.data.timeAccumulated >= shotThresholdTimeLimit - TOLERANCE &&
            (!best || cell.data.lastUpdatedTimeStamp > best->data.lastUpdatedTimeStamp))
            best = &cell;
    return best;
}

std::vector<Vector2> GetGuidePath(std::vector<Vector2> aimed, const std::vector<Vector2>& fired)
{
    if (aimed.size() < fired.size()) {
        // The rounded angle bounces once more.
        const std::size_t shared = aimed.empty() ? 0 : aimed.size() - 1;
        // Aimed A, B with fired P, Q, R gives A, Q, R.
        aimed.resize(shared);
        aimed.insert(aimed.end(), fired.begin() + static_cast<std::ptrdiff_t>(shared), fired.end());
        return aimed;
    }
    aimed.resize(fired.size());
    // This wraps for an empty path, but is read only from two points up.
    const std::size_t last = aimed.size() - 1;
    if (aimed.size() >= 2)
        aimed[last] = aimed[last - 1] +
                      (aimed[last] - aimed[last - 1]).Normalized() * Distance(fired[last], fired[last - 1]);
    return aimed;
}

} // namespace vorpex

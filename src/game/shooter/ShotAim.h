// What the shooter makes of a finger that trembles: the angle that fires, and the way that the guide line
// shows.
#pragma once

#include "engine/grid/RowCol.h"
#include "platform/base/Geometry.h"

#include <string>
#include <vector>

namespace vorpex
{

/// How long the finger has aimed at a cell lately.
struct ShotAccumulationData {
    float angle = 0;             // the last one aimed at this cell
    float timeAccumulated = 0;   // seconds
    double initialTimeStamp = 0; // when the cell was first aimed at
    double lastUpdatedTimeStamp = 0;
    std::string ToString() const;
};

/// Keeps the aim where the finger has rested: a short slip, as happens when it is lifted, doesn't count.
class StickyAim
{
public:
    /// Seconds that a cell can collect at most. After that long its time runs down again.
    float maxPositionTimeAccumulation = 1.0f / 6;
    /// Seconds after which a cell holds the aim.
    float shotThresholdTimeLimit = 1.0f / 15;

    /// One frame of aiming at the cell that this angle reaches. Answers the angle to fire.
    float Aim(RowCol cell, float angle, float frameSeconds, double now);
    void Clear() { cells.clear(); }
    bool IsEmpty() const { return cells.empty(); }

private:
    struct Cell {
        RowCol position;
        ShotAccumulationData data;
    };
    void Accumulate(RowCol position, float angle, float seconds, double now);
    void Decay(float seconds, double now);
    /// The latest cell that has collected enough time; null when there is none.
    const Cell* BestCell() const;

    std::vector<Cell> cells;
};

/// The finger's exact direction with the bounces, the last piece's length and the end of the rounded angle
/// that will fire.
std::vector<Vector2> GetGuidePath(std::vector<Vector2> aimed, const std::vector<Vector2>& fired);

} // namespace vorpex

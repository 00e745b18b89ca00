// A hole is a region of free cells that reaches neither a wall, nor the roof, nor the lowest row.
#pragma once

#include "engine/Forward.h"

namespace vorpex::GeneratorPhases
{

/// Whether a free cell lies in a hole and has a bubble beside it.
bool IsInnerEdgeEmptyPosition(const BubbleBoard& board, RowCol cell);

} // namespace vorpex::GeneratorPhases

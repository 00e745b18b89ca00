// The colours of a level's first shots: each has something to hit when it comes, and the last shot
// of the game clears much.
#pragma once

#include "engine/level/Scoring.h"

#include <cstdint>
#include <vector>

namespace vorpex
{

/// The same seed gives the same colours.
std::vector<int> ChooseFirstShots(const BubbleBoard& level, const ScoringValues& scoring, std::uint64_t seed);

/// Has the level begin with shots of these colours.
void SetFirstShots(BubbleBoard& level, std::span<const int> colors);

} // namespace vorpex

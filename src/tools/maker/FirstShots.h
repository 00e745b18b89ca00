// The colours of a level's first shots: the first two have something to hit, and hardly any comes too early.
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

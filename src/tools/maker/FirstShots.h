// The colours of a level's first shots.
#pragma once

#include "engine/Forward.h"

#include <cstdint>
#include <span>
#include <vector>

namespace vorpex
{

/// Both shots in hand are of use as often as the board allows. The same seed gives the same colours.
std::vector<int> ChooseFirstShots(const BubbleBoard& level, std::uint64_t seed);

/// Has the level begin with shots of these colours.
void SetFirstShots(BubbleBoard& level, std::span<const int> colors);

} // namespace vorpex

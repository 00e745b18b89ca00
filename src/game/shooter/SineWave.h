#pragma once

#include "platform/scene/World.h"

#include <cmath>
#include <numbers>

namespace vorpex
{

/// What bounces and pulses for as long as it shows: from -1 to 1 and back in each cycle of game time.
inline float SineWaveNow(float cycleSeconds)
{
    const double time = World::Current().Time().gameSinceStart;
    return static_cast<float>(std::sin(2 * std::numbers::pi * std::fmod(time, cycleSeconds) / cycleSeconds));
}

} // namespace vorpex

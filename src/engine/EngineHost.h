#pragma once

#include "platform/base/Random.h"

#include <functional>

namespace vorpex
{

/// The three things that the rules ask of the program around the board. Every thread has its own record, so
/// boards on different threads never wait for each other. The level session fills the main thread's; the
/// others keep the defaults: no shot is a fireball.
struct EngineHost {
    /// Is the shot that lies in the shooter a fireball? It then flies through the bubbles.
    std::function<bool()> isLoadedShotFireball;
    /// How often a fireball may bounce.
    std::function<int()> getFireballBounceLimit;
    /// Every random draw of the rules. Seed it to play the same game again.
    Random random;

    static EngineHost& Current();

    bool IsLoadedShotFireball() const { return isLoadedShotFireball && isLoadedShotFireball(); }
    int GetFireballBounceLimit() const { return getFireballBounceLimit ? getFireballBounceLimit() : 0; }
};

} // namespace vorpex

// A tiny generator whose sequence is known for every seed.
#pragma once

#include <cstdint>

namespace vorpex
{

/// The linear congruential generator of classic C libraries. Seed 1 draws 41, 18467, 6334, 26500.
class KESRandomGenerator
{
public:
    static constexpr int RAND_MAXIMUM = 32767;

    explicit KESRandomGenerator(int argRandomSeed) : randomSeed(static_cast<std::uint32_t>(argRandomSeed)) {}

    /// From 0 to 32767.
    int GetNext();
    /// From `min` up to, not including, `max`; both must lie in 0..32767, else it throws
    /// std::invalid_argument. Equal bounds answer without a draw.
    int GetNextRange(int min, int max);
    /// From 0 to 1, both ends included.
    float GetNextFloat01() { return static_cast<float>(GetNext()) / RAND_MAXIMUM; }

    int RandomSeed() const { return static_cast<int>(randomSeed); }

private:
    std::uint32_t randomSeed;
};

/// A seed for draws that needn't be reproducible: the low 32 bits of the clock's ticks.
int TimeSeed();

} // namespace vorpex

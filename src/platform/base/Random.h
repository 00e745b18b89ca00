#pragma once

#include <cstdint>

namespace vorpex
{

/// Random draws. One shared source serves the main thread; boards and workers bring their own. A small, fast,
/// documented generator (xoshiro256** seeded by splitmix64). Never change it: what players find in prize
/// boxes depends on its sequence.
class Random
{
public:
    explicit Random(std::uint64_t seed);
    /// Seeded from the system.
    Random();

    std::uint64_t Next();
    /// From `minimum` up to, not including, `maximum`; `minimum` when the range is empty.
    int Range(int minimum, int maximum);
    /// Both ends included.
    float Range(float minimum, float maximum);
    /// From 0 up to, not including, 1.
    double NextDouble();
    void Seed(std::uint64_t seed);

    /// The shared source of the main thread.
    static Random& Shared();

private:
    std::uint64_t state[4];
};

} // namespace vorpex

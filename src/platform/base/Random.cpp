/*
 * Expands a seed into four state words, which Next advances by one step per draw. The Range
 * overloads and NextDouble each scale the upper bits of one draw, so the order of calls decides
 * what every caller gets.
 */
#include "platform/base/Random.h"

#include <bit>
#include <random>

namespace vorpex
{

Random::Random(std::uint64_t seed)
{
    Seed(seed);
}

Random::Random()
{
    thread_local std::random_device device; // slow to open, and every particle system comes here
    Seed(std::uint64_t(device()) << 32 | device());
}

void Random::Seed(std::uint64_t seed)
{
    // The four mixed values differ, so at most one word is zero. The generator would be stuck if
    // all were.
    for (std::uint64_t& word : state) { // splitmix64
        seed += 0x9E3779B97F4A7C15u;
        std::uint64_t z = seed;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
        word = z ^ (z >> 31);
    }
}

std::uint64_t Random::Next()
{
    const std::uint64_t result = std::rotl(state[1] * 5, 7) * 9;
    const std::uint64_t shifted = state[1] << 17;
    state[2] ^= state[0];
    state[3] ^= state[1];
    state[1] ^= state[2];
    state[0] ^= state[3];
    state[2] ^= shifted;
    state[3] = std::rotl(state[3], 45);
    return result;
}

int Random::Range(int minimum, int maximum)
{
    // An empty range uses up no draw.
    if (maximum <= minimum)
        return minimum;
    // Widened first, since the full int range overflows an int. With size 10, upper bits of
    // 0x80000000 give 5.
    const std::uint64_t size = std::uint64_t(std::int64_t(maximum) - minimum);
    // The upper 32 bits scaled to the range: a bias below one in a billion for game-sized ranges.
    return static_cast<int>(minimum + std::int64_t((Next() >> 32) * size >> 32));
}

float Random::Range(float minimum, float maximum)
{
    // 24 bits divided by their largest value, so a share of exactly 1 can occur.
    const double share = double(Next() >> 40) / double((1 << 24) - 1);
    return static_cast<float>(minimum + (double(maximum) - minimum) * share);
}

double Random::NextDouble()
{
    return double(Next() >> 11) * 0x1.0p-53;
}

Random& Random::Shared()
{
    static Random shared;
    return shared;
}

} // namespace vorpex

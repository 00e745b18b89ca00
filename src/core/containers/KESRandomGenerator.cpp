/*
 * Advances a 32-bit state by one step per draw and derives ranges from those draws.
 */
#include "core/containers/KESRandomGenerator.h"

#include "platform/base/DateTime.h"

#include <stdexcept>

namespace vorpex
{

int KESRandomGenerator::GetNext()
{
    // Unsigned arithmetic wraps modulo 2^32. Seed 1 becomes 2745024, whose bits from 16 up give
    // 41.
    randomSeed = randomSeed * 214013u + 2531011u;
    return static_cast<int>(randomSeed >> 16 & 0x7FFF);
}

int KESRandomGenerator::GetNextRange(int min, int max)
{
    if (min < 0)
        throw std::invalid_argument("argMin cannot be negative");
    if (max > RAND_MAXIMUM)
        throw std::invalid_argument("argMax must be below RAND_MAX");
    if (min > max)
        throw std::invalid_argument("argMin must be less than or equal to argMax");
    // Equal bounds would mean a division by zero. For 3 to 7, a draw of 41 gives 3 + 41 % 4 = 4.
    return min == max ? min : min + GetNext() % (max - min);
}

int TimeSeed()
{
    return static_cast<int>(static_cast<std::uint32_t>(Clock::UtcNow().Ticks()));
}

} // namespace vorpex

#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace vorpex
{

/// Experience is added up in 64 bits, and stops at the largest value that saves and views can hold.
constexpr std::uint32_t SaturatedExp(std::uint64_t sum)
{
    return static_cast<std::uint32_t>(
        std::min<std::uint64_t>(sum, std::numeric_limits<std::uint32_t>::max()));
}

} // namespace vorpex

#pragma once

#include <cstdint>

namespace vorpex
{

/// One award of experience as it was applied, for the views to play back. Experience counts within its level.
struct DOVProgressionDelta {
    std::uint32_t expAdded = 0;
    std::uint32_t startingLevel = 0;
    std::uint32_t startingExp = 0;
    std::uint32_t endingLevel = 0;
    std::uint32_t endingExp = 0;

    bool operator==(const DOVProgressionDelta&) const = default;
};

} // namespace vorpex

#pragma once

#include "framework/progression/views/bar/DOVIProgressionElementsDataSource.h"

namespace vorpex
{

/// The player's values before the queued awards. Until the progression manager is ready, it answers with
/// samples.
class PlayerProgressionSource : public DOVIProgressionElementsDataSource
{
public:
    std::string GetCurrentTitle() const override;
    std::uint32_t GetXpSinceLevel() const override;
    std::uint32_t GetXpToNextLevel() const override { return GetXpForLevel(GetCurrentLevel() + 1); }
    std::uint32_t GetCurrentLevel() const override;
    std::uint32_t GetXpForLevel(std::uint32_t level) const override;
};

} // namespace vorpex

#pragma once

#include <cstdint>
#include <string>

namespace vorpex
{

/// What the experience bar shows. It also keeps the state of the title list, which all layouts share.
class DOVIProgressionElementsDataSource
{
public:
    virtual ~DOVIProgressionElementsDataSource() = default;
    virtual std::string GetCurrentTitle() const = 0;
    virtual std::uint32_t GetXpSinceLevel() const = 0;
    virtual std::uint32_t GetXpToNextLevel() const = 0; // what the full bar holds
    virtual std::uint32_t GetCurrentLevel() const = 0;
    virtual std::uint32_t GetXpForLevel(std::uint32_t level) const = 0;

    virtual bool IsTitlePopupVisible() const = 0;
    virtual bool CanTitleBeChanged() const = 0;
    virtual void SetTitlePopupVisible(bool isVisible) = 0;
    /// From 0 to 1; negative when no place is remembered.
    virtual void SetTitlesScrollPercent(float percent) = 0;
    virtual float GetTitlesScrollPercent() const = 0;
};

} // namespace vorpex

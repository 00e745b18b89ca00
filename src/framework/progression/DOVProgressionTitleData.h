// The titles that players earn with their levels. Past the last one they come again, with a numeral.
#pragma once

#include "core/localization/LocString.h"
#include "platform/scene/DataAsset.h"

#include <cstdint>

namespace vorpex
{

struct DOVTitleData {
    int titleId = 0;
    std::uint32_t levelEarned = 0;
    LocString femaleTitleId;
    LocString maleTitleId;

    void Describe(FieldVisitor& fields);
};

/// Answers null where there is no such title. Of two titles with one level or id, the later one counts.
class DOVProgressionTitleData : public DataAsset
{
public:
    std::vector<DOVTitleData> titles; // by rising level

    const DOVTitleData* GetTitleForId(int titleId) const;
    /// Earned exactly at this level.
    const DOVTitleData* GetTitleForLevel(std::uint32_t level) const;
    /// By rising level.
    std::vector<const DOVTitleData*> GetTitlesAvailableForLevel(std::uint32_t level) const;
    /// The one earned last by a player of this level, in whichever cycle.
    const DOVTitleData* GetNewestTitleForLevel(std::uint32_t playerLevel) const;
    /// How often a player of this level has earned it; at least 1.
    std::uint32_t GetLevelForTitle(const DOVTitleData& title, std::uint32_t playerLevel) const;

    struct NextTitle {
        const DOVTitleData* title = nullptr; // null when the newest title never changes again
        std::uint32_t level = 0;
    };
    NextTitle GetNextTitleUnlocked(std::uint32_t playerLevel) const;

    // For tools that fill the table.
    void ClearTitleData() { titles.clear(); }
    void AddNewTitle(int titleId, std::uint32_t level, std::string_view femaleKeyName,
                     std::string_view maleKeyName);

    void Describe(FieldVisitor& fields) override;

private:
    std::uint32_t HighestTitleLevel() const;
};

} // namespace vorpex

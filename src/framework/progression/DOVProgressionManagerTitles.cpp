// The player's titles: earning, choosing and wording them.
#include "core/localization/LocKeys.h"
#include "core/util/StringExtensions.h"
#include "framework/progression/DOVProgressionManager.h"

namespace vorpex
{

bool DOVProgressionManager::GrantRewardsForLevel(std::uint32_t argLevel, bool argQueueDelta)
{
    const DOVTitleData* title = titles->GetNewestTitleForLevel(argLevel);
    if (!title || title == titles->GetNewestTitleForLevel(argLevel - 1))
        return false;
    newTitleIds.insert(title->titleId);
    if (!argQueueDelta)
        AdvanceTitleAutomatically(argLevel - 1, argLevel);
    return true;
}

/// A player who has picked an older title keeps it.
void DOVProgressionManager::AdvanceTitleAutomatically(std::uint32_t argOldLevel, std::uint32_t argNewLevel)
{
    const DOVTitleData* before = titles->GetNewestTitleForLevel(argOldLevel);
    const DOVTitleData* after = titles->GetNewestTitleForLevel(argNewLevel);
    if (before && after && FindTitle(titleId) == before)
        titleId = after->titleId;
}

void DOVProgressionManager::SetSelectedTitleID(int argTitleId)
{
    titleId = argTitleId;
    onLogTitleSet.Trigger();
}

/// Null only when there are no titles at all.
const DOVTitleData* DOVProgressionManager::FindTitle(int argTitleId) const
{
    const DOVTitleData* title = titles->GetTitleForID(argTitleId);
    return title || titles->titles.empty() ? title : &titles->titles.front();
}

std::uint32_t DOVProgressionManager::GetTitleLevel(int argTitleId) const
{
    const DOVTitleData* title = FindTitle(argTitleId);
    return title ? titles->GetLevelForTitle(*title, playerLevel) : 1;
}

std::uint32_t DOVProgressionManager::CountUnlockedTitles(bool argCountCycles) const
{
    std::uint32_t count = 0;
    for (const DOVTitleData* title : titles->GetTitlesAvailableForLevel(playerLevel))
        count += argCountCycles ? titles->GetLevelForTitle(*title, playerLevel) : 1;
    return count;
}

// Wording.

LocString DOVProgressionManager::WordingOf(const DOVTitleData& argTitle) const
{
    const KESGender gender = titleGender == KESGender::Unknown ? fallbackGender : titleGender;
    const LocString& wanted = gender == KESGender::Male ? argTitle.maleTitleId : argTitle.femaleTitleId;
    const LocString& other = gender == KESGender::Male ? argTitle.femaleTitleId : argTitle.maleTitleId;
    return wanted.IsValid() ? wanted : other; // a neutral title may have only one key
}

static std::string WithNumeral(const std::string& titleText, std::uint32_t cycle)
{
    return cycle < 2 ? titleText
                     : LocStringExtentions::Format(LocKey::DOV_PROGRESSION_TITLE_LEVEL_FORMAT, titleText,
                                                   IntExtensions::ToRomanNumeral(cycle));
}

LocString DOVProgressionManager::GetPlayerTitle() const
{
    const DOVTitleData* title = FindTitle(titleId);
    return title ? WordingOf(*title) : LocString();
}

std::string DOVProgressionManager::GetPlayerTitleWithLevel(bool argInEnglish) const
{
    return GetTitleWithLevelNumeral(argInEnglish ? LocStringExtentions::GetEnglish(GetPlayerTitle())
                                                 : LocStringExtentions::Get(GetPlayerTitle()));
}

std::string DOVProgressionManager::GetTitleWithLevelNumeral(const std::string& argTitleText) const
{
    return WithNumeral(argTitleText, GetTitleLevel());
}

std::string DOVProgressionManager::GetPlayerTitleForData(const DOVTitleData& argTitle) const
{
    return WithNumeral(LocStringExtentions::Get(WordingOf(argTitle)), GetTitleLevel(argTitle.titleId));
}

std::optional<bool> DOVProgressionManager::TitlesForLevelAreGenderNeutral(std::uint32_t argLevel) const
{
    const DOVTitleData* title = titles->GetTitleForLevel(argLevel);
    if (!title)
        return std::nullopt;
    return !title->femaleTitleId.IsValid() || !title->maleTitleId.IsValid() ||
           LocStringExtentions::Get(title->femaleTitleId) == LocStringExtentions::Get(title->maleTitleId);
}

std::string DOVProgressionManager::GetRewardTextForPlayerLevel(std::uint32_t argLevel) const
{
    using LocStringExtentions::Get;
    const DOVTitleData* title = titles->GetTitleForLevel(argLevel);
    if (!title)
        return {};
    if (titleGender == KESGender::Unknown && TitlesForLevelAreGenderNeutral(argLevel) == false)
        return LocStringExtentions::Format(LocKey::DOV_YOUVE_EARNED_TITLES_X_Y, Get(title->femaleTitleId),
                                           Get(title->maleTitleId));
    return LocStringExtentions::Format(LocKey::DOV_YOUVE_EARNED_TITLE_X, Get(WordingOf(*title)));
}

} // namespace vorpex

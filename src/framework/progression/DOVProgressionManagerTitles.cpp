// The player's titles: earning, choosing and wording them.
#include "framework/progression/DOVProgressionManager.h"

#include "core/localization/LocKeys.h"
#include "core/util/StringExtensions.h"

namespace vorpex
{

// A level brings something when its newest title differs from that of the level below. With titles
// at levels 5 and 10, level 7 brings nothing, while level 15 brings the first title again. The
// level must be at least 1, or level - 1 would wrap around.
bool DOVProgressionManager::GrantRewardsForLevel(std::uint32_t level, bool queueDelta)
{
    const DOVTitleData* title = titles->GetNewestTitleForLevel(level);
    if (!title || title == titles->GetNewestTitleForLevel(level - 1))
        return false;
    // Marked as new even if the award is queued. A title that was already seen becomes new again
    // when a later cycle brings it.
    newTitleIds.insert(title->titleId);
    if (!queueDelta)
        AdvanceTitleAutomatically(level - 1, level);
    return true;
}

/// A player who has picked an older title keeps it.
void DOVProgressionManager::AdvanceTitleAutomatically(std::uint32_t oldLevel, std::uint32_t newLevel)
{
    const DOVTitleData* before = titles->GetNewestTitleForLevel(oldLevel);
    const DOVTitleData* after = titles->GetNewestTitleForLevel(newLevel);
    // Comparing what FindTitle returns, not the bare ids, lets an unknown id advance like the
    // first title. Before the first title is earned, `before` is null and the selection stays.
    if (before && after && FindTitle(titleId) == before)
        titleId = after->titleId;
}

void DOVProgressionManager::SetSelectedTitleID(int argTitleId)
{
    // The id is stored unchecked, as FindTitle copes with unknown ones when it is read. The event
    // comes after the change, so that its handlers see the new title. Automatic advances write
    // titleId directly and don't trigger it.
    titleId = argTitleId;
    onLogTitleSet.Trigger();
}

/// Null only when there are no titles at all.
const DOVTitleData* DOVProgressionManager::FindTitle(int argTitleId) const
{
    const DOVTitleData* title = titles->GetTitleForId(argTitleId);
    // The condition groups as (title || empty) ? title : first. An empty table thus returns the
    // null from the lookup, and front() is only reached when there is an element.
    return title || titles->titles.empty() ? title : &titles->titles.front();
}

std::uint32_t DOVProgressionManager::GetTitleLevel(int argTitleId) const
{
    const DOVTitleData* title = FindTitle(argTitleId);
    return title ? titles->GetLevelForTitle(*title, playerLevel) : 1;
}

// With titles at levels 5 and 10, a player on level 15 has 2 titles, or 3 with cycles, because the
// first was earned twice. Titles that share a level count once.
std::uint32_t DOVProgressionManager::CountUnlockedTitles(bool countCycles) const
{
    std::uint32_t count = 0;
    for (const DOVTitleData* title : titles->GetTitlesAvailableForLevel(playerLevel))
        count += countCycles ? titles->GetLevelForTitle(*title, playerLevel) : 1;
    return count;
}

// Wording.

LocString DOVProgressionManager::WordingOf(const DOVTitleData& title) const
{
    const KESGender gender = titleGender == KESGender::Unknown ? FALLBACK_GENDER : titleGender;
    const LocString& wanted = gender == KESGender::Male ? title.maleTitleId : title.femaleTitleId;
    const LocString& other = gender == KESGender::Male ? title.femaleTitleId : title.maleTitleId;
    return wanted.IsValid() ? wanted : other; // a neutral title may have only one key
}

// Cycles 0 and 1 leave the text bare; numerals start with II.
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

std::string DOVProgressionManager::GetPlayerTitleWithLevel(bool inEnglish) const
{
    return GetTitleWithLevelNumeral(inEnglish ? LocStringExtentions::GetEnglish(GetPlayerTitle())
                                              : LocStringExtentions::Get(GetPlayerTitle()));
}

// The numeral is that of the selected title, whatever text is passed, so the text should be a
// wording of that title.
std::string DOVProgressionManager::GetTitleWithLevelNumeral(const std::string& titleText) const
{
    return WithNumeral(titleText, GetTitleLevel());
}

std::string DOVProgressionManager::GetPlayerTitleForData(const DOVTitleData& title) const
{
    return WithNumeral(LocStringExtentions::Get(WordingOf(title)), GetTitleLevel(title.titleId));
}

std::optional<bool> DOVProgressionManager::TitlesForLevelAreGenderNeutral(std::uint32_t level) const
{
    const DOVTitleData* title = titles->GetTitleForLevel(level);
    if (!title)
        return std::nullopt;
    // Compares the translated texts, not the keys, so the answer can change with the language. A
    // title with a missing key counts as neutral.
    return !title->femaleTitleId.IsValid() || !title->maleTitleId.IsValid() ||
           LocStringExtentions::Get(title->femaleTitleId) == LocStringExtentions::Get(title->maleTitleId);
}

std::string DOVProgressionManager::GetRewardTextForPlayerLevel(std::uint32_t level) const
{
    using LocStringExtentions::Get;
    const DOVTitleData* title = titles->GetTitleForLevel(level);
    if (!title)
        return {};
    // While the gender is unknown, both wordings are shown if they differ. An empty optional
    // doesn't equal false, so only a definite "not neutral" gets here.
    if (titleGender == KESGender::Unknown && TitlesForLevelAreGenderNeutral(level) == false)
        return LocStringExtentions::Format(LocKey::DOV_YOUVE_EARNED_TITLES_X_Y, Get(title->femaleTitleId),
                                           Get(title->maleTitleId));
    return LocStringExtentions::Format(LocKey::DOV_YOUVE_EARNED_TITLE_X, Get(WordingOf(*title)));
}

} // namespace vorpex

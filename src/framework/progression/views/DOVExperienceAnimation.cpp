/*
 * Fills the labels of the experience award and picks its clip. The amount is written to three
 * header labels, which are kept alike in text and size, and the bonus lines come from the result
 * of the won game. Those lines are sorted and filtered in GetBonusXPString, which takes each
 * wording from GetHeaderBonusText.
 */
#include "framework/progression/views/DOVExperienceAnimation.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVExperienceAnimation);

const std::shared_ptr<Clip>& DOVExperienceAnimation::GetClipForType(ClipType type) const
{
    return type == ClipType::BonusLong ? bonusAnimationClip : standardAnimationClip;
}

void DOVExperienceAnimation::SetExperienceText(const std::string& text, int largestSize, int smallestSize)
{
    SetExperienceFont(largestSize, smallestSize);
    for (const Ref<TextLabel>& label : {headerBackLabel, headerShadowLabel, headerLabel})
        label->SetText(text);
}

// Does nothing when shouldOverrideFontSize is off, so the labels then keep their own sizes.
// Otherwise the largest size is both the size and the upper limit.
void DOVExperienceAnimation::SetExperienceFont(int largestSize, int smallestSize)
{
    if (!shouldOverrideFontSize)
        return;
    for (const Ref<TextLabel>& label : {headerBackLabel, headerShadowLabel, headerLabel}) {
        TextStyle& style = label->ChangeStyle();
        style.size = style.maximumSize = static_cast<float>(largestSize);
        style.minimumSize = static_cast<float>(smallestSize);
    }
}

void DOVExperienceAnimation::SetExperienceBonusText(const DOVGameWonExpResult* result)
{
    // The null check has to come first, as a caller may have no result. Without lines the parent
    // is hidden and the labels keep their old text.
    const bool hasLines = result && result->HasExtraBonus();
    xpBonusLabelParent->SetActive(hasLines);
    if (!hasLines)
        return;
    for (const Ref<TextLabel>& label : xpBonusLabels)
        label->SetText(GetBonusXPString(*result));
}

std::string DOVExperienceAnimation::GetBonusXPString(const DOVGameWonExpResult& result)
{
    std::vector<DOVGameWonExpResult::Bonus> bonuses = result.bonusesApplied;
    // Importance is the numeric order of BonusType, highest first, so reordering that enum
    // reorders the lines. The sort works on a copy, and bonuses of the same type keep their order.
    std::ranges::stable_sort(bonuses, std::greater(), &DOVGameWonExpResult::Bonus::type);
    std::string lines;
    for (const DOVGameWonExpResult::Bonus& bonus : bonuses)
        if (DOVGameWonExpResult::IsPriorityBonus(bonus.type))
            lines += LocStringExtentions::Get(GetHeaderBonusText(bonus.type)) + "\n";
    // Every line ends in a line break, the last one too. Without a priority bonus the text is
    // empty.
    return lines;
}

LocKey DOVExperienceAnimation::GetHeaderBonusText(DOVGameWonExpResult::BonusType type)
{
    using enum DOVGameWonExpResult::BonusType;
    // A new priority bonus needs an entry here, or its line is looked up with INVALID_KEY.
    constexpr std::pair<DOVGameWonExpResult::BonusType, LocKey> TEXTS[] = {
        {XpEvent, LocKey::DOV_BONUS_EXP_EARNED_XP_EVENT},
        {PerfectGame, LocKey::DOV_BONUS_EXP_EARNED_PERFECT_GAME},
        {FirstWinOfTheDay, LocKey::DOV_BONUS_EXP_EARNED_FIRST_WIN_OF_THE_DAY},
        {FifthWinOfTheDay, LocKey::DOV_BONUS_EXP_EARNED_FIFTH_WIN_OF_THE_DAY},
        {TenthWinOfTheDay, LocKey::DOV_BONUS_EXP_EARNED_TENTH_WIN_OF_THE_DAY},
    };
    for (const auto& [bonus, key] : TEXTS)
        if (bonus == type)
            return key;
    return LocKey::INVALID_KEY;
}

void DOVExperienceAnimation::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, shouldOverrideFontSize);
    // The setters use the labels and their parent without a null check, so they rely on these
    // references being filled.
    VORPEX_REQUIRED_FIELDS(fields, victoryAnimation, particleSpawnPos, headerLabel, headerShadowLabel,
                           headerBackLabel, xpBonusLabelParent, xpBonusLabels, standardAnimationClip,
                           bonusAnimationClip);
}

} // namespace vorpex

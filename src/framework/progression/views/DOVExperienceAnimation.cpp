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

const std::shared_ptr<Clip>& DOVExperienceAnimation::GetClipForType(ClipType argType) const
{
    return argType == ClipType::BonusLong ? bonusAnimationClip : standardAnimationClip;
}

void DOVExperienceAnimation::SetExperienceText(const std::string& argText, int argLargestSize,
                                               int argSmallestSize)
{
    SetExperienceFont(argLargestSize, argSmallestSize);
    for (const Ref<TextLabel>& label : {headerBackLabel, headerShadowLabel, headerLabel})
        label->SetText(argText);
}

void DOVExperienceAnimation::SetExperienceFont(int argLargestSize, int argSmallestSize)
{
    if (!shouldOverrideFontSize)
        return;
    for (const Ref<TextLabel>& label : {headerBackLabel, headerShadowLabel, headerLabel}) {
        TextStyle& style = label->ChangeStyle();
        style.size = style.maximumSize = static_cast<float>(argLargestSize);
        style.minimumSize = static_cast<float>(argSmallestSize);
    }
}

void DOVExperienceAnimation::SetExperienceBonusText(const DOVGameWonExpResult* argResult)
{
    const bool hasLines = argResult && argResult->HasExtraBonus();
    xpBonusLabelParent->SetActive(hasLines);
    if (!hasLines)
        return;
    for (const Ref<TextLabel>& label : xpBonusLabels)
        label->SetText(GetBonusXPString(*argResult));
}

std::string DOVExperienceAnimation::GetBonusXPString(const DOVGameWonExpResult& argResult)
{
    std::vector<DOVGameWonExpResult::Bonus> bonuses = argResult.bonusesApplied;
    std::ranges::stable_sort(bonuses, std::greater(), &DOVGameWonExpResult::Bonus::type);
    std::string lines;
    for (const DOVGameWonExpResult::Bonus& bonus : bonuses)
        if (DOVGameWonExpResult::IsPriorityBonus(bonus.type))
            lines += LocStringExtentions::Get(GetHeaderBonusText(bonus.type)) + "\n";
    return lines;
}

LocKey DOVExperienceAnimation::GetHeaderBonusText(DOVGameWonExpResult::BonusType argType)
{
    using enum DOVGameWonExpResult::BonusType;
    constexpr std::pair<DOVGameWonExpResult::BonusType, LocKey> texts[] = {
        {XpEvent, LocKey::DOV_BONUS_EXP_EARNED_XP_EVENT},
        {PerfectGame, LocKey::DOV_BONUS_EXP_EARNED_PERFECT_GAME},
        {FirstWinOfTheDay, LocKey::DOV_BONUS_EXP_EARNED_FIRST_WIN_OF_THE_DAY},
        {FifthWinOfTheDay, LocKey::DOV_BONUS_EXP_EARNED_FIFTH_WIN_OF_THE_DAY},
        {TenthWinOfTheDay, LocKey::DOV_BONUS_EXP_EARNED_TENTH_WIN_OF_THE_DAY},
    };
    for (const auto& [type, key] : texts)
        if (type == argType)
            return key;
    return LocKey::INVALID_KEY;
}

void DOVExperienceAnimation::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, shouldOverrideFontSize);
    VORPEX_REQUIRED_FIELDS(fields, victoryAnimation, particleSpawnPos, headerLabel, headerShadowLabel,
                           headerBackLabel, xpBonusLabelParent, xpBonusLabels, standardAnimationClip,
                           bonusAnimationClip);
}

} // namespace vorpex

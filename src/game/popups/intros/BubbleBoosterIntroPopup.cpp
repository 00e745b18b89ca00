#include "game/popups/intros/BubbleBoosterIntroPopup.h"

#include "game/audio/BubbleAudioHooks.h"

#include <algorithm>

namespace vorpex
{
VORPEX_COMPONENT(BubbleBoosterIntroPopup);

void BubbleBoosterIntroInfo::Describe(FieldVisitor& fields)
{
    IntroBanner::Describe(fields);
    VORPEX_FIELDS(fields, boosterType);
}

void BubbleBoosterIntroPopup::OnCreated()
{
    combinedBanner.Hide();
    for (const BubbleBoosterIntroInfo& info : boosterIntroInfoList)
        info.Hide();
}

const BubbleBoosterIntroInfo*
BubbleBoosterIntroPopup::GetInfoWithBoosterType(BubblePreLevelBoosterType argType) const
{
    const auto found = std::ranges::find(boosterIntroInfoList, argType, &BubbleBoosterIntroInfo::boosterType);
    return found != boosterIntroInfoList.end() ? &*found : nullptr;
}

float BubbleBoosterIntroPopup::GetAnimationTime(BubblePreLevelBoosterType argType) const
{
    const BubbleBoosterIntroInfo* info = GetInfoWithBoosterType(argType);
    return info ? info->popupAnimationShowDuration : 0;
}

TweenerPtr BubbleBoosterIntroPopup::GetPopupTween(BubblePreLevelBoosterType argType, float argDelay) const
{
    const auto playSound = [argType] {
        BubbleAudioHooks& sounds = BubbleAudioHooks::instance();
        if (argType == BubblePreLevelBoosterType::FireFlies)
            sounds.bubbleBoosterFireFliesInGameActivatedSound.Play();
        else if (argType == BubblePreLevelBoosterType::PopulateBombs)
            sounds.bubbleBoosterPopulateBombInGameActivatedSound.Play();
    };
    const BubbleBoosterIntroInfo* info = GetInfoWithBoosterType(argType);
    return info ? info->GetTween(argDelay, playSound) : nullptr;
}

TweenerPtr BubbleBoosterIntroPopup::GetCombinedBoosterAnimTween(float argDelay) const
{
    return combinedBanner.GetTween(
        argDelay, [] { BubbleAudioHooks::instance().bubbleBoosterCombinedBoosterActivatedSound.Play(); });
}

void BubbleBoosterIntroPopup::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, combinedBanner, boosterIntroInfoList);
}

} // namespace vorpex

/*
 * Hides the booster banners when the component is created, and later builds the tween, with its
 * sound, that shows one of them. The tween and the duration for a booster type both come from the
 * same lookup in the list, so a type without an entry consistently gets no tween and no waiting
 * time. The combined banner stands outside that list and needs no lookup.
 */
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
BubbleBoosterIntroPopup::GetInfoWithBoosterType(BubblePreLevelBoosterType type) const
{
    // If two entries have the same type, the first one wins. The pointer leads into the vector, so
    // it holds only while the list is unchanged.
    const auto found = std::ranges::find(boosterIntroInfoList, type, &BubbleBoosterIntroInfo::boosterType);
    return found != boosterIntroInfoList.end() ? &*found : nullptr;
}

float BubbleBoosterIntroPopup::GetAnimationTime(BubblePreLevelBoosterType type) const
{
    const BubbleBoosterIntroInfo* info = GetInfoWithBoosterType(type);
    return info ? info->popupAnimationShowDuration : 0;
}

TweenerPtr BubbleBoosterIntroPopup::GetPopupTween(BubblePreLevelBoosterType type, float delay) const
{
    // The type is captured by value, so the callback does not depend on this call's argument.
    // Types other than these two show their banner without a sound.
    const auto playSound = [type] {
        BubbleAudioHooks& sounds = BubbleAudioHooks::instance();
        if (type == BubblePreLevelBoosterType::FireFlies)
            sounds.bubbleBoosterFireFliesInGameActivatedSound.Play();
        else if (type == BubblePreLevelBoosterType::PopulateBombs)
            sounds.bubbleBoosterPopulateBombInGameActivatedSound.Play();
    };
    const BubbleBoosterIntroInfo* info = GetInfoWithBoosterType(type);
    return info ? info->GetTween(delay, playSound) : nullptr;
}

TweenerPtr BubbleBoosterIntroPopup::GetCombinedBoosterAnimTween(float delay) const
{
    return combinedBanner.GetTween(
        delay, [] { BubbleAudioHooks::instance().bubbleBoosterCombinedBoosterActivatedSound.Play(); });
}

void BubbleBoosterIntroPopup::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, combinedBanner, boosterIntroInfoList);
}

} // namespace vorpex

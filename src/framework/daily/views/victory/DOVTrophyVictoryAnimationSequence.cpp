/*
 * Fills the banner with the trophy of the won day's month and plays it as a single clip. The text
 * and the trophy view are set before ShowBanner makes the banner visible; the base class then ends
 * the sequence when the clip is over.
 */
#include "framework/daily/views/victory/DOVTrophyVictoryAnimationSequence.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/art/DOVDailyChallengeAudioHooks.h"
#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimation.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

void DOVTrophyVictoryAnimationSequence::StartSequence(Listener<> onComplete)
{
    using enum DOVDailyChallengeTrophyType;
    using LocStringExtentions::Get;
    // Relies on the order of the enum: a month without a trophy ranks below Bronze and is raised
    // to it, while Silver and Gold pass unchanged. That is why the choice of text below can treat
    // whatever isn't gold or silver as bronze.
    const DOVDailyChallengeTrophyType trophy =
        std::max(DOVDailyChallengeManager::instance->GetTrophyTypeEarnedInMonth(completedDate), Bronze);
    const LocKey subheader = trophy == Gold     ? LocKey::DOV_TROPHY_EARNED_BOTTOM_GOLD
                             : trophy == Silver ? LocKey::DOV_TROPHY_EARNED_BOTTOM_SILVER
                                                : LocKey::DOV_TROPHY_EARNED_BOTTOM_BRONZE;
    const auto [largest, smallest] = DOVStandardUIManager::dovInstance()->youWinStandardFontSize;
    constexpr auto GOLDEN = DOVVictoryAnimation::VictoryColor::Golden;

    victoryUI->SetHeaderText(Get(LocKey::DOV_TROPHY_EARNED_TOP), GOLDEN, largest, smallest);
    victoryUI->SetSubheaderText(Get(subheader), GOLDEN, largest, smallest);
    victoryUI->SetTrophyView(completedDate.Month(), trophy);
    ShowBanner(trophy == Gold ? CLIP_FULL_GOLD_TROPHY_ANIM : CLIP_FULL_ANIM, std::move(onComplete));
    DOVDailyChallengeAudioHooks::Sounds().trophyEarned.Play();
}

} // namespace vorpex

/*
 * Runs a banner clip from start to callback and gives derived sequences the tools for more steps.
 * ShowBanner stores the callback and plays the clip, whose end calls OnAnimationComplete; that
 * hides the banner and reports back. Tweens started through Run stay in sequenceTweeners, where
 * CancelSequence finds them.
 */
#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimationSequence.h"

#include "core/tween/MotionTweeners.h"
#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimation.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

DOVDailyChallengeVictoryAnimationSequence::DOVDailyChallengeVictoryAnimationSequence(
    DOVDailyChallengeVictoryAnimation& ui, DateTime argCompletedDate)
    : victoryUI(ui), completedDate(argCompletedDate)
{
}

void DOVDailyChallengeVictoryAnimationSequence::StartSequence(Listener<> onComplete)
{
    ShowBanner(CLIP_FULL_ANIM, std::move(onComplete));
}

void DOVDailyChallengeVictoryAnimationSequence::ShowBanner(const char* clip, Listener<> argOnSequenceComplete)
{
    onSequenceComplete = std::move(argOnSequenceComplete);
    // The crown's sequence hides iconRoot when it dismisses its calendar, so the next banner has
    // to turn it on again.
    victoryUI->iconRoot->Object().SetActive(true);
    victoryUI->Object().SetActive(true);
    RunClip(victoryUI->victoryAnimation(), clip,
            {.onComplete = Bind<&DOVDailyChallengeVictoryAnimationSequence::OnAnimationComplete>(*this)});
}

void DOVDailyChallengeVictoryAnimationSequence::OnAnimationComplete()
{
    sequenceTweeners.clear();
    victoryUI->Object().SetActive(false);
    // The member is emptied before the call, so the callback can't be fired a second time from
    // here.
    std::exchange(onSequenceComplete, {})();
}

void DOVDailyChallengeVictoryAnimationSequence::CancelSequence(bool, bool)
{
    // The list is moved out first, so a listener that touches sequenceTweeners during the removal
    // can't disturb this loop.
    for (const Tweener& tweener : std::exchange(sequenceTweeners, {}))
        tweener->Remove(TweenedValue::JumpsToItsEnd);
    victoryUI->Object().SetActive(false);
}

float DOVDailyChallengeVictoryAnimationSequence::GetDuration() const
{
    return victoryUI->victoryAnimation()->Length();
}

KESTweenerBase& DOVDailyChallengeVictoryAnimationSequence::Run(const Tweener& tweener)
{
    sequenceTweeners.push_back(tweener);
    tweener->Start();
    // Returned so that callers can still add listeners to it.
    return *tweener;
}

void DOVDailyChallengeVictoryAnimationSequence::RunClip(const Ref<ClipPlayer>& player, const char* clip,
                                                        const TweenSettings& settings)
{
    Run(KESEngineAnimationTweener::Create(player, player->GetClip(clip), settings));
}

} // namespace vorpex

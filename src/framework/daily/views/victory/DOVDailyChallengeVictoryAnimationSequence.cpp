#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimationSequence.h"

#include "core/tween/MotionTweeners.h"
#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimation.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

DOVDailyChallengeVictoryAnimationSequence::DOVDailyChallengeVictoryAnimationSequence(
    DOVDailyChallengeVictoryAnimation& argUI, DateTime argCompletedDate)
    : victoryUI(argUI), completedDate(argCompletedDate)
{
}

void DOVDailyChallengeVictoryAnimationSequence::StartSequence(Listener<> argOnComplete)
{
    ShowBanner(CLIP_FULL_ANIM, std::move(argOnComplete));
}

void DOVDailyChallengeVictoryAnimationSequence::ShowBanner(const char* argClip,
                                                           Listener<> argOnSequenceComplete)
{
    onSequenceComplete = std::move(argOnSequenceComplete);
    victoryUI->iconRoot->Object().SetActive(true);
    victoryUI->Object().SetActive(true);
    RunClip(victoryUI->victoryAnimation(), argClip,
            {.onComplete = Bind<&DOVDailyChallengeVictoryAnimationSequence::OnAnimationComplete>(*this)});
}

void DOVDailyChallengeVictoryAnimationSequence::OnAnimationComplete()
{
    sequenceTweeners.clear();
    victoryUI->Object().SetActive(false);
    std::exchange(onSequenceComplete, {})();
}

void DOVDailyChallengeVictoryAnimationSequence::CancelSequence(bool, bool)
{
    for (const Tweener& tweener : std::exchange(sequenceTweeners, {}))
        tweener->Remove(true, false);
    victoryUI->Object().SetActive(false);
}

float DOVDailyChallengeVictoryAnimationSequence::GetDuration() const
{
    return victoryUI->victoryAnimation()->Length();
}

KESTweenerBase& DOVDailyChallengeVictoryAnimationSequence::Run(const Tweener& argTweener)
{
    sequenceTweeners.push_back(argTweener);
    argTweener->Start();
    return *argTweener;
}

void DOVDailyChallengeVictoryAnimationSequence::RunClip(const Ref<ClipPlayer>& argPlayer, const char* argClip,
                                                        const TweenSettings& argSettings)
{
    Run(KESEngineAnimationTweener::Create(argPlayer, argPlayer->GetClip(argClip), argSettings));
}

} // namespace vorpex

/*
 * Shows the banner of a won game as one step of a queue. StartSequence fills in and activates the
 * banner, then either plays its clip through a tweener or, in reduced mode, leaves it still while
 * a timer runs. Both ways end in OnAnimationComplete, which hides the banner and tells the
 * listener that StartSequence stored. CancelSequence ends whichever of the two is running and
 * hides the banner.
 */
#include "framework/victory/views/DOVVictoryAnimationSequence.h"

#include "core/time/KESTimers.h"
#include "core/tween/MotionTweeners.h"
#include "framework/victory/views/DOVVictoryAnimation.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

DOVVictoryAnimationSequence::DOVVictoryAnimationSequence(DOVVictoryAnimation& argVictoryUI,
                                                         ShownVictory argShown, KESIntTuple headerFontSizes,
                                                         KESIntTuple subheaderFontSizes)
    : victoryUI(argVictoryUI), shown(std::move(argShown)), standardFontSize(headerFontSizes),
      smallFontSize(subheaderFontSizes)
{
}

void DOVVictoryAnimationSequence::StartSequence(Listener<> onComplete)
{
    // Stored before anything starts, because OnAnimationComplete takes the listener from this
    // member.
    onSequenceComplete = std::move(onComplete);
    ShowVictoryUI();
    StartAnimation();
}

void DOVVictoryAnimationSequence::ShowVictoryUI()
{
    using enum DOVVictoryAnimation::VictoryColor;
    const auto color = shown.gotNewRecord ? Blue : Golden;
    victoryUI->Object().SetActive(true);
    victoryUI->SetHeaderText(shown.headerText, color, standardFontSize.item1, standardFontSize.item2);
    victoryUI->SetSubheaderText(shown.subheaderText, color, smallFontSize.item1, smallFontSize.item2);
}

void DOVVictoryAnimationSequence::StartAnimation()
{
    const Listener<> complete = Bind<&DOVVictoryAnimationSequence::OnAnimationComplete>(*this);
    if (shown.useReducedAnimMode) {
        victoryUI->ShowForReducedAnimations();
        // The timer borrows the clip's length: a clip of three seconds keeps the still banner up
        // for three seconds.
        reduceAnimTimer = std::make_shared<KESCountdownTimer>(GetDuration(), complete)->Start();
        return;
    }
    victoryUI->ShowForFullAnimations();
    sequenceTweener = KESEngineAnimationTweener::Create(
        victoryUI->victoryAnimation(), victoryUI->victoryAnimationClip(), {.onComplete = complete});
    sequenceTweener->Start();
}

void DOVVictoryAnimationSequence::OnAnimationComplete()
{
    sequenceTweener = nullptr;
    victoryUI->Object().SetActive(false);
    // The member is emptied before the call, so a listener that starts this sequence again does
    // not have its new listener wiped afterwards.
    std::exchange(onSequenceComplete, {})();
}

void DOVVictoryAnimationSequence::CancelSequence(bool, bool)
{
    RemoveAndForget(sequenceTweener, TweenedValue::JumpsToItsEnd);
    // Null unless the reduced form was started.
    if (reduceAnimTimer)
        reduceAnimTimer->Stop();
    victoryUI->Object().SetActive(false);
}

float DOVVictoryAnimationSequence::GetDuration() const
{
    return victoryUI->victoryAnimationClip()->Length();
}

} // namespace vorpex

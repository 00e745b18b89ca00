/*
 * Plays one award after a won game: the header appears with the earned experience, the bar slides
 * in, and the header's clip starts. From there two callbacks run independently: the bar's arrival
 * launches the particles, and the end of the clip finishes the step. The normal end and a
 * cancellation both pass through Stop, whose body runs once thanks to isStopping. The destructor
 * dequeues the award if Stop was never reached.
 */
#include "framework/progression/views/DOVExperienceAnimationSequence.h"

#include "core/localization/LocKeys.h"
#include "core/tween/MotionTweeners.h"
#include "core/ui/KESUIManager.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/bar/DOVProgressionController.h"

namespace vorpex
{

DOVExperienceAnimationSequence::DOVExperienceAnimationSequence(DOVExperienceAnimation& header,
                                                               DOVProgressionController& bar,
                                                               ShownExperience argShown,
                                                               KESIntTuple fontSizes)
    : victoryUI(header), progressionUI(bar), shown(std::move(argShown)), standardFontSize(fontSizes)
{
}

/// A cancelled queue destroys its waiting steps without running or stopping them.
DOVExperienceAnimationSequence::~DOVExperienceAnimationSequence()
{
    if (!isStopping && DOVProgressionManager::instance)
        DOVProgressionManager::instance->DequeueProgressionDeltaQueue();
}

void DOVExperienceAnimationSequence::StartSequence(Listener<> onComplete)
{
    onSequenceComplete = std::move(onComplete);
    // A missing result is logged but doesn't end the step: the bonus text then gets a null pointer
    // and the rest runs as usual.
    if (!shown.result)
        KESLogger::LogError("DOVGameWonExpResult is null yet we are trying to access it");

    victoryUI->Object().SetActive(true);
    victoryUI->Object().MoveInFrontOfSiblings();
    victoryUI->SetExperienceText(LocStringExtentions::Format(LocKey::DOV_ADD_XP, shown.xpEarned),
                                 standardFontSize.item1, standardFontSize.item2);
    victoryUI->SetExperienceBonusText(shown.result ? &*shown.result : nullptr);
    progressionUI->ShowProgressionUI(KESUIManager::currentLayout, false,
                                     Bind<&DOVExperienceAnimationSequence::HandleProgresionUIShown>(*this));

    victoryUI->SetClipType(shown.clipType);
    sequenceTweener = KESEngineAnimationTweener::GetPooledTween(
        victoryUI->victoryAnimation, nullptr,
        {.onComplete = Bind<&DOVExperienceAnimationSequence::OnAnimationComplete>(*this)});
    sequenceTweener->Start();
    if (shown.clipType == DOVExperienceAnimation::ClipType::BonusLong)
        DOVAudioManager::Sounds().bonusXPMessageSound.Play();
}

void DOVExperienceAnimationSequence::HandleProgresionUIShown()
{
    // Stop may hide the bar while it is still sliding in, and that calls this listener at once.
    // Without the check, particles would set out for a bar that is leaving.
    if (!isStopping)
        progressionUI->StartProgressionAnimation(*victoryUI->particleSpawnPos, shown.xpEarned);
}

void DOVExperienceAnimationSequence::OnAnimationComplete()
{
    // The listener comes last, when the award is off the queue and the views are settled. It is
    // moved out of the member first, so it can't be called twice.
    sequenceTweener = nullptr;
    Stop();
    std::exchange(onSequenceComplete, {})();
}

void DOVExperienceAnimationSequence::CancelSequence(bool, bool)
{
    RemoveAndForget(sequenceTweener, TweenedValue::JumpsToItsEnd);
    Stop();
}

void DOVExperienceAnimationSequence::Stop()
{
    // Set before anything else, because HideProgressionUI below can lead back into
    // HandleProgresionUIShown.
    if (std::exchange(isStopping, true))
        return;
    // Must come before ReloadView, as the bar leaves out awards that are still queued. With 40
    // experience before an award of 30, reloading now shows 70; in the opposite order it would
    // fall back to 40.
    DOVProgressionManager::instance->DequeueProgressionDeltaQueue();
    progressionUI->CancelAnimation(false); // a count that is still running would overwrite the final numbers
    progressionUI->ReloadView();
    if (shown.shouldHideProgressionUIAtEnd)
        progressionUI->HideProgressionUI();
    victoryUI->Object().SetActive(false);
}

} // namespace vorpex

/*
 * Plays a group of tweeners as one sequence and reports its end through two listeners, cleanup
 * before completion. StartSequence starts the tweeners, and CheckIfAllTweensCompleted lets go of
 * those that no longer run and ends the sequence with the last. CancelSequence stops what is left
 * and ends the same way, flagged as cancelled.
 */
#include "core/tween/KESTweenSequenceController.h"

#include "core/tween/KESTweenManager.h"

#include <utility>

namespace vorpex
{

void KESTweenSequenceController::StartSequence()
{
    if (isPlaying)
        return;
    isPlaying = true;
    for (const Tweener& tweener : std::vector(tweeners))
        tweener->Start();
    if (tweeners.empty())
        HandleSequenceCompleted();
}

void KESTweenSequenceController::CancelSequence(OnComplete callbacks, bool isUndo)
{
    if (!isPlaying)
        return;
    StopAllTweeners(callbacks);
    StopAllAudioRequests();
    HandleSequenceCompleted(true, isUndo);
}

void KESTweenSequenceController::EndTweeners(TweenedValue value, OnComplete callbacks)
{
    const std::vector<Tweener> ended = tweeners;
    for (auto tweener = ended.rbegin(); tweener != ended.rend(); ++tweener)
        (*tweener)->EndTween(value, callbacks);
}

void KESTweenSequenceController::SetSpeedMultiplier(float timeScale)
{
    for (const Tweener& tweener : tweeners)
        tweener->SetSpeedMultiplier(timeScale);
}

void KESTweenSequenceController::CheckIfAllTweensCompleted()
{
    if (tweeners.empty()) // they are being stopped
        return;
    std::erase_if(tweeners, [](const Tweener& tweener) { return !tweener->TweenRunning(); });
    if (tweeners.empty())
        HandleSequenceCompleted();
}

void KESTweenSequenceController::HandleSequenceCompleted(bool isCancelled, bool isUndo)
{
    // isPlaying stays set during the cleanup, so StartSequence does nothing when called from
    // onSequenceCleanup but works from onSequenceCompleted.
    HandleCleanupSequence(isCancelled, isUndo);
    isPlaying = false;
    onSequenceCompleted(isCancelled, isUndo);
}

void KESTweenSequenceController::HandleCleanupSequence(bool isCancelled, bool isUndo)
{
    StopAllTweeners(OnComplete::IsSkipped);
    StopAllAudioRequests();
    onSequenceCleanup(isCancelled, isUndo);
}

void KESTweenSequenceController::StopAllTweeners(OnComplete callbacks)
{
    // The member is emptied first, so a completion callback that leads to
    // CheckIfAllTweensCompleted finds no tweeners and can't end the sequence a second time.
    for (const Tweener& tweener : std::exchange(tweeners, {}))
        tweener->Remove(TweenedValue::StaysAsItIs, callbacks);
}

} // namespace vorpex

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
        HandleSequenceCompleted(false, false);
}

void KESTweenSequenceController::CancelSequence(bool isUndoCancel, bool callOnComplete)
{
    if (!isPlaying)
        return;
    StopAllTweeners(callOnComplete);
    StopAllAudioRequests();
    HandleSequenceCompleted(true, isUndoCancel);
}

void KESTweenSequenceController::EndTweeners(bool tweenValueToEnd, bool callOnComplete)
{
    const std::vector<Tweener> ended = tweeners;
    for (auto tweener = ended.rbegin(); tweener != ended.rend(); ++tweener)
        (*tweener)->EndTween(tweenValueToEnd, callOnComplete);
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
        HandleSequenceCompleted(false, false);
}

void KESTweenSequenceController::HandleSequenceCompleted(bool isCancelled, bool isUndo)
{
    HandleCleanupSequence(isCancelled, isUndo);
    isPlaying = false;
    onSequenceCompleted(isCancelled, isUndo);
}

void KESTweenSequenceController::HandleCleanupSequence(bool isCancelled, bool isUndo)
{
    StopAllTweeners(false);
    StopAllAudioRequests();
    onSequenceCleanup(isCancelled, isUndo);
}

void KESTweenSequenceController::StopAllTweeners(bool callOnComplete)
{
    for (const Tweener& tweener : std::exchange(tweeners, {}))
        tweener->Remove(false, callOnComplete);
}

} // namespace vorpex

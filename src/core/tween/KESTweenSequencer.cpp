/*
 * Runs a fixed set of tweeners as one unit that reports once per run, and wraps such a unit as a
 * single tween. While it plays, the sequence is kept alive by the tween manager; isPlaying guards
 * the way out, so only the first call to HandleSequenceCompleted takes effect. The wrapping tween
 * starts the sequence when its own delay is over and cancels whatever still plays when it
 * completes or is cleaned up.
 */
#include "core/tween/KESTweenSequencer.h"

#include "core/tween/KESTweenManager.h"

#include <utility>

namespace vorpex
{

void KESTweenSequencer::AddTweener(Tweener tweener)
{
    if (!isPlaying)
        TweenGroup::AddTweener(std::move(tweener));
}

void KESTweenSequencer::StartSequence()
{
    if (isPlaying)
        return;
    // isPlaying is still false, so a tweener that ends while being started can't complete the
    // sequence yet; the check at the end of this method counts it.
    for (const Tweener& tweener : std::vector(tweeners))
        tweener->Start();
    isPlaying = true;
    const auto self = shared_from_this();
    if (KESTweenManager::instance)
        KESTweenManager::instance->KeepAlive(self);
    onSequenceStarted();
    CheckIfAllTweensCompleted();
}

void KESTweenSequencer::CancelSequence(OnComplete callbacks, bool isUndo)
{
    if (!isPlaying)
        return;
    const auto self = shared_from_this(); // the end of the sequence may drop the last other reference
    isBeingCancelled = true;
    StopAllTweeners(callbacks);
    isBeingCancelled = false;
    StopAllAudioRequests();
    HandleSequenceCompleted(true, isUndo);
}

void KESTweenSequencer::CheckIfAllTweensCompleted()
{
    if (!isPlaying)
        return;
    std::erase_if(tweeners, [this](const Tweener& tweener) {
        // During a cancel with callbacks, a tweener that had no update yet stays in the list. If
        // one of two had begun, the list doesn't become empty here, and CancelSequence reports the
        // run as cancelled.
        return tweener->TweenCompleted() && (tweener->TweenStarted() || !isBeingCancelled);
    });
    if (tweeners.empty())
        HandleSequenceCompleted();
}

void KESTweenSequencer::HandleSequenceCompleted(bool isCancelled, bool isUndo)
{
    if (!isPlaying)
        return;
    const auto self = shared_from_this();
    isPlaying = false;
    if (KESTweenManager::instance)
        KESTweenManager::instance->LetGo(*this);
    HandleCleanupSequence(isCancelled, isUndo);
    onSequenceCompleted(isCancelled, isUndo);
}

void KESTweenSequencer::HandleCleanupSequence(bool isCancelled, bool isUndo)
{
    StopAllTweeners(OnComplete::IsSkipped);
    StopAllAudioRequests();
    onSequenceCleanup(isCancelled, isUndo);
}

void KESTweenSequencer::StopAllTweeners(OnComplete callbacks)
{
    for (const Tweener& tweener : std::vector(tweeners)) {
        tweener->EndTween(TweenedValue::StaysAsItIs, callbacks);
        if (KESTweenManager::instance)
            KESTweenManager::instance->DropTweener(tweener);
        // Cleans up now instead of in the manager's next update, so the tweeners are done before
        // onSequenceCleanup is called.
        tweener->TweenRemovedFromManager();
    }
    tweeners.clear();
}

KESSequenceTweener::KESSequenceTweener(std::shared_ptr<KESTweenSequencer> sequence, float argDelay)
    : tweenSequence(std::move(sequence))
{
    if (!tweenSequence) {
        EndTween(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
        return;
    }
    Init({.duration = tweenSequence->CalculateTotalDuration(), .delay = argDelay}, 0);
    // Has to follow Init, which turns the flag on. The callbacks below do too, since Init clears
    // the completion list.
    blockFrameRateLimiter = false;
    onTweenBegan += Bind<&KESSequenceTweener::Begin>(*this);
    onTweenCompleted += Bind<&KESSequenceTweener::Finish>(*this);
    onTweenCleanup += Bind<&KESSequenceTweener::FinishAtCleanup>(*this);
}

void KESSequenceTweener::Begin()
{
    if (tweenSequence && !TweenCompleted())
        tweenSequence->StartSequence();
}

void KESSequenceTweener::CancelSequenceTweener(OnComplete callbacks, bool isUndo)
{
    // Taken out first, so that completion followed by cleanup, or a callback calling back in,
    // cancels only once.
    const auto sequence = std::exchange(tweenSequence, nullptr);
    if (!sequence)
        return;
    if (sequence->IsPlaying())
        sequence->CancelSequence(callbacks, isUndo);
    else if (!TweenStarted())
        sequence->ForceCleanupSequence(true, isUndo);
}

bool KESSequenceTweener::IsTweenReadyToEnd()
{
    // Past the end of its duration, the tween waits for a sequence that still plays. With a
    // duration of 2 seconds, a factor of 1.05 after 2.1 seconds isn't enough until the sequence
    // stops.
    return !tweenSequence || !tweenSequence->IsPlaying() || TweenFactor() < 1;
}

void KESSequenceTweener::CleanupTweenForReuse()
{
    // The base goes first because its cleanup callback still needs tweenSequence to cancel it.
    KESTweenerBase::CleanupTweenForReuse();
    tweenSequence = nullptr;
}

} // namespace vorpex

/*
 * Advances tweens once a frame, using three sets: the tweeners being updated, those waiting to
 * join and those waiting to leave. Starting and dropping touch only the two waiting sets. DoUpdate
 * alone changes the running set: it takes in the new ones, drops and cleans up the ended ones,
 * then advances the rest. A tween that completes during an update is therefore cleaned up in the
 * next one.
 */
#include "core/tween/KESTweenManager.h"

#include "core/containers/KESLogger.h"

namespace vorpex
{

VORPEX_COMPONENT(KESTweenManager);

void KESTweenManager::StartTween(const Tweener& tweenerToAdd)
{
    if (!tweenerToAdd) {
        KESLogger::LogError("Attempting to add a null tweener");
        return;
    }
    tweenersToRemove.Remove(tweenerToAdd);
    // A tweener that is already queued isn't sampled again, and a delayed one leaves its target
    // untouched until the delay is over. The others show their first value now instead of in the
    // next update.
    if (!tweenersToAdd.Add(tweenerToAdd) || tweenerToAdd->delay > 0)
        return;
    blockFrameRateTweenerActive |= tweenerToAdd->blockFrameRateLimiter;
    tweenerToAdd->SampleTween(0, false);
}

void KESTweenManager::RemoveTweener(const Tweener& tweenerToRemove, TweenedValue value, OnComplete callback)
{
    if (!tweenerToRemove) {
        KESLogger::LogError("Attempting to remove a null tweener");
        return;
    }
    const Tweener tweener = tweenerToRemove; // its holder may let go of it in a callback
    if (tweenersToRemove.Contains(tweener))
        return;
    tweener->EndTween(value, callback);
    DropTweener(tweener);
}

void KESTweenManager::DropTweener(const Tweener& tweener)
{
    // Running tweeners are only marked, because this may be called while DoUpdate walks
    // managedTweeners.
    if (managedTweeners.Contains(tweener))
        tweenersToRemove.Add(tweener);
    tweenersToAdd.Remove(tweener);
}

void KESTweenManager::ResetTweener(const Tweener& tweenerToReset)
{
    if (!tweenerToReset) {
        KESLogger::LogError("Attempting to reset a null tweener");
        return;
    }
    tweenersToRemove.Remove(tweenerToReset);
    tweenerToReset->Reset();
}

bool KESTweenManager::IsTweenerWaitingToStart(const Tweener& tweener) const
{
    if (!tweener) {
        KESLogger::LogError("Attempting to check if a null tweener has started");
        return false;
    }
    return tweenersToAdd.Contains(tweener);
}

void KESTweenManager::KeepAlive(std::shared_ptr<TweenGroup> sequence)
{
    playingSequences.push_back(std::move(sequence));
}

void KESTweenManager::LetGo(const TweenGroup& sequence)
{
    // This may release the last reference, so a sequence that calls it on itself must hold its
    // own.
    std::erase_if(playingSequences, [&](const auto& playing) { return playing.get() == &sequence; });
}

void KESTweenManager::DoUpdate(const KESTimeVals& timeVals)
{
    managedTweeners.AddRange(tweenersToAdd);
    tweenersToAdd.Clear();

    // On a copy: clean-up callbacks may remove more tweeners, or start one that is about to be dropped.
    const std::vector<Tweener> ended(tweenersToRemove.begin(), tweenersToRemove.end());
    for (const Tweener& tweener : ended) {
        // Fails when an earlier callback in this loop restarted the tweener: StartTween took it
        // off the set, so it stays managed.
        if (!tweenersToRemove.Remove(tweener))
            continue;
        managedTweeners.Remove(tweener);
        tweener->TweenRemovedFromManager();
    }

    // Worked out anew in each update, since StartTween can only raise the flag.
    blockFrameRateTweenerActive = false;
    for (const Tweener& tweener : managedTweeners) {
        // A sequence that ended in this pass has stopped it and wiped its state.
        if (tweenersToRemove.Count() > 0 && tweenersToRemove.Contains(tweener))
            continue;
        try {
            tweener->DoUpdate(timeVals);
        } catch (const std::exception& exception) {
            KESLogger::LogExceptionWithDetails("KESTweenManager",
                                               "Exception during tween's DoUpdate function", exception);
        }
        blockFrameRateTweenerActive |= tweener->blockFrameRateLimiter;
        if (tweener->TweenCompleted())
            tweenersToRemove.Add(tweener);
    }
}

} // namespace vorpex

#include "core/tween/KESTweenManager.h"

#include "core/containers/KESLogger.h"

namespace vorpex
{
VORPEX_COMPONENT(KESTweenManager);

void KESTweenManager::StartTween(const Tweener& argTweenerToAdd)
{
    if (!argTweenerToAdd) {
        KESLogger::LogError("Attempting to add a null tweener");
        return;
    }
    tweenersToRemove.Remove(argTweenerToAdd);
    if (!tweenersToAdd.Add(argTweenerToAdd) || argTweenerToAdd->delay > 0)
        return;
    blockFrameRateTweenerActive |= argTweenerToAdd->blockFrameRateLimiter;
    argTweenerToAdd->SampleTween(0, false);
}

void KESTweenManager::RemoveTweener(const Tweener& argTweenerToRemove, bool argTweenValueToEnd,
                                    bool argCallOnComplete)
{
    if (!argTweenerToRemove) {
        KESLogger::LogError("Attempting to remove a null tweener");
        return;
    }
    const Tweener tweener = argTweenerToRemove; // its holder may let go of it in a callback
    if (tweenersToRemove.Contains(tweener))
        return;
    tweener->EndTween(argTweenValueToEnd, argCallOnComplete);
    DropTweener(tweener);
}

void KESTweenManager::DropTweener(const Tweener& argTweener)
{
    if (managedTweeners.Contains(argTweener))
        tweenersToRemove.Add(argTweener);
    tweenersToAdd.Remove(argTweener);
}

void KESTweenManager::ResetTweener(const Tweener& argTweenerToReset)
{
    if (!argTweenerToReset) {
        KESLogger::LogError("Attempting to reset a null tweener");
        return;
    }
    tweenersToRemove.Remove(argTweenerToReset);
    argTweenerToReset->Reset();
}

bool KESTweenManager::IsTweenerWaitingToStart(const Tweener& argTweener) const
{
    if (!argTweener) {
        KESLogger::LogError("Attempting to check if a null tweener has started");
        return false;
    }
    return tweenersToAdd.Contains(argTweener);
}

void KESTweenManager::KeepAlive(std::shared_ptr<TweenGroup> argSequence)
{
    playingSequences.push_back(std::move(argSequence));
}

void KESTweenManager::LetGo(const TweenGroup& argSequence)
{
    std::erase_if(playingSequences, [&](const auto& playing) { return playing.get() == &argSequence; });
}

void KESTweenManager::DoUpdate(const KESTimeVals& timeVals)
{
    managedTweeners.AddRange(tweenersToAdd);
    tweenersToAdd.Clear();

    // On a copy: clean-up callbacks may remove more tweeners, or start one that is about to be dropped.
    const std::vector<Tweener> ended(tweenersToRemove.begin(), tweenersToRemove.end());
    for (const Tweener& tweener : ended) {
        if (!tweenersToRemove.Remove(tweener))
            continue;
        managedTweeners.Remove(tweener);
        tweener->TweenRemovedFromManager();
    }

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

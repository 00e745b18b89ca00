// Advances every started tween once a frame.
#pragma once

#include "core/containers/KESOrderedSet.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "core/tween/TweenGroup.h"
#include "core/tween/TweenerKind.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// Started and removed tweens are queued until the next frame's update, so callbacks may start and remove
/// tweens at any time.
class KESTweenManager : public KESSingletonManagerBehaviour<KESTweenManager>
{
public:
    using Tweener = std::shared_ptr<KESTweenerBase>;

    void StartTween(const Tweener& argTweenerToAdd);
    void RemoveTweener(const Tweener& argTweenerToRemove, bool argTweenValueToEnd, bool argCallOnComplete);
    /// Takes out a tweener that has ended: it is not updated any more, not even in this frame.
    void DropTweener(const Tweener& argTweener);
    void ResetTweener(const Tweener& argTweenerToReset);
    bool IsTweenerWaitingToStart(const Tweener& argTweener) const;

    /// Playing sequences live at least until they have ended, or as long as this manager.
    void KeepAlive(std::shared_ptr<TweenGroup> argSequence);
    void LetGo(const TweenGroup& argSequence);

    /// Whether a running tween wants the highest frame rate.
    bool AreBlockFrameRateTweenersActive() const { return blockFrameRateTweenerActive; }

    /// Tweeners of the kinds that move a T: running ones first, then those waiting to start.
    template <class T> std::vector<Tweener> GetTweenersForTarget(const T& argTarget) const
    {
        std::vector<Tweener> found;
        for (const auto* tweeners : {&managedTweeners, &tweenersToAdd})
            for (const Tweener& tweener : *tweeners)
                if (IsTweenerForTarget(*tweener, argTarget))
                    found.push_back(tweener);
        return found;
    }
    template <class T> bool HasTweenersForTarget(const T& argTarget) const
    {
        return !GetTweenersForTarget(argTarget).empty();
    }
    template <class T>
    void RemoveTweenersForTarget(const T& argTarget, bool argTweenValueToEnd, bool argCallOnComplete)
    {
        for (const Tweener& tweener : GetTweenersForTarget(argTarget))
            RemoveTweener(tweener, argTweenValueToEnd, argCallOnComplete);
    }
    template <class T> static bool IsTweenerForTarget(const KESTweenerBase& argTweener, const T& argTarget)
    {
        const auto* withTarget = dynamic_cast<const KESITargetTweener<T>*>(&argTweener);
        return withTarget && withTarget->Target() == &argTarget;
    }

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    std::vector<std::shared_ptr<TweenGroup>> playingSequences;
    KESOrderedSet<Tweener> managedTweeners;
    KESOrderedSet<Tweener> tweenersToAdd;
    KESOrderedSet<Tweener> tweenersToRemove;
    bool blockFrameRateTweenerActive = false;
};

} // namespace vorpex

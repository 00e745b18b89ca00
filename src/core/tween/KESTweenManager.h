#pragma once

#include "core/containers/KESOrderedSet.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "core/tween/TweenGroup.h"
#include "core/tween/TweenerKind.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// Advances every started tween once a frame. Started and removed tweens are queued until the next frame's
/// update, so callbacks may start and remove tweens at any time.
class KESTweenManager : public KESSingletonManagerBehaviour<KESTweenManager>
{
public:
    using Tweener = std::shared_ptr<KESTweenerBase>;

    void StartTween(const Tweener& tweenerToAdd);
    void RemoveTweener(const Tweener& tweenerToRemove, TweenedValue value, OnComplete callback);
    /// Takes out a tweener that has ended: it is not updated any more, not even in this frame.
    void DropTweener(const Tweener& tweener);
    void ResetTweener(const Tweener& tweenerToReset);
    bool IsTweenerWaitingToStart(const Tweener& tweener) const;

    /// Playing sequences live at least until they have ended, or as long as this manager.
    void KeepAlive(std::shared_ptr<TweenGroup> sequence);
    void LetGo(const TweenGroup& sequence);

    /// Whether a running tween wants the highest frame rate.
    bool AreBlockFrameRateTweenersActive() const { return blockFrameRateTweenerActive; }

    /// Tweeners of the kinds that move a T: running ones first, then those waiting to start.
    template <class T> std::vector<Tweener> GetTweenersForTarget(const T& target) const
    {
        std::vector<Tweener> found;
        for (const auto* tweeners : {&managedTweeners, &tweenersToAdd})
            for (const Tweener& tweener : *tweeners)
                if (IsTweenerForTarget(*tweener, target))
                    found.push_back(tweener);
        return found;
    }
    template <class T> bool HasTweenersForTarget(const T& target) const
    {
        return !GetTweenersForTarget(target).empty();
    }
    template <class T> void RemoveTweenersForTarget(const T& target, TweenedValue value, OnComplete callback)
    {
        for (const Tweener& tweener : GetTweenersForTarget(target))
            RemoveTweener(tweener, value, callback);
    }
    template <class T> static bool IsTweenerForTarget(const KESTweenerBase& tweener, const T& target)
    {
        const auto* withTarget = dynamic_cast<const KESITargetTweener<T>*>(&tweener);
        return withTarget && withTarget->Target() == &target;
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

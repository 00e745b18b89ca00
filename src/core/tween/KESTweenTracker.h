#pragma once

#include "core/tween/KESTweenerBase.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// Waits for tweens that others built. Reports once when everything tracked has completed, other trackers
/// included. Its owner keeps it as long as it wants to hear from it.
class KESTweenTracker : public Referable
{
public:
    using Tweener = std::shared_ptr<KESTweenerBase>;

    /// Cleared after it has been called.
    CallbackList<> onAllTweensComplete;

    KESTweenTracker() = default;
    template <class Tweeners> explicit KESTweenTracker(const Tweeners& tweeners) { TrackTweeners(tweeners); }

    template <class Tweeners> void TrackTweeners(const Tweeners& tweeners)
    {
        for (const auto& tweener : tweeners)
            TrackTweener(tweener);
    }
    /// Ignores a tweener that has completed. One that is tracked twice counts twice.
    void TrackTweener(const Tweener& tween);
    /// Ignores a tracker that has no tweeners of its own now.
    void TrackOtherTracker(std::shared_ptr<KESTweenTracker> otherTracker);

    bool HasActiveTweeners() const { return !activeTweeners.empty(); }
    /// Other trackers don't count here.
    bool AreAllTweensComplete() const;

    void StartAllTweens(bool startNestedTrackers);
    void StopAllTweens(OnComplete ownCallback = OnComplete::IsSkipped,
                       TweenedValue values = TweenedValue::StaysAsItIs,
                       OnComplete callbacks = OnComplete::IsSkipped);
    void CheckForCompletion();

private:
    void ReportCompletion();

    std::vector<Tweener> activeTweeners;
    std::vector<std::shared_ptr<KESTweenTracker>> nestedTweenTrackers;
};

} // namespace vorpex

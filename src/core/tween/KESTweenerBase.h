// What every tween has in common: time, delay, play style, easing and callbacks.
#pragma once

#include "core/containers/CallbackList.h"
#include "core/managers/KESIUpdatable.h"
#include "core/tween/TweenEasing.h"
#include "platform/base/Geometry.h"
#include "platform/scene/Clip.h"

#include <limits>
#include <memory>
#include <optional>
#include <utility>

namespace vorpex
{

enum class PlayStyle { Once, Loop, PingPong, PingPongOnce };
VORPEX_ENUM_NAMES(PlayStyle, Once, Loop, PingPong, PingPongOnce);

/// The last argument of every tweener's factory:
///     KESScaleTweener::GetPooledTween({1, 1, 1}, {2, 2, 1}, star, {.duration = 0.25f, .delay = 0.1f});
struct TweenSettings {
    std::optional<float> duration; // seconds; else 1, or the length of a clip
    float delay = 0;               // seconds
    TweenEasing easing = TweenEasing::Linear;
    Listener<> onComplete;
    PlayStyle style = PlayStyle::Once;
    Curve curve; // without keys: none
};

// How a tween ends that is stopped.
enum class TweenedValue { StaysAsItIs, JumpsToItsEnd };
enum class OnComplete { IsSkipped, IsCalled };

/// Turns game time into a factor from 0 to 1, eases it and hands it to the subclass, which writes a position,
/// a colour or a number into its target. Shared by its creator, the tween manager while it runs, and groups.
///
/// Callbacks of one run: onTweenBegan after the delay, onTweenCompleted after the last value, onTweenCleanup
/// when the manager lets go of it, one frame later (twice when a sequence stopped it).
class KESTweenerBase : public KESIUpdatable,
                       public TweenEasings,
                       public Referable,
                       public std::enable_shared_from_this<KESTweenerBase>
{
public:
    static constexpr float ENDLESS = std::numeric_limits<float>::max();

    /// Registers the tween with the tween manager. Without a delay, its first value is applied at once.
    void Start();
    /// Ends it and takes it from the tween manager.
    void Remove(TweenedValue value = TweenedValue::StaysAsItIs, OnComplete callback = OnComplete::IsSkipped);
    /// Ends it; the manager drops it in the next frame.
    void EndTween(TweenedValue value = TweenedValue::StaysAsItIs,
                  OnComplete callback = OnComplete::IsSkipped);
    /// Rewinds the tween and applies its first value at once. Start then runs it again.
    void Reset();
    /// Sets the direction and continues from the current factor. Doesn't register the tween with the manager.
    void Play(bool playForwards);
    void TogglePlayDirection();

    void SetSpeedMultiplier(float argSpeedTimeScale) { speedTimeScale = argSpeedTimeScale; }
    /// Moves the factor, clamped to 0..1.
    void SetCurrentTweenTime(float time, bool sampleTween);
    /// Eases this factor and writes its value.
    void SampleTween(float argTweenFactor, bool isFinished);

    /// Had its first update since it was started.
    bool TweenStarted() const { return tweenStarted; }
    bool TweenCompleted() const { return tweenCompleted; }
    /// Started or waiting to start, and not completed.
    bool TweenRunning() const;
    float TweenFactor() const { return tweenFactor; }
    /// Change of the factor per second; negative when it runs backwards.
    float TweenAmountPerDelta();

    PlayStyle style = PlayStyle::Once;
    TweenEasing easing = TweenEasing::Linear;
    Curve animationCurve;                         // with keys: shapes the eased value further
    float delay = 0;                              // seconds
    float duration = 1;                           // seconds; a change counts at once
    float runtimeLimit = ENDLESS;                 // seconds after which Loop and PingPong end
    std::function<float(float)> customEaseMethod; // in place of the easing
    /// The frame rate stays at its highest while this runs. Off for what repeats without end.
    bool blockFrameRateLimiter = true;

    CallbackList<> onTweenBegan;
    CallbackList<> onTweenCompleted;
    CallbackList<KESTweenerBase&> onTweenCleanup;
    CallbackList<> onChangeDirection;
    /// Replaces all completion callbacks, including those of sequences and trackers.
    void SetOnTweenCompleted(const Listener<>& onCompletedCallback);
    void ClearOnTweenCompleted() { onTweenCompleted.Clear(); }

    void DoUpdate(const KESTimeVals& timeVals) override;

    // For the manager, groups and kinds.

    /// A pooled tweener forgets its target and callbacks; any other can be started again.
    void TweenRemovedFromManager();
    virtual void ReturnToPool() {}
    virtual void CleanupTweenForReuse();
    void MarkAsPooled() { wasFetchedFromPool = true; }

protected:
    void Init(const TweenSettings& settings, float argRuntime = ENDLESS);
    /// Writes the eased factor's value; isFinished only for the last one.
    virtual void PerformTween(float argTweenFactor, bool isFinished) = 0;
    virtual bool IsTweenReadyToEnd() { return true; }

private:
    bool IsUnderWay() const { return tweenStarted && !tweenCompleted; }
    float ProgressIn(float seconds);
    /// Wraps a factor outside 0..1 according to the play style. Returns false when the run is over.
    bool WrapFactor();

    bool wasFetchedFromPool = false;
    float speedTimeScale = 1;
    float tweenFactor = 0;
    float tweenAmountPerDelta = 0;
    float lastKnownDuration = 0; // for which tweenAmountPerDelta was worked out
    float runtime = 0;
    float countdownDelayTime = 0;
    bool tweenStarted = false;
    bool tweenCompleted = false;
};

/// Removes the tweener, if there is one. The pointer is cleared first, so callbacks may put a new one there.
template <class Tweener>
void RemoveAndForget(std::shared_ptr<Tweener>& tweener, TweenedValue value = TweenedValue::StaysAsItIs,
                     OnComplete callback = OnComplete::IsSkipped)
{
    if (const auto removed = std::exchange(tweener, nullptr))
        removed->Remove(value, callback);
}

} // namespace vorpex

/*
 * Keeps the clock of a tween and turns it into values. DoUpdate scales the frame time, counts down
 * the delay, moves tweenFactor by a signed rate, lets WrapFactor apply the play style and then
 * either samples the factor or ends the run. SampleTween eases the factor and passes it to the
 * subclass. Callbacks may end the tween in the middle of an update, so its state is checked again
 * after them. Start and Remove need the tween to be owned by a shared_ptr.
 */
#include "core/tween/KESTweenerBase.h"

#include "core/tween/KESTweenManager.h"

#include <cmath>

namespace vorpex
{

void KESTweenerBase::Init(const TweenSettings& settings, float argRuntime)
{
    duration = settings.duration.value_or(1);
    delay = settings.delay;
    easing = settings.easing;
    style = settings.style;
    // Settings without keys leave the present curve in place; it is CleanupTweenForReuse that
    // empties it.
    if (!settings.curve.keys.empty())
        animationCurve = settings.curve;
    runtimeLimit = argRuntime;
    SetOnTweenCompleted(settings.onComplete);

    blockFrameRateLimiter = true;
    speedTimeScale = 1;
    tweenStarted = false;
    tweenCompleted = false;
    countdownDelayTime = 0;
    runtime = 0;
    // No longer matches a non-zero duration, which makes TweenAmountPerDelta work out the rate
    // again.
    lastKnownDuration = 0;
    tweenAmountPerDelta = 0;
    tweenFactor = 0;
}

void KESTweenerBase::Start()
{
    KESTweenManager::instance->StartTween(shared_from_this());
}

void KESTweenerBase::Remove(TweenedValue value, OnComplete callback)
{
    if (KESTweenManager::instance)
        KESTweenManager::instance->RemoveTweener(shared_from_this(), value, callback);
    else // the scene is being taken down
        EndTween(value, callback);
}

void KESTweenerBase::EndTween(TweenedValue value, OnComplete callback)
{
    if (tweenCompleted)
        return;
    tweenFactor = Clamp01(tweenFactor);
    if (value == TweenedValue::JumpsToItsEnd) {
        // The ping-pong styles finish where they began, so their last value is the one at 0.
        const bool endsAtStart = style == PlayStyle::PingPong || style == PlayStyle::PingPongOnce;
        SampleTween(endsAtStart ? 0 : 1, true);
    }
    // Set before the callbacks, so that they see a completed tween and a nested EndTween does
    // nothing.
    tweenCompleted = true;
    if (callback == OnComplete::IsCalled)
        onTweenCompleted(); // last: a callback may drop the last reference to this
}

void KESTweenerBase::Reset()
{
    tweenStarted = false;
    tweenCompleted = false;
    speedTimeScale = 1;
    // A tween that runs backwards begins at 1.
    tweenFactor = tweenAmountPerDelta < 0 ? 1 : 0;
    SampleTween(tweenFactor, false);
}

void KESTweenerBase::Play(bool playForwards)
{
    const float amount = std::fabs(TweenAmountPerDelta());
    // Only the sign changes. With a duration of 2 seconds the rate is 0.5, so playing backwards
    // from 0.4 takes 0.8 seconds.
    tweenAmountPerDelta = playForwards ? amount : -amount;
    tweenStarted = false;
    tweenCompleted = false;
    DoUpdate(KESTimeVals::ZERO);
}

void KESTweenerBase::TogglePlayDirection()
{
    const float amount = TweenAmountPerDelta();
    // At 0 there is nothing to go back to, so the tween runs forwards whatever its direction was.
    tweenAmountPerDelta = tweenFactor > 0 ? -amount : std::fabs(amount);
    tweenStarted = false;
    tweenCompleted = false;
}

void KESTweenerBase::SetCurrentTweenTime(float time, bool sampleTween)
{
    tweenFactor = Clamp01(time);
    if (sampleTween)
        SampleTween(tweenFactor, false);
}

void KESTweenerBase::SampleTween(float argTweenFactor, bool isFinished)
{
    float value = customEaseMethod ? customEaseMethod(argTweenFactor) : EaseValue(easing, argTweenFactor);
    // The curve is read at the eased value, not at the raw factor, so both shape the result.
    if (!animationCurve.keys.empty())
        value = animationCurve.Evaluate(value);
    PerformTween(value, isFinished);
}

bool KESTweenerBase::TweenRunning() const
{
    if (tweenCompleted)
        return false;
    return tweenStarted ||
           (KESTweenManager::instance && KESTweenManager::instance->IsTweenerWaitingToStart(
                                             std::const_pointer_cast<KESTweenerBase>(shared_from_this())));
}

float KESTweenerBase::TweenAmountPerDelta()
{
    if (duration != lastKnownDuration) {
        lastKnownDuration = duration;
        const float amount = std::fabs(1 / duration);
        // Keeps the direction when the duration changes: at 0.25 seconds the rate becomes 4, or -4
        // when running backwards.
        tweenAmountPerDelta = tweenAmountPerDelta < 0 ? -amount : amount;
    }
    return tweenAmountPerDelta;
}

void KESTweenerBase::SetOnTweenCompleted(const Listener<>& onCompletedCallback)
{
    onTweenCompleted.Clear();
    if (onCompletedCallback)
        onTweenCompleted += onCompletedCallback;
}

float KESTweenerBase::ProgressIn(float seconds)
{
    const float amount = TweenAmountPerDelta();
    // A duration of nothing takes the whole way in one step; its amount is infinite.
    return duration < 0.0001f ? std::copysign(1.0f, amount) : seconds * amount;
}

bool KESTweenerBase::WrapFactor()
{
    const auto turnTo = [this](float factor) {
        tweenFactor = factor;
        tweenAmountPerDelta = -TweenAmountPerDelta();
    };

    switch (style) {
    case PlayStyle::Once:
        break;
    case PlayStyle::Loop:
        if (tweenFactor > 1) {
            // Keeps the overshoot, so 1.3 goes on from 0.3. The runtime limit is checked only at
            // this point, so a pass that has begun is played to its end.
            tweenFactor -= std::floor(tweenFactor);
            return runtime < runtimeLimit;
        }
        return true;
    case PlayStyle::PingPong:
    case PlayStyle::PingPongOnce:
        if (tweenFactor > 1) {
            // Reflects the overshoot and reverses the rate: 1.2 becomes 0.8. Below 0 it works the
            // same way, and -0.3 becomes 0.3.
            turnTo(std::floor(tweenFactor) - tweenFactor + 1);
            onChangeDirection();
        }
        if (style == PlayStyle::PingPongOnce)
            break;
        if (tweenFactor < 0) {
            turnTo(-tweenFactor - std::floor(-tweenFactor));
            if (runtime >= runtimeLimit)
                return false;
            onChangeDirection();
        }
        return true;
    }
    // PingPongOnce gets here after its turn with a factor back in range and goes on until it falls
    // below 0. Exactly 0 or 1 still counts as running, except with a duration of 0, which ends at
    // once.
    return duration != 0 && tweenFactor >= 0 && tweenFactor <= 1;
}

void KESTweenerBase::DoUpdate(const KESTimeVals& timeVals)
{
    float seconds = timeVals.deltaGameTime * speedTimeScale;
    runtime += seconds;
    if (tweenCompleted)
        return;

    if (!tweenStarted) {
        tweenStarted = true;
        countdownDelayTime = 0;
        if (delay <= 0)
            onTweenBegan();
        seconds = 0; // the time before the first update belongs to nobody
    }
    if (countdownDelayTime < delay) {
        countdownDelayTime += seconds;
        if (countdownDelayTime < delay)
            return;
        // Time beyond the delay isn't lost. With a delay of 0.1 and 0.12 seconds counted, the
        // tween begins 0.02 seconds in. The speed multiplier has scaled the delay as well.
        tweenFactor += ProgressIn(countdownDelayTime - delay);
        onTweenBegan();
    } else {
        tweenFactor += ProgressIn(seconds);
    }

    // Whoever heard that it began or turned may have ended it, alone or with its sequence.
    if (!IsUnderWay())
        return;
    const bool goesOn = WrapFactor();
    if (!IsUnderWay())
        return;
    // A subclass that isn't ready keeps the run open, and the question comes up again in the next
    // update.
    if (!goesOn && IsTweenReadyToEnd())
        EndTween(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
    else
        SampleTween(tweenFactor, false);
}

void KESTweenerBase::TweenRemovedFromManager()
{
    // A tween that isn't pooled keeps its callbacks and settings, so its owner can start it again.
    if (wasFetchedFromPool)
        CleanupTweenForReuse();
    else
        onTweenCleanup(*this);
}

void KESTweenerBase::CleanupTweenForReuse()
{
    // Called while the state is still intact, since listeners may ask whether the tween had
    // started; the lists are cleared only afterwards.
    onTweenCleanup(*this);
    tweenStarted = false;
    tweenCompleted = false;
    animationCurve = {};
    customEaseMethod = nullptr;
    speedTimeScale = 1;
    onTweenBegan.Clear();
    onTweenCompleted.Clear();
    onTweenCleanup.Clear();
    onChangeDirection.Clear();
}

} // namespace vorpex

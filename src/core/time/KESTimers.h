// Delays and repeats in game time or frames, each with one callback at its end.
#pragma once

#include "core/managers/KESIUpdatable.h"
#include "platform/base/Listener.h"

#include <concepts>
#include <memory>
#include <type_traits>

namespace vorpex
{

class KESTimerBase;
class KESTimerCallback;

/// True when these arguments can construct a listener that takes the timer.
template <class... Parts>
concept TimerListenerParts = (!std::same_as<std::remove_cvref_t<Parts>, KESTimerCallback> && ...) &&
                             std::constructible_from<Listener<KESTimerBase&>, Parts...>;

/// Constructed like a Listener. The callback takes the timer or no argument, and is skipped when its owner is
/// gone.
class KESTimerCallback
{
public:
    KESTimerCallback() = default;
    template <class... Parts>
        requires(sizeof...(Parts) > 0 && TimerListenerParts<Parts...>)
    KESTimerCallback(Parts&&... parts) : withTimer(std::forward<Parts>(parts)...)
    {
    }
    template <class... Parts>
        requires(sizeof...(Parts) > 0 && !TimerListenerParts<Parts...> &&
                 std::constructible_from<Listener<>, Parts...>)
    KESTimerCallback(Parts&&... parts) : plain(std::forward<Parts>(parts)...)
    {
    }
    void operator()(KESTimerBase& timer) const
    {
        withTimer(timer);
        plain();
    }

private:
    Listener<KESTimerBase&> withTimer;
    Listener<> plain;
};

/// Held by its maker and, while it runs, by the KESTimerManager.
///     std::make_shared<KESCountdownTimer>(2.0f, Bind<&Shop::Close>(*this))->Start();
class KESTimerBase : public KESIUpdatable, public std::enable_shared_from_this<KESTimerBase>
{
public:
    using OnTimerCompleteCallback = KESTimerCallback;
    enum class States { NotStarted, Running, Paused, Stop };

    float targetTime = 0; // seconds: a countdown's length, a count-up's end, or an interval
    float time = 0;       // left for a countdown, passed for the others
    States currentState = States::NotStarted;

    /// The first tick comes in the next frame. Resumes a paused timer; to restart a stopped one, call
    /// SetTimerState(NotStarted) first.
    std::shared_ptr<KESTimerBase> Start();
    /// Stops without calling the callback.
    void Stop() { currentState = States::Stop; }
    void StopAndCallCompleteDelegate();
    void Pause();
    void Resume();
    void SetTimerState(States state) { currentState = state; }
    virtual void SetTime(float argTime) { time = argTime; }
    virtual void SetTargetTime(float argTime) { targetTime = argTime; }
    /// Called when the manager takes over a new or reset timer.
    virtual void HandleStarted() {}

protected:
    KESTimerBase(float argTargetTime, float startingTime, OnTimerCompleteCallback onComplete)
        : targetTime(argTargetTime), time(startingTime), delOnComplete(std::move(onComplete))
    {
    }
    /// Stops the timer before calling the callback, so that the callback may restart it.
    void Complete();
    void CallCompleteDelegate();

    OnTimerCompleteCallback delOnComplete;
};

class KESCountdownTimer : public KESTimerBase
{
public:
    explicit KESCountdownTimer(float startingSeconds, OnTimerCompleteCallback onComplete = {})
        : KESTimerBase(0, startingSeconds, std::move(onComplete))
    {
    }
    void DoUpdate(const KESTimeVals& timeVals) override;
};

class KESCountupTimer : public KESTimerBase
{
public:
    static constexpr float INFINITE_COUNT_UP_TIME = -1;
    KESCountupTimer(float targetSeconds, float startingSeconds, OnTimerCompleteCallback onComplete = {})
        : KESTimerBase(targetSeconds, startingSeconds, std::move(onComplete))
    {
    }
    void DoUpdate(const KESTimeVals& timeVals) override;
};

/// Completes in its n-th tick.
class KESFrameTimer : public KESTimerBase
{
public:
    explicit KESFrameTimer(int numberOfFrames, OnTimerCompleteCallback onComplete = {});
    void DoUpdate(const KESTimeVals& timeVals) override;
    void HandleStarted() override { currentNumberOfFrames = 0; }

private:
    int targetNumberOfFrames;
    int currentNumberOfFrames = 0;
};

/// Calls every so many seconds until stopped, catching up when a frame was longer. An interval of 0 or less
/// calls once a frame.
class KESIntervalTimer : public KESTimerBase
{
public:
    explicit KESIntervalTimer(float intervalSeconds, OnTimerCompleteCallback onComplete = {})
        : KESTimerBase(intervalSeconds, 0, std::move(onComplete)), nextIntervalTime(intervalSeconds)
    {
    }
    void DoUpdate(const KESTimeVals& timeVals) override;
    /// The next call is a whole interval away.
    void SetTime(float argTime) override;
    void HandleStarted() override { nextIntervalTime = time + targetTime; }

private:
    float nextIntervalTime;
};

/// Advances only when told to, for tests.
class KESMockTimer : public KESTimerBase
{
public:
    explicit KESMockTimer(float startingSeconds) : KESTimerBase(-1, startingSeconds, {}) {}
    void AddTime(float delta) { time += delta; }
    void DoUpdate(const KESTimeVals&) override {}
};

} // namespace vorpex

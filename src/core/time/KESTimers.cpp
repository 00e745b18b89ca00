/*
 * Moves timers through their states and decides in each tick whether to call back. Start hands a
 * new timer to the KESTimerManager, whose updates call DoUpdate while the state is Running.
 * Countdown, count-up and frame timers end through Complete, which stops them; an interval timer
 * calls back and keeps running.
 */
#include "core/time/KESTimers.h"

#include "core/containers/KESLogger.h"
#include "core/time/KESTimerManager.h"
#include "platform/scene/World.h"

namespace vorpex
{

std::shared_ptr<KESTimerBase> KESTimerBase::Start()
{
    const std::shared_ptr<KESTimerBase> self = shared_from_this();
    if (currentState == States::Paused)
        currentState = States::Running;
    else if (currentState == States::NotStarted && KESTimerManager::instance)
        KESTimerManager::instance->StartTimer(self);
    else if (currentState == States::NotStarted)
        KESLogger::LogError("A timer was started before there is a KESTimerManager.");
    return self;
}

void KESTimerBase::Pause()
{
    // A timer that the manager has not yet taken over is still NotStarted, so pausing it has no
    // effect.
    if (currentState == States::Running)
        currentState = States::Paused;
}

void KESTimerBase::Resume()
{
    if (currentState == States::Paused)
        currentState = States::Running;
}

void KESTimerBase::StopAndCallCompleteDelegate()
{
    Complete();
}

void KESTimerBase::Complete()
{
    currentState = States::Stop;
    CallCompleteDelegate();
}

void KESTimerBase::CallCompleteDelegate()
{
    // The callback may drop the last reference to this timer, or give it another callback.
    const std::shared_ptr<KESTimerBase> self = weak_from_this().lock();
    const OnTimerCompleteCallback callback = delOnComplete;
    callback(*this);
}

void KESCountdownTimer::DoUpdate(const KESTimeVals& timeVals)
{
    time -= timeVals.deltaGameTime;
    if (time > 0)
        return;
    // With 0.05 s left, a tick of 0.1 s ends at 0, not -0.05. A restart needs SetTime first, or
    // its first tick completes it again.
    time = 0;
    Complete();
}

void KESCountupTimer::DoUpdate(const KESTimeVals& timeVals)
{
    time += timeVals.deltaGameTime;
    if (targetTime == INFINITE_COUNT_UP_TIME || time < targetTime)
        return;
    time = targetTime;
    Complete();
}

// targetTime is only an estimate here, 30 frames of 0.02 s giving 0.6 s; the tick count decides
// the end.
KESFrameTimer::KESFrameTimer(int numberOfFrames, OnTimerCompleteCallback onComplete)
    : KESTimerBase(World::Exists() ? World::Current().Time().smoothedSeconds * numberOfFrames : 0, 0,
                   std::move(onComplete)),
      targetNumberOfFrames(numberOfFrames)
{
}

void KESFrameTimer::DoUpdate(const KESTimeVals&)
{
    if (++currentNumberOfFrames < targetNumberOfFrames)
        return;
    currentNumberOfFrames = targetNumberOfFrames;
    Complete();
}

void KESIntervalTimer::SetTime(float argTime)
{
    time = argTime;
    nextIntervalTime = time + targetTime;
}

void KESIntervalTimer::DoUpdate(const KESTimeVals& timeVals)
{
    time += timeVals.deltaGameTime;
    // The callback may change the time and the interval, or stop the timer; calls that are due still come.
    while (time >= nextIntervalTime) {
        // Read before the callback, which may change the interval. In this case nextIntervalTime
        // equals time, so the loop must be left or its condition would stay true.
        const bool callsOnceATick = targetTime <= 0;
        // Moved on before the callback, so that a SetTime in it stands. With interval 1, a tick
        // from 0.9 to 3.4 calls for 1, 2 and 3 and leaves 4.
        nextIntervalTime = callsOnceATick ? time : nextIntervalTime + targetTime;
        CallCompleteDelegate();
        if (callsOnceATick || targetTime <= 0)
            return;
    }
}

} // namespace vorpex

/*
 * Collects started timers and advances the running ones once per DoUpdate. StartTimer only queues
 * a timer; the next update takes it over, drops timers found stopped in the update before, then
 * ticks the rest. Callbacks can therefore start and stop timers without changing managedTimers
 * while it is walked.
 */
#include "core/time/KESTimerManager.h"

#include "platform/base/Ranges.h"

namespace vorpex
{

VORPEX_COMPONENT(KESTimerManager);

void KESTimerManager::StartTimer(const std::shared_ptr<KESTimerBase>& timer)
{
    if (!Contains(timersToAdd, timer))
        timersToAdd.push_back(timer);
}

void KESTimerManager::StartCountdownTimer(float startingSeconds,
                                          KESTimerBase::OnTimerCompleteCallback onComplete)
{
    StartTimer(std::make_shared<KESCountdownTimer>(startingSeconds, std::move(onComplete)));
}

void KESTimerManager::StartCountupTimer(float targetSeconds, KESTimerBase::OnTimerCompleteCallback onComplete)
{
    StartTimer(std::make_shared<KESCountupTimer>(targetSeconds, 0, std::move(onComplete)));
}

// The manager holds the only reference at first, but a callback that takes the timer can still
// stop it.
void KESTimerManager::StartIntervalTimer(float intervalSeconds,
                                         KESTimerBase::OnTimerCompleteCallback onComplete)
{
    StartTimer(std::make_shared<KESIntervalTimer>(intervalSeconds, std::move(onComplete)));
}

void KESTimerManager::StartFrameTimer(int numberOfFrames, KESTimerBase::OnTimerCompleteCallback onComplete)
{
    StartTimer(std::make_shared<KESFrameTimer>(numberOfFrames, std::move(onComplete)));
}

void KESTimerManager::DoUpdate(const KESTimeVals& timeVals)
{
    using States = KESTimerBase::States;
    for (const auto& timer : timersToAdd) {
        if (timer->currentState == States::Stop)
            continue;
        if (!Contains(managedTimers, timer))
            managedTimers.push_back(timer);
        // A timer that is already running keeps its progress; only a new or reset one goes through
        // HandleStarted.
        if (timer->currentState == States::NotStarted) {
            timer->currentState = States::Running;
            timer->HandleStarted();
        }
    }
    timersToAdd.clear();

    // A timer that was restarted since it was found stopped goes on.
    for (const auto& timer : timersToRemove)
        if (timer->currentState == States::Stop)
            std::erase(managedTimers, timer);
    timersToRemove.clear();

    // A timer that completes in update 10 is listed in 11 and erased in 12, unless it has been
    // restarted by then.
    for (const auto& timer : managedTimers) {
        if (timer->currentState == States::Stop)
            timersToRemove.push_back(timer);
        if (timer->currentState != States::Running)
            continue;
        // One failing callback must not keep the timers after it from ticking in this frame.
        try {
            timer->DoUpdate(timeVals);
        } catch (const std::exception& exception) {
            KESLogger::LogExceptionWithDetails("KESTimerManager", "Exception in a timer's callback",
                                               exception);
        }
    }
}

} // namespace vorpex

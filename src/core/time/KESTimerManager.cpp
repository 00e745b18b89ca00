#include "core/time/KESTimerManager.h"

#include "platform/base/Ranges.h"

namespace vorpex
{

namespace
{

VORPEX_COMPONENT(KESTimerManager);

} // namespace

void KESTimerManager::StartTimer(const std::shared_ptr<KESTimerBase>& argTimer)
{
    if (!Contains(timersToAdd, argTimer))
        timersToAdd.push_back(argTimer);
}

void KESTimerManager::StartCountdownTimer(float argStartingSeconds,
                                          KESTimerBase::OnTimerCompleteCallback argOnComplete)
{
    StartTimer(std::make_shared<KESCountdownTimer>(argStartingSeconds, std::move(argOnComplete)));
}

void KESTimerManager::StartCountupTimer(float argTargetSeconds,
                                        KESTimerBase::OnTimerCompleteCallback argOnComplete)
{
    StartTimer(std::make_shared<KESCountupTimer>(argTargetSeconds, 0, std::move(argOnComplete)));
}

void KESTimerManager::StartIntervalTimer(float argIntervalSeconds,
                                         KESTimerBase::OnTimerCompleteCallback argOnComplete)
{
    StartTimer(std::make_shared<KESIntervalTimer>(argIntervalSeconds, std::move(argOnComplete)));
}

void KESTimerManager::StartFrameTimer(int argNumberOfFrames,
                                      KESTimerBase::OnTimerCompleteCallback argOnComplete)
{
    StartTimer(std::make_shared<KESFrameTimer>(argNumberOfFrames, std::move(argOnComplete)));
}

void KESTimerManager::DoUpdate(const KESTimeVals& timeVals)
{
    using States = KESTimerBase::States;
    for (const auto& timer : timersToAdd) {
        if (timer->currentState == States::Stop)
            continue;
        if (!Contains(managedTimers, timer))
            managedTimers.push_back(timer);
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

    for (const auto& timer : managedTimers) {
        if (timer->currentState == States::Stop)
            timersToRemove.push_back(timer);
        if (timer->currentState != States::Running)
            continue;
        try {
            timer->DoUpdate(timeVals);
        } catch (const std::exception& exception) {
            KESLogger::LogExceptionWithDetails("KESTimerManager", "Exception in a timer's callback",
                                               exception);
        }
    }
}

} // namespace vorpex

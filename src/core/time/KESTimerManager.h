// Advances every running timer once a frame, before all other managers.
#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "core/time/KESTimers.h"

#include <vector>

namespace vorpex
{

/// Timers are added and removed between frames, so callbacks may safely start and stop any timer.
class KESTimerManager : public KESSingletonManagerBehaviour<KESTimerManager>
{
public:
    void StartTimer(const std::shared_ptr<KESTimerBase>& argTimer);

    // Shortcuts for timers that never need to be stopped.
    void StartCountdownTimer(float argStartingSeconds, KESTimerBase::OnTimerCompleteCallback argOnComplete);
    void StartCountupTimer(float argTargetSeconds, KESTimerBase::OnTimerCompleteCallback argOnComplete);
    void StartIntervalTimer(float argIntervalSeconds, KESTimerBase::OnTimerCompleteCallback argOnComplete);
    void StartFrameTimer(int argNumberOfFrames, KESTimerBase::OnTimerCompleteCallback argOnComplete);

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    using Timers = std::vector<std::shared_ptr<KESTimerBase>>;
    Timers managedTimers;
    Timers timersToAdd;
    Timers timersToRemove; // found stopped in the last frame
};

} // namespace vorpex

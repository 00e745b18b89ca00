#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "core/time/KESTimers.h"

#include <vector>

namespace vorpex
{

/// Advances every running timer once a frame, before all other managers. Timers are added and removed between
/// frames, so callbacks may safely start and stop any timer.
class KESTimerManager : public KESSingletonManagerBehaviour<KESTimerManager>
{
public:
    void StartTimer(const std::shared_ptr<KESTimerBase>& timer);

    // Shortcuts for timers that never need to be stopped.
    void StartCountdownTimer(float startingSeconds, KESTimerBase::OnTimerCompleteCallback onComplete);
    void StartCountupTimer(float targetSeconds, KESTimerBase::OnTimerCompleteCallback onComplete);
    void StartIntervalTimer(float intervalSeconds, KESTimerBase::OnTimerCompleteCallback onComplete);
    void StartFrameTimer(int numberOfFrames, KESTimerBase::OnTimerCompleteCallback onComplete);

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    using Timers = std::vector<std::shared_ptr<KESTimerBase>>;
    Timers managedTimers;
    Timers timersToAdd;
    Timers timersToRemove; // found stopped in the last frame
};

} // namespace vorpex

// Advances every running timer once a frame, before all other managers.
#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "core/time/KESTimers.h"

#include <vector>

namespace vorpex
{

/// Timers come and go between the ticks of two frames, so callbacks may start and stop any of them.
class KESTimerManager : public KESSingletonManagerBehaviour<KESTimerManager>
{
public:
    void StartTimer(const std::shared_ptr<KESTimerBase>& argTimer);

    // For those who never need to stop what they start.
    void StartCountdownTimer(float argStartingSeconds, KESTimerBase::OnTimerCompleteCallback argOnComplete);
    void StartCountupTimer(float argTargetSeconds, KESTimerBase::OnTimerCompleteCallback argOnComplete);
    void StartIntervalTimer(float argIntervalSeconds, KESTimerBase::OnTimerCompleteCallback argOnComplete);
    void StartFrameTimer(int argNumberOfFrames, KESTimerBase::OnTimerCompleteCallback argOnComplete);

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals& timeVals) override;
    void LoadMyData(KESIStorageReader&) override {}
    void SaveMyData(KESIStorageWriter&) override {}

private:
    using Timers = std::vector<std::shared_ptr<KESTimerBase>>;
    Timers managedTimers;
    Timers timersToAdd;
    Timers timersToRemove; // found stopped in the last frame
};

} // namespace vorpex

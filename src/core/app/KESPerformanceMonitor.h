#pragma once

#include "core/app/KESFrameRateLimiter.h"
#include "core/managers/KESISaveable.h"
#include "platform/base/DateTime.h"

namespace vorpex
{

/// Reports once a run when frames take much longer than they did at first. Measures only at the top frame
/// rate, while no advertisement and no popup shows. Switched on by ad params.
class KESPerformanceMonitor : public KESISaveable, public Referable
{
public:
    explicit KESPerformanceMonitor(KESFrameRateLimiter& argFrameRateLimiter);

    KESEvent<> OnDevicePerformanceLow;

    void OnAdParamsReady();
    void ListSaved(Saved& save) override;
    void LoadMyData(KESIStorageReader& reader) override;

private:
    static constexpr int NUM_FRAMES_TO_SKIP = 2;
    static constexpr int IDEAL_FPS_VALUE = 60;

    void HandleLimiterUpdate(const KESTimeVals& timeVals);
    void HandleStepDown() { framesLeftToSkip = NUM_FRAMES_TO_SKIP; }
    void MeasureFrame(float seconds);

    KESFrameRateLimiter& frameRateLimiter;
    bool badPerformanceTrackingIsOn = false;
    int gracePeriod = 0;       // seconds since the start
    int rollingWindowTime = 0; // seconds of ideal frames
    float percentThreshold = 0;
    int framesLeftToSkip = 0;
    int framesCounted = 0;
    float deltaTimeRollingAverage = 0;
    float deltaTimeBaseline = 0;
    bool hasLoggedBadPerformanceToday = false;
    DateTime lastBadPerformanceDateTime;
};

} // namespace vorpex

/*
 * Compares a running average of frame times with an early baseline and triggers an event once
 * frames have become much slower. The limiter's update event drives it, so nothing is measured
 * while the limiter is paused. MeasureFrame first fills its window, then fixes the baseline, then
 * compares. Nothing starts until OnAdParamsReady has switched tracking on, and the saved date
 * prevents a second report on the same day.
 */
#include "core/app/KESPerformanceMonitor.h"

#include "core/managers/Saved.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESDateTime.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Numbers.h"
#include "platform/scene/World.h"
#include "platform/services/Services.h"

namespace vorpex
{

KESPerformanceMonitor::KESPerformanceMonitor(KESFrameRateLimiter& argFrameRateLimiter)
    : frameRateLimiter(argFrameRateLimiter)
{
    frameRateLimiter.OnFrameRateLimiterUpdateStart +=
        Bind<&KESPerformanceMonitor::HandleLimiterUpdate>(*this);
    frameRateLimiter.OnFrameRateLimiterStepDown += Bind<&KESPerformanceMonitor::HandleStepDown>(*this);
}

void KESPerformanceMonitor::OnAdParamsReady()
{
    badPerformanceTrackingIsOn = KESAdParams::GetBool("bad_performance_tracking", false);
    gracePeriod = KESAdParams::GetInt("bad_performance_grace_period", 30);
    rollingWindowTime = KESAdParams::GetInt("bad_performance_rolling_window_time", 30);
    const std::string threshold = KESAdParams::GetString("bad_performance_percent_threshold", "0.5");
    percentThreshold = static_cast<float>(ParseReal(threshold).value_or(0.5));
}

void KESPerformanceMonitor::HandleLimiterUpdate(const KESTimeVals& timeVals)
{
    const bool isCheckDue = badPerformanceTrackingIsOn && !hasLoggedBadPerformanceToday &&
                            frameRateLimiter.IsAtTopRate() && !Services::Current().ads->IsShowing() &&
                            World::Current().Time().sinceStart > gracePeriod &&
                            !(KESUIManager::instance && KESUIManager::instance->IsViewDisplayed());
    if (!isCheckDue)
        return;
    // HandleStepDown sets this to 2. The first two frames back at the top rate are skipped, as
    // their times may still stem from the lower one.
    if (framesLeftToSkip > 0)
        --framesLeftToSkip;
    else
        MeasureFrame(timeVals.deltaRealTime);
}

void KESPerformanceMonitor::MeasureFrame(float seconds)
{
    const auto count = static_cast<float>(framesCounted);
    // Whole-number division: for a window of 30 seconds this branch takes 1800 frames, as 1799 /
    // 60 is still 29.
    if (framesCounted / IDEAL_FPS_VALUE < rollingWindowTime) {
        deltaTimeRollingAverage = (seconds + deltaTimeRollingAverage * count) / (count + 1);
        ++framesCounted;
        return;
    }
    // The count now stays fixed, so each new frame weighs 1/count and older ones fade out. The
    // test avoids a division by zero when the window is 0.
    if (framesCounted > 0)
        deltaTimeRollingAverage = (seconds + deltaTimeRollingAverage * (count - 1)) / count;
    // Zero means that no baseline is set. The first frame after the window sets it, and later ones
    // are compared: at 0.5, a baseline of 0.016 needs an average above 0.032.
    if (deltaTimeBaseline <= 0) {
        deltaTimeBaseline = deltaTimeRollingAverage;
    } else if (deltaTimeRollingAverage * percentThreshold > deltaTimeBaseline) {
        hasLoggedBadPerformanceToday = true;
        lastBadPerformanceDateTime = KESDateTime::Now();
        OnDevicePerformanceLow.Trigger();
    }
}

void KESPerformanceMonitor::ListSaved(Saved& save)
{
    save("last_bad_performance_date", lastBadPerformanceDateTime);
}

void KESPerformanceMonitor::LoadMyData(KESIStorageReader& reader)
{
    KESISaveable::LoadMyData(reader);
    // Needs the loaded date, so it must follow the base class call.
    hasLoggedBadPerformanceToday = lastBadPerformanceDateTime.Date() == KESDateTime::Today();
}

} // namespace vorpex

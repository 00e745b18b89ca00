/*
 * Lowers the target frame rate in steps while the game is idle and restores the top rate on
 * demand. DoUpdate drains timerCount, and once it is used up and no blocker objects, it enters the
 * second step and later the deeper ones. ResetTimer leads back to the first step. A separate
 * tracker measures the rate that is really reached.
 */
#include "core/app/KESFrameRateLimiter.h"

#include "core/remote/KESAdParams.h"
#include "platform/program/FrameLoop.h"

#include <algorithm>

namespace vorpex
{

KESEvent<> KESFrameRateLimiter::OnFrameRateLimiterStarted;
KESEvent<> KESFrameRateLimiter::OnFrameRateLimiterStopped;

KESFrameRateLimiter::KESFrameRateLimiter(std::vector<Step> timeFrameRateSteps)
    : timeFramerateSteps(std::move(timeFrameRateSteps))
{
    ResetTimer(0);
}

void KESFrameRateLimiter::ResetTimer(float timeToAddToTimer)
{
    EnterStep(0);
    // Never shortens the time left: with 4 seconds to go, adding 2 leaves 4, and adding 25 gives
    // 10. After 7 idle seconds, adding 0 turns -7 into 0, so idling counts from the start again.
    timerCount = std::max(timerCount, std::min(timeToAddToTimer, MAX_TIMER_DURATION));
}

void KESFrameRateLimiter::EnterStep(std::size_t index)
{
    currentFramerateIndex = index;
    SetFrameRate(Steps()[index].framesPerSecond);
}

void KESFrameRateLimiter::SetFrameRate(int newFrameRate)
{
    if (newFrameRate == FrameLoop::TargetFrameRate())
        return;
    // Rates from 1 to 59 count as limiting. The events come before the change, so listeners still
    // read the old target rate.
    if (newFrameRate < 1 || newFrameRate > 59)
        OnFrameRateLimiterStopped.Trigger();
    else
        OnFrameRateLimiterStarted.Trigger();
    FrameLoop::SetTargetFrameRate(newFrameRate);
}

void KESFrameRateLimiter::ResetAndPause()
{
    ResetTimer(0);
    Pause();
}

bool KESFrameRateLimiter::AreFrameRateBlockersEnabled() const
{
    return std::ranges::any_of(frameRateLimiterBlockers, [](const Blocker& blocker) {
        // The orphan test comes first, because the query calls through a plain reference to an
        // object that may be gone.
        return !blocker.identity.IsOrphan() && blocker.query();
    });
}

bool KESFrameRateLimiter::HasBlocker(const Listener<>& identity) const
{
    return std::ranges::find(frameRateLimiterBlockers, identity, &Blocker::identity) !=
           frameRateLimiterBlockers.end();
}

void KESFrameRateLimiter::RemoveBlocker(const Listener<>& identity)
{
    std::erase_if(frameRateLimiterBlockers, [&identity](const Blocker& blocker) {
        return blocker.identity == identity || blocker.identity.IsOrphan();
    });
}

void KESFrameRateLimiter::DoFirstUpdate()
{
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&KESFrameRateLimiter::HandleAdParamsReady>(*this));
}

void KESFrameRateLimiter::HandleAdParamsReady()
{
    // Changes the shared defaults, so a limiter with its own steps keeps its rates. One that is
    // already in this step takes the new rate when it next enters it.
    Step& idle = defaultFramerateSteps[1];
    const int rate = KESAdParams::GetInt(MIN_FPS_TARGET_KEY, idle.framesPerSecond);
    if (rate >= FPS_TARGET_MIN && rate <= FPS_TARGET_MAX)
        idle.framesPerSecond = rate;
}

void KESFrameRateLimiter::DoUpdate(const KESTimeVals& timeVals)
{
    if (isPaused)
        return;
    timerCount -= timeVals.deltaGameTime;
    // Comes before the timer is tested, so a listener that calls ResetTimer still prevents a step
    // down in this frame.
    OnFrameRateLimiterUpdateStart.Trigger(timeVals);
    if (timerCount > 0)
        return;

    if (AreFrameRateBlockersEnabled()) {
        if (!frameRateLimiterBlocked)
            EnterStep(0);
        frameRateLimiterBlocked = true;
        return;
    }
    frameRateLimiterBlocked = false;
    if (currentFramerateIndex == 0) {
        EnterStep(1);
        OnFrameRateLimiterStepDown.Trigger();
        return;
    }
    const std::vector<Step>& steps = Steps();
    if (steps.size() == 2 || currentFramerateIndex == steps.size() - 1)
        return;
    std::size_t index = currentFramerateIndex;
    // The seconds must ascend, since the search ends at the first step not yet due. With steps at
    // 20 and 60 seconds, a timer of -25 selects the one at 20.
    for (std::size_t i = 2; i < steps.size() && -timerCount >= static_cast<float>(steps[i].seconds); ++i)
        index = i;
    EnterStep(index);
}

void KESFrameRateTracker::DoUpdate(const KESTimeVals& timeVals)
{
    ++fpsFrameCount;
    fpsDeltaTime += timeVals.deltaRealTime;
    if (fpsDeltaTime < 1)
        return;
    // Divides by the time really elapsed, which is a little over a second: 61 frames in 1.02
    // seconds give about 59.8.
    fps = static_cast<float>(fpsFrameCount) / fpsDeltaTime;
    fpsFrameCount = 0;
    fpsDeltaTime = 0;
}

} // namespace vorpex

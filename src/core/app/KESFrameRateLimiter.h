// Saves power: the top frame rate only while the player touches the screen or something moves.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESIUpdatable.h"

#include <functional>
#include <vector>

namespace vorpex
{

class KESFrameRateLimiter : public KESIUpdatable, public Referable
{
public:
    /// A frame rate, and the idle seconds after which it applies (the time counts from the third step on).
    struct Step {
        int seconds;
        int framesPerSecond;
    };
    static inline std::vector<Step> defaultFramerateSteps{{0, 60}, {0, 30}};
    static constexpr const char* MIN_FPS_TARGET_KEY = "minFpsTarget";
    static constexpr int FPS_TARGET_MIN = 10;
    static constexpr int FPS_TARGET_MAX = 60;
    static constexpr float MAX_TIMER_DURATION = 10;

    /// With fewer than two steps, the current default steps are used.
    explicit KESFrameRateLimiter(std::vector<Step> timeFrameRateSteps = {});

    static KESEvent<> OnFrameRateLimiterStarted; // a limiting rate was set
    static KESEvent<> OnFrameRateLimiterStopped;
    KESEvent<const KESTimeVals&> OnFrameRateLimiterUpdateStart;
    KESEvent<> OnFrameRateLimiterStepDown; // from the top rate

    /// Back to the top rate for at least so many seconds, at most ten.
    void ResetTimer(float timeToAddToTimer);
    static void SetFrameRate(int newFrameRate);

    /// While any of these answers true, the top rate holds:
    /// `limiter.AddFrameRateLimiterBlocker<&LevelMap::IsScrolling>(*this);`
    template <auto Query, class Object> void AddFrameRateLimiterBlocker(Object& object)
    {
        const Listener<> identity = Bind<Query>(object);
        if (!HasBlocker(identity))
            frameRateLimiterBlockers.push_back({identity, [&object] { return (object.*Query)(); }});
    }
    template <auto Query, class Object> void RemoveFrameRateLimiterBlocker(Object& object)
    {
        RemoveBlocker(Bind<Query>(object));
    }
    bool AreFrameRateBlockersEnabled() const;
    bool ShouldBeBlocked() const { return AreFrameRateBlockersEnabled(); }
    bool IsBlocked() const { return frameRateLimiterBlocked || timerCount > 0; }
    bool IsAtTopRate() const { return currentFramerateIndex == 0; }

    void Pause() { isPaused = true; }
    void Resume() { isPaused = false; }
    void ResetAndPause();

    /// Waits for the ad params, which may set the second default step's rate.
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    struct Blocker {
        Listener<> identity;
        std::function<bool()> query;
    };
    bool HasBlocker(const Listener<>& identity) const;
    void RemoveBlocker(const Listener<>& identity);
    void HandleAdParamsReady();
    void EnterStep(std::size_t index);
    const std::vector<Step>& Steps() const
    {
        return timeFramerateSteps.size() < 2 ? defaultFramerateSteps : timeFramerateSteps;
    }

    std::vector<Step> timeFramerateSteps;
    std::size_t currentFramerateIndex = 0;
    float timerCount = 0; // seconds left at the top rate; negative: seconds idle
    bool isPaused = false;
    std::vector<Blocker> frameRateLimiterBlockers;
    bool frameRateLimiterBlocked = false;
};

/// Counts frames and publishes once a second.
class KESFrameRateTracker : public KESIUpdatable
{
public:
    float fps = 0; // 0 in the first second
    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    int fpsFrameCount = 0;
    float fpsDeltaTime = 0;
};

} // namespace vorpex

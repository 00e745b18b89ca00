/*
 * Feeds made-up frame times to the limiter and checks two things that depend on them: the target
 * frame rate, which steps down as idle time grows, and the report of a device too slow for the ad
 * params. The monitor gets its frames through the limiter's DoUpdate. It measures once the params
 * have arrived and a grace period has passed in the world.
 */
#include "core/app/KESFrameRateLimiter.h"
#include "core/app/KESPerformanceMonitor.h"
#include "core/remote/KESAdParams.h"
#include "platform/device/MainThread.h"
#include "platform/device/Settings.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/World.h"
#include "platform/services/Services.h"
#include "support/AdParams.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(FrameRates, FallWhileNothingHappens)
{
    struct Mover : Referable {
        bool moves = false;
        bool IsMoving() const { return moves; }
    } mover;
    // After ResetTimer(1) the first step holds for one second, then 30 applies, and 15 follows
    // when five more seconds have gone: the rate is still 30 at second 5 and 15 at second 6.
    KESFrameRateLimiter limiter({{0, 60}, {0, 30}, {5, 15}});
    limiter.AddFrameRateLimiterBlocker<&Mover::IsMoving>(mover);
    limiter.AddFrameRateLimiterBlocker<&Mover::IsMoving>(mover);
    limiter.ResetTimer(1);
    const auto rateAfter = [&](int seconds) {
        for (int i = 0; i < seconds * 4; ++i)
            limiter.DoUpdate({0.25f, 0.25f});
        return FrameLoop::TargetFrameRate();
    };
    EXPECT_EQ(FrameLoop::TargetFrameRate(), 60);
    EXPECT_EQ(rateAfter(1), 30);
    EXPECT_EQ(rateAfter(4), 30);
    EXPECT_EQ(rateAfter(1), 15);
    mover.moves = true;
    EXPECT_EQ(rateAfter(3), 60);
    mover.moves = false;
    EXPECT_NE(rateAfter(1), 60);
    limiter.RemoveFrameRateLimiterBlocker<&Mover::IsMoving>(mover);
    mover.moves = true;
    EXPECT_EQ(rateAfter(1), 15);
    limiter.ResetTimer(1);
    EXPECT_EQ(FrameLoop::TargetFrameRate(), 60);
}

struct PerformanceMonitor : testing::Test {
    PerformanceMonitor()
    {
        monitor.OnDevicePerformanceLow += Listener<>([this] { ++reports; });
        limiter.DoFirstUpdate();
        KESAdParams::RegisterOnAdParamsReadyCB(Bind<&KESPerformanceMonitor::OnAdParamsReady>(monitor));
    }
    // The ad params change this static table, which outlives the fixture; later tests would
    // otherwise start from 20.
    ~PerformanceMonitor() override { KESFrameRateLimiter::defaultFramerateSteps[1].framesPerSecond = 30; }
    static JsonObject Tracking(int windowSeconds)
    {
        return {{"bad_performance_tracking", true},
                {"bad_performance_grace_period", 1},
                {"bad_performance_rolling_window_time", windowSeconds},
                {"minFpsTarget", 20}};
    }
    // Returns the total since the fixture was built, not the reports of this call alone. Resetting
    // the timer before each frame keeps the limiter from lowering the rate meanwhile.
    int ReportsAfter(int frames, float seconds)
    {
        for (int i = 0; i < frames; ++i) {
            limiter.ResetTimer(1);
            limiter.DoUpdate({seconds, seconds});
        }
        return reports;
    }

    World world;
    KESFrameRateLimiter limiter;
    KESPerformanceMonitor monitor{limiter};
    int reports = 0;
};

TEST_F(PerformanceMonitor, ReportsADeviceThatGrowsSlowOnce)
{
    EXPECT_EQ(ReportsAfter(200, 0.1f), 0); // not tracked yet
    const GivenAdParams adParams(Tracking(1));
    EXPECT_EQ(ReportsAfter(200, 0.1f), 0); // the start isn't measured
    world.Step(2);
    EXPECT_EQ(ReportsAfter(61, 0.016f), 0);
    EXPECT_EQ(ReportsAfter(30, 0.024f), 0);
    EXPECT_EQ(ReportsAfter(200, 0.05f), 1);

    limiter.DoUpdate({2, 2});
    EXPECT_EQ(FrameLoop::TargetFrameRate(), 20); // as the ad params want it
}

TEST_F(PerformanceMonitor, MeasuresForAsLongAsTheAdParamsSay)
{
    // At 60 frames a second this window is 4,294,967,400 frames. Cut to 32 bits that would be 104,
    // which the 400 frames below would fill.
    const GivenAdParams adParams(Tracking(71'582'790)); // its frames are more than an int holds
    world.Step(2);
    ReportsAfter(200, 0.016f);
    EXPECT_EQ(ReportsAfter(200, 0.05f), 0);
}

} // namespace
} // namespace vorpex

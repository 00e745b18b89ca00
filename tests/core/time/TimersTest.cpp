/*
 * Drives timers by hand through a timer manager and counts their callbacks. A started timer is
 * advanced by each update of the manager, which keeps it alive while it runs. The tests tick with
 * fixed steps, so the tick in which a timer completes can be worked out in advance.
 */
#include "core/time/KESTimerManager.h"
#include "platform/base/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

using States = KESTimerBase::States;

struct Timers : testing::Test {
    void Tick(float seconds, int times = 1)
    {
        for (int i = 0; i < times; ++i)
            timers.DoUpdate({seconds, seconds});
    }
    // Declared first, so that the world exists when the timer manager's object is created.
    World world;
    KESTimerManager& timers = SceneObject::Create("Timers").AddComponent<KESTimerManager>();
    int calls = 0;
    Listener<> count = [this] { ++calls; };
};

TEST_F(Timers, CompleteInTheirOwnWay)
{
    const struct {
        const char* what;
        std::shared_ptr<KESTimerBase> timer;
        // The countdown from 0.5 passes zero in the third tick, and the count-up from 0.5 reaches
        // 0.9 in the second. The 0.08 interval carries its remainder over: 0.2 s holds two
        // intervals, 0.4 s five, 0.6 s seven and 0.8 s ten. An interval of zero fires once per
        // tick.
        int callsAfter[4]; // ticks of 0.2 s
    } examples[] = {
        {"countdown", std::make_shared<KESCountdownTimer>(0.5f, count), {0, 0, 1, 1}},
        {"countdown of nothing", std::make_shared<KESCountdownTimer>(-1.0f, count), {1, 1, 1, 1}},
        {"count-up", std::make_shared<KESCountupTimer>(0.9f, 0.5f, count), {0, 1, 1, 1}},
        {"endless count-up", std::make_shared<KESCountupTimer>(-1.0f, 0.0f, count), {0, 0, 0, 0}},
        {"frames", std::make_shared<KESFrameTimer>(2, count), {0, 1, 1, 1}},
        {"no frames", std::make_shared<KESFrameTimer>(0, count), {1, 1, 1, 1}},
        {"interval", std::make_shared<KESIntervalTimer>(0.08f, count), {2, 5, 7, 10}},
        {"interval of nothing", std::make_shared<KESIntervalTimer>(0.0f, count), {1, 2, 3, 4}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.what);
        calls = 0;
        example.timer->Start();
        // A second start must not make the timer run twice as fast.
        example.timer->Start();
        for (const int expected : example.callsAfter) {
            Tick(0.2f);
            EXPECT_EQ(calls, expected);
        }
        // Interval and endless timers would otherwise run on into the next example.
        example.timer->Stop();
    }
}

TEST_F(Timers, PauseStopAndStartAgain)
{
    const auto timer = std::make_shared<KESCountdownTimer>(0.5f, count);
    timer->Start();
    Tick(0.2f);
    timer->Pause();
    Tick(0.2f, 5);
    // The five ticks during the pause leave the remaining 0.5 - 0.2 untouched.
    EXPECT_FLOAT_EQ(timer->time, 0.3f);
    timer->Start();
    Tick(0.2f, 2);
    EXPECT_EQ(calls, 1);

    // At any moment after its end, a set-back timer ticks again.
    for (int idleTicks = 0; idleTicks < 4; ++idleTicks) {
        Tick(0.2f, idleTicks);
        calls = 0;
        timer->SetTimerState(States::NotStarted);
        timer->SetTime(0.3f);
        timer->Start();
        Tick(0.2f, 2);
        EXPECT_EQ(calls, 1) << idleTicks;
    }

    calls = 0;
    const auto early = std::make_shared<KESCountdownTimer>(9.0f, count);
    early->Start();
    early->Stop();
    Tick(10);
    EXPECT_EQ(calls, 0);
    // The callback is made even though the timer was stopped before.
    early->StopAndCallCompleteDelegate();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(early->time, 9);
}

TEST_F(Timers, LiveAsLongAsTheyRunAndMayRestartThemselves)
{
    std::weak_ptr<KESTimerBase> held;
    {
        const auto timer = std::make_shared<KESCountdownTimer>(0.1f, [this](KESTimerBase& self) {
            if (++calls == 3)
                return;
            // Restarting inside the callback takes effect from the next tick, so three ticks give
            // three calls.
            self.SetTimerState(States::NotStarted);
            self.SetTime(0.1f);
            self.Start();
        });
        held = timer->Start();
    }
    Tick(0.2f, 3);
    EXPECT_EQ(calls, 3);
    Tick(0.2f, 2);
    // After the third call nothing restarts the timer, and the manager lets go of it.
    EXPECT_TRUE(held.expired());
}

TEST_F(Timers, GoOnWhenACallbackFails)
{
    LogCapture log;
    // The exception is logged and must not keep the second timer from completing in the same tick.
    std::make_shared<KESCountdownTimer>(0.1f, [] { throw std::runtime_error("worn out"); })->Start();
    std::make_shared<KESCountdownTimer>(0.1f, count)->Start();
    Tick(0.2f);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(log.Contains("worn out"));
}

} // namespace
} // namespace vorpex

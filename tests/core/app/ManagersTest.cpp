// Timers, touches, the screen, frame rates and answers from other threads, each driven frame by frame.
#include "core/app/KESFrameRateLimiter.h"
#include "core/app/KESPerformanceMonitor.h"
#include "core/assets/KESSpriteVariants.h"
#include "core/device/KESAppScreenManager.h"
#include "core/device/KESInputManager.h"
#include "core/managers/KESThreadManager.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESTimerManager.h"
#include "platform/base/Log.h"
#include "platform/device/Input.h"
#include "platform/device/MainThread.h"
#include "platform/device/Screen.h"
#include "platform/device/Settings.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/services/Services.h"

#include <gtest/gtest.h>

#include <thread>

namespace vorpex
{
namespace
{

using States = KESTimerBase::States;

class Managers : public testing::Test
{
protected:
    // The test gets a mere reference: the component belongs to a new scene object and goes when
    // that is destroyed.
    template <class T> T& Make() { return SceneObject::Create("Manager").AddComponent<T>(); }
    // As a member of the base class it is built before those of a derived fixture, so Timers can
    // make its manager in an initializer.
    World world;
};

class Timers : public Managers
{
protected:
    void Tick(float seconds, int times = 1)
    {
        for (int i = 0; i < times; ++i)
            timers.DoUpdate({seconds, seconds});
    }
    KESTimerManager& timers = Make<KESTimerManager>();
    int calls = 0;
    Listener<> count = [this] { ++calls; };
};

TEST_F(Timers, CompleteInTheirOwnWay)
{
    const struct {
        const char* what;
        std::shared_ptr<KESTimerBase> timer;
        // Running totals, not calls per tick. The 0.5 s countdown ends with the third tick, at 0.6
        // s; the count-up starts from 0.5 and reaches 0.9 with the second. The 0.08 s interval
        // carries its remainder over and may call several times in a tick: 0.2 s holds two
        // intervals, 0.4 s five, 0.6 s seven and 0.8 s ten.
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
        // Starting a running timer again has to change nothing; if it were entered twice, it would
        // run at double speed and miss the expected totals.
        example.timer->Start();
        for (const int expected : example.callsAfter) {
            Tick(0.2f);
            EXPECT_EQ(calls, expected);
        }
        // An interval timer has no end of its own, and left running it would add to the calls of
        // the next examples.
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
    // That is 0.5 less the one tick before the pause; the five paused ticks take nothing off.
    EXPECT_FLOAT_EQ(timer->time, 0.3f);
    timer->Start();
    Tick(0.2f, 2);
    EXPECT_EQ(calls, 1);

    // At any moment after its end, a set-back timer ticks again.
    for (int idleTicks = 0; idleTicks < 4; ++idleTicks) {
        // The manager lets go of a finished timer in time, so the wait is varied to set the timer
        // back both before and after that.
        Tick(0.2f, idleTicks);
        calls = 0;
        timer->SetTimerState(States::NotStarted);
        // The last run has used up the time, so it has to be given anew along with the state.
        timer->SetTime(0.3f);
        timer->Start();
        Tick(0.2f, 2);
        EXPECT_EQ(calls, 1) << idleTicks;
    }

    calls = 0;
    const auto early = std::make_shared<KESCountdownTimer>(9.0f, count);
    early->Start();
    // Stopped before its first tick, so even ten seconds, more than its nine, bring no call.
    // StopAndCallCompleteDelegate still calls back on the stopped timer, and the time stays at 9.
    early->Stop();
    Tick(10);
    EXPECT_EQ(calls, 0);
    early->StopAndCallCompleteDelegate();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(early->time, 9);
}

TEST_F(Timers, LiveAsLongAsTheyRunAndMayRestartThemselves)
{
    std::weak_ptr<KESTimerBase> held;
    {
        // The callback is handed its timer instead of capturing the shared pointer, with which the
        // timer would hold itself alive and the weak pointer below might never expire.
        const auto timer = std::make_shared<KESCountdownTimer>(0.1f, [this](KESTimerBase& self) {
            if (++calls == 3)
                return;
            self.SetTimerState(States::NotStarted);
            self.SetTime(0.1f);
            self.Start();
        });
        // When this block ends the test keeps just a weak pointer, so having been started is what
        // keeps the timer alive.
        held = timer->Start();
    }
    // Each tick of 0.2 s outlasts the 0.1 s timer, so three ticks give three calls; the first two
    // calls start it again.
    Tick(0.2f, 3);
    EXPECT_EQ(calls, 3);
    // Gives the manager time to drop the timer, which didn't restart after its third call.
    Tick(0.2f, 2);
    EXPECT_TRUE(held.expired());
}

TEST_F(Timers, GoOnWhenACallbackFails)
{
    LogCapture log;
    // Started ahead of the counting timer and due in the same tick, so an exception that got out
    // of the manager's loop would cost the second one its call.
    std::make_shared<KESCountdownTimer>(0.1f, [] { throw std::runtime_error("worn out"); })->Start();
    std::make_shared<KESCountdownTimer>(0.1f, count)->Start();
    Tick(0.2f);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(log.Contains("worn out"));
}

TEST_F(Managers, AreReachedThroughTheirClass)
{
    LogCapture log;
    KESTimerManager& first = Make<KESTimerManager>();
    KESTimerManager& second = Make<KESTimerManager>();
    EXPECT_EQ(KESTimerManager::instance, &first);
    EXPECT_TRUE(log.Contains("Singleton object already exists!"));
    log.Clear();
    // Destroying the first manager empties the slot. The second stays active but doesn't move up,
    // so there is no instance until another manager is made.
    first.Object().Destroy();
    EXPECT_FALSE(KESTimerManager::instance);
    EXPECT_TRUE(second.IsActive());
    // With the slot empty, a third manager takes it without the message that the second one
    // caused.
    EXPECT_EQ(KESTimerManager::instance, &Make<KESTimerManager>());
    EXPECT_EQ(log.Text(), "");
}

// A touch becomes a drag by its distance from where it began: 14 pixels, from 100 to 114, aren't
// enough here, but 17 are. The drag event comes once, ahead of that frame's happening event, and
// going back to 100 doesn't undo it. A cancelled touch ends like a lifted one.
TEST_F(Managers, TurnTouchesIntoEvents)
{
    KESInputManager& input = Make<KESInputManager>();
    Screen::Set({1080, 2160, 163});
    std::string heard;
    input.onTouchStarted += Listener<Vector2>([&](Vector2) { heard += "started "; });
    input.onTouchHappening += Listener<Vector2>([&](Vector2) { heard += "happening "; });
    input.onTouchBecameDrag += Listener<>([&] { heard += "drag "; });
    input.onTouchEnded +=
        Listener<Vector2>([&](Vector2 at) { heard += "ended at " + std::to_string(int(at.x)); });
    // The order matters: the touch is posted first, BeginFrame makes it part of the new frame, and
    // then the manager looks at it.
    const auto frame = [&](TouchPhase phase, float x) {
        Input::PostTouch(0, phase, {x, 0});
        Input::BeginFrame();
        input.DoUpdate({});
        return std::exchange(heard, {});
    };
    Input::Reset();
    EXPECT_EQ(frame(TouchPhase::Began, 100), "started happening ");
    EXPECT_EQ(frame(TouchPhase::Moved, 114), "happening ");
    EXPECT_EQ(frame(TouchPhase::Moved, 117), "drag happening ");
    EXPECT_EQ(frame(TouchPhase::Moved, 100), "happening ");
    EXPECT_EQ(frame(TouchPhase::Cancelled, 101), "ended at 101");
    // The answer outlives the touch, so code that handles the end can still ask whether it was a
    // drag; the next touch to begin clears it.
    EXPECT_TRUE(input.IsCurrentTouchADrag());
    EXPECT_EQ(frame(TouchPhase::Began, 100), "started happening ");
    EXPECT_FALSE(input.IsCurrentTouchADrag());
    // Touches and screen are static state, which would otherwise carry over into the next test.
    Input::Reset();
    Screen::Set({});
}

TEST_F(Managers, ReportTheScreenWhenItChanges)
{
    Screen::Set({1080, 1920});
    KESAppScreenManager& screen = Make<KESAppScreenManager>();
    std::string heard;
    screen.onScreenSizeChanged +=
        Listener<int, int>([&](int width, int height) { heard += Format("{0}x{1} ", width, height); });
    screen.onOrientationChanged +=
        Listener<ScreenOrientation>([&](ScreenOrientation way) { heard += std::string(NameOf(way)) + " "; });
    // Makes the change, gives the manager one update to notice it, then returns what was heard and
    // empties it for the next step.
    const auto after = [&](const std::function<void()>& change) {
        change();
        screen.DoUpdate({});
        return std::exchange(heard, {});
    };
    // The first update reports size and orientation though nothing has changed, so listeners get
    // their starting values this way.
    screen.DoFirstUpdate();
    EXPECT_EQ(std::exchange(heard, {}), "1080x1920 Portrait ");
    EXPECT_EQ(after([] {}), "");
    EXPECT_EQ(after([] { Screen::Resize(1000, 1920); }), "1000x1920 ");
    EXPECT_EQ(after([] { Screen::Resize(1920, 1080); }), "1920x1080 LandscapeLeft ");
    EXPECT_FLOAT_EQ(KESAppScreenManager::GetTargetScreenSizeFactor(), 1920.0f / 1080);
    // Locking turns the landscape screen back, and listeners hear of it as they would of any other
    // turn.
    EXPECT_EQ(
        after([&] { screen.LockScreenOrientation(KESAppScreenManager::ScreenOrientationLock::Portrait); }),
        "1080x1920 Portrait ");

    EXPECT_FALSE(screen.DeviceHasSafeArea());
    // New insets at an unchanged size go unnoticed by the update. It takes the message from
    // Android to make the manager report, and it does so as a size change with the same size;
    // repeating the same message reports nothing.
    Screen::Set({.width = 1080, .height = 1920, .insetTop = 90});
    EXPECT_EQ(after([] {}), "");
    EXPECT_EQ(after([&] { screen.AndroidWindowInsetsChanged("0,90,0,0"); }), "1080x1920 ");
    EXPECT_EQ(after([&] { screen.AndroidWindowInsetsChanged("0,90,0,0"); }), "");
    EXPECT_TRUE(screen.DeviceHasSafeArea());
    Screen::Set({});
}

TEST(FrameRates, FallWhileNothingHappens)
{
    struct Mover : Referable {
        bool moves = false;
        bool IsMoving() const { return moves; }
    } mover;
    KESFrameRateLimiter limiter({{0, 60}, {0, 30}, {5, 15}});
    limiter.AddFrameRateLimiterBlocker<&Mover::IsMoving>(mover);
    // Added twice but removed once below, after which the mover no longer holds the rate: the same
    // method of the same object counts as one blocker.
    limiter.AddFrameRateLimiterBlocker<&Mover::IsMoving>(mover);
    limiter.ResetTimer(1);
    const auto rateAfter = [&](int seconds) {
        // A quarter is exact in binary, so four frames add up to a second with no rounding error
        // at the step limits.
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
    // The rate is at 15 two seconds after the mover stopped, though it took six from the reset. A
    // blocker holds the rate up but doesn't start the idle time over, as ResetTimer does.
    EXPECT_EQ(rateAfter(1), 15);
    limiter.ResetTimer(1);
    EXPECT_EQ(FrameLoop::TargetFrameRate(), 60);
}

TEST_F(Managers, ReportADeviceThatGrowsSlowOnce)
{
    // The local ad params service hands out these settings, but the monitor learns of them when
    // Fetch has answered and the posted work has run. Slow frames before that go unreported.
    Settings::Shared().Set("services.adParameters.bad_performance_tracking", true);
    Settings::Shared().Set("services.adParameters.bad_performance_grace_period", 1);
    Settings::Shared().Set("services.adParameters.bad_performance_rolling_window_time", 1);
    Settings::Shared().Set("services.adParameters.minFpsTarget", 20);
    Services::Current() = Services::Local();
    KESAdParams::Reset();
    KESFrameRateLimiter limiter;
    KESPerformanceMonitor monitor(limiter);
    int reports = 0;
    monitor.OnDevicePerformanceLow += Listener<>([&] { ++reports; });
    limiter.DoFirstUpdate();
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&KESPerformanceMonitor::OnAdParamsReady>(monitor));
    const auto frames = [&](int count, float seconds) {
        for (int i = 0; i < count; ++i) {
            // Holds the limiter at its top step, so the slow frames are the device's doing and not
            // the limiter's.
            limiter.ResetTimer(1);
            limiter.DoUpdate({seconds, seconds});
        }
        return reports;
    };
    EXPECT_EQ(frames(200, 0.1f), 0); // not tracked yet
    Services::Current().adParameters->Fetch("test", Bind<&KESAdParams::HandleReceived>());
    MainThread::RunPosted();
    EXPECT_EQ(frames(200, 0.1f), 0); // the start isn't measured
    // Takes the world past the grace period of one second. Frames given to the limiter don't count
    // towards it: 200 of 0.1 s have just gone by without a report.
    world.Step(2);
    EXPECT_EQ(frames(61, 0.016f), 0);
    EXPECT_EQ(frames(30, 0.024f), 0);
    // These frames last ten seconds in all, many times the window of one second, and still bring a
    // single report.
    EXPECT_EQ(frames(200, 0.05f), 1);

    // Two seconds outlast ResetTimer(1), so the limiter falls to its second step, where the params
    // have put 20 in place of 30.
    limiter.DoUpdate({2, 2});
    EXPECT_EQ(FrameLoop::TargetFrameRate(), 20); // as the ad params want it
    // The steps and the ad params are static and outlive this test's limiter and monitor, so both
    // are put back for the tests that follow.
    KESFrameRateLimiter::defaultFramerateSteps[1].framesPerSecond = 30;
    KESAdParams::Reset();
}

// A variant may be stretched to one and a half times its width: the one of 100 still serves a
// target of 150, while 151 needs the one of 200. A target below them all, such as 10, gets the
// narrowest.
TEST(SpriteVariants, AreLittleWiderThanNeeded)
{
    KESSpriteVariants variants;
    for (const float width : {400.0f, 200.0f, 100.0f}) {
        variants.spriteVariants.push_back(std::make_shared<Sprite>());
        variants.spriteVariants.back()->pixels.width = width;
    }
    for (const auto& [target, width] : {std::pair(400, 400), {150, 100}, {151, 200}, {10, 100}})
        EXPECT_EQ(variants.GetBestVariantForTargetWidth(target)->pixels.width, width) << target;
}

TEST_F(Managers, RunWhatOtherThreadsHandIn)
{
    KESThreadManager& threads = Make<KESThreadManager>();
    LogCapture log;
    std::string order;
    // Joining the thread before the update makes sure that its three actions are queued. They run
    // in DoUpdate on the test's thread, so order needs no lock.
    std::thread([&] {
        KESThreadManager::ExecuteOnMainThread([&] { order += "a"; });
        // Stands between two other actions to show that a failure is logged and the rest of the
        // queue still runs.
        KESThreadManager::ExecuteOnMainThread([] { throw std::runtime_error("worn out"); });
        KESThreadManager::ExecuteOnMainThread([&] {
            order += "b";
            // Somebody who waits for the queue while an action runs isn't held up.
            std::thread([&] { KESThreadManager::ExecuteOnMainThread([&] { order += "d"; }); }).join();
            // Handed in by an action that is already on the main thread, this one runs at once.
            // That is why c comes before d, which was queued earlier from another thread and runs
            // later in the same update.
            KESThreadManager::ExecuteOnMainThread([&] { order += "c"; });
        });
    }).join();
    EXPECT_EQ(order, "");
    threads.DoUpdate({});
    EXPECT_EQ(order, "abcd");
    EXPECT_TRUE(log.Contains("Error when executing callback. Reason:\nworn out"));
}

} // namespace
} // namespace vorpex

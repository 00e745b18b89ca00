/*
 * Pins down the life of a single tween: the value at the start, the delay, the turns and loops,
 * completion, and the drop one update later. A Diary joins a tween from 0 to 1 with a text of its
 * values and events, and the tests compare that text after a number of updates. Start writes the
 * first value itself unless there is a delay, and the first update only begins the tween, without
 * moving it. The manager from the shared world drops ended tweens in the update after their end,
 * so cleanup events always trail "done".
 */
#include "core/tween/ValueTweeners.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "support/Tweens.h"

#include <gtest/gtest.h>

#include <cmath>

namespace vorpex
{
namespace
{

/// A tween from 0 to 1 that writes down its values and events.
struct Diary {
    std::string text;
    std::shared_ptr<KESGenericTweener> tweener;

    // The callbacks point to this object, so it may not move or go away while its tween can still
    // call them. A completion passed in with the settings is replaced by the one that writes
    // "done".
    explicit Diary(TweenSettings settings)
    {
        settings.onComplete = [this] { Write("done"); };
        tweener = KESGenericTweener::Create(
            [this](float value, bool isFinished) {
                // Rounds to two decimals, so 0.25 / 0.4 = 0.625 appears as 0.63.
                Write(ShortestText(std::round(value * 100) / 100) + (isFinished ? "!" : ""));
            },
            settings);
        tweener->onTweenBegan += Listener<>([this] { Write("began"); });
        tweener->onChangeDirection += Listener<>([this] { Write("turned"); });
        tweener->onTweenCleanup += Listener<KESTweenerBase&>([this](KESTweenerBase&) { Write("dropped"); });
    }
    void Write(const std::string& event) { text += event + " "; }
};

struct Tweeners : testing::Test, TweenWorld {
};

TEST_F(Tweeners, RunAsTheirSettingsSay)
{
    // With updates of 0.25 s and a duration of 0.4 s each step is 0.625. A loop carries the excess
    // over: 1.25 goes on at 0.25. There and back reflects it instead: 1.25 turns into 0.75, then
    // 0.125, and the next step would be -0.5, which ends the single round trip at 0 or turns into
    // 0.5 for the endless one. The delay of 0.6 s is passed at 0.75 s, so the tween begins at
    // 0.15.
    const struct {
        const char* why;
        TweenSettings settings;
        int updates;
        const char* diary; // "|" before each update, "!" behind the last value
    } examples[] = {
        {"the first value shows at once and moves from the second update on",
         {.duration = 0.5f},
         5,
         "0 | began 0 | 0.5 | 1 | 1! done | dropped "},
        {"time beyond the delay counts as progress",
         {.duration = 1, .delay = 0.6f},
         5,
         "| | | | began 0.15 | 0.4 "},
        {"a duration of nothing ends in the first update after the delay",
         {.duration = 0},
         2,
         "0 | began 1! done | dropped "},
        {"a tiny duration shows its end first",
         {.duration = 0.00005f},
         3,
         "0 | began 1 | 1! done | dropped "},
        {"a loop goes on from the rest",
         {.duration = 0.4f, .style = PlayStyle::Loop},
         4,
         "0 | began 0 | 0.63 | 0.25 | 0.88 "},
        {"there and back",
         {.duration = 0.4f, .style = PlayStyle::PingPongOnce},
         6,
         "0 | began 0 | 0.63 | turned 0.75 | 0.13 | 0! done | dropped "},
        {"for ever there and back",
         {.duration = 0.4f, .style = PlayStyle::PingPong},
         6,
         "0 | began 0 | 0.63 | turned 0.75 | 0.13 | turned 0.5 | turned 0.88 "},
        {"there and back in no time",
         {.duration = 0.00005f, .style = PlayStyle::PingPongOnce},
         5,
         "0 | began 1 | turned 1 | 0 | 0! done | dropped "},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Diary diary(example.settings);
        diary.tweener->Start();
        for (int i = 0; i < example.updates; ++i) {
            diary.Write("|");
            Update(0.25f);
        }
        EXPECT_EQ(diary.text, example.diary);
        // The looping examples would run on for ever. Removing them and updating once more lets
        // the manager drop them before the Diary they write to is gone.
        diary.tweener->Remove();
        Update(0);
    }
}

TEST_F(Tweeners, EndOnDemand)
{
    const struct {
        const char* why;
        TweenedValue value;
        OnComplete callback;
        const char* diary;
    } examples[] = {
        {"at the end, with completion", TweenedValue::JumpsToItsEnd, OnComplete::IsCalled, "1! done "},
        {"where it is, in silence", TweenedValue::StaysAsItIs, OnComplete::IsSkipped, ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Diary diary({});
        diary.tweener->Start();
        // The second update brings the value to 0.25, so a jump to the end is distinct from
        // staying in place.
        Update(0.25f, 2);
        diary.text.clear();
        diary.tweener->Remove(example.value, example.callback);
        diary.tweener->Remove(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled); // the first one counts
        EXPECT_EQ(diary.text, example.diary);
        EXPECT_FALSE(diary.tweener->TweenRunning());
        // Remove ends the tween at once, but the cleanup waits for the manager's next update.
        Update(0.25f, 2);
        EXPECT_EQ(diary.text, example.diary + std::string("dropped "));
    }

    Diary waiting({});
    waiting.tweener->Start();
    EXPECT_TRUE(waiting.tweener->TweenRunning());
    waiting.tweener->Remove();
    // The "0" comes from Start. As no update had begun the tween, neither "began" nor "dropped"
    // may appear.
    Update(0.25f);
    EXPECT_EQ(waiting.text, "0 ") << "it never ran, so there is nothing to clean up";
}

TEST_F(Tweeners, WriteNothingMoreOnceACallbackHasEndedThem)
{
    const struct {
        const char* why;
        // Points to the event whose listener ends the tween, so one loop can serve both.
        CallbackList<> KESTweenerBase::* event;
        const char* diary;
    } examples[] = {
        {"when it begins", &KESTweenerBase::onTweenBegan, "0 began 0! done dropped "},
        {"when it turns", &KESTweenerBase::onChangeDirection, "0 began 0 0.63 turned 0! done dropped "},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Diary diary({.duration = 0.4f, .style = PlayStyle::PingPong});
        (*diary.tweener).*example.event += Listener<>(
            [&diary] { diary.tweener->Remove(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled); });
        diary.tweener->Start();
        Update(0.25f, 5);
        EXPECT_EQ(diary.text, example.diary);
    }
}

TEST_F(Tweeners, RunAgainAfterAReset)
{
    Diary diary({.duration = 0.25f});
    diary.tweener->Start();
    Update(0.25f, 4);
    diary.text.clear();
    // Reset and Start each write the first value, hence the two zeros. Three updates then bring
    // the tween to its completion; the drop would come with a fourth.
    diary.tweener->Reset();
    diary.tweener->Start();
    Update(0.25f, 3);
    EXPECT_EQ(diary.text, "0 0 began 0 1 1! done ");
}

TEST_F(Tweeners, PooledOnesForgetTheirCallbacksWhenDropped)
{
    int completions = 0;
    const auto tweener = KESFloatValueTweener::GetPooledTween(
        0, 1, [](float) {}, {.duration = 0, .onComplete = [&completions] { ++completions; }});
    tweener->Start();
    Update(0.1f, 2);
    // The first run was dropped in the second update, and a pooled tween loses its callbacks
    // there. It runs again, but its completion is no longer counted.
    tweener->Start();
    Update(0.1f, 2);
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(tweener->Value(), 1) << "the last value stays readable";
}

TEST_F(Tweeners, FollowChangesOfSpeedAndDuration)
{
    float value = 0;
    const auto tweener =
        KESFloatValueTweener::Create(0, 1, [&value](float now) { value = now; }, {.duration = 10});
    tweener->SetSpeedMultiplier(2);
    tweener->Start();
    // At double speed the one second that counts makes 2 of 10, a factor of 0.2.
    Update(1, 2);
    EXPECT_FLOAT_EQ(value, 0.2f);
    // The progress made so far is kept as a factor: 0.2 + 2 / 5 = 0.6. Counting the elapsed time
    // against the new duration would give 0.8.
    tweener->duration = 5;
    Update(1);
    EXPECT_FLOAT_EQ(value, 0.6f);
    // The last step leads to 0.6 + 0.4 = 1, whose square is 1 as well.
    tweener->customEaseMethod = [](float factor) { return factor * factor; };
    Update(1);
    EXPECT_FLOAT_EQ(value, 1);
}

TEST_F(Tweeners, KeepGoingBesideOneThatFails)
{
    const LogCapture log;
    int calls = 0;
    const auto failing = KESGenericTweener::Create([&calls](float) {
        // The first call comes from Start and has to pass; the two updates make the second and
        // third call, and both throw.
        if (++calls > 1)
            throw std::runtime_error("no ink");
    });
    failing->Start();
    // Started after the failing tween and so behind it in the pass: an exception that broke off
    // the pass would leave this diary without its values.
    Diary diary({});
    diary.tweener->Start();
    Update(0.25f, 2);
    EXPECT_EQ(diary.text, "0 began 0 0.25 ");
    EXPECT_EQ(calls, 3) << "it is tried again every frame";
    EXPECT_TRUE(log.Contains("Exception during tween's DoUpdate function"));
    EXPECT_TRUE(log.Contains("no ink"));
}

TEST_F(Tweeners, CanBeRestartedWhileTheyAreBeingDropped)
{
    Diary first({.duration = 0});
    Diary second({.duration = 0});
    // Both tweens end in the first update and are due to be dropped in the second. The first one's
    // cleanup restarts the other in the middle of that work, so the manager may not drop it on the
    // strength of its earlier end.
    first.tweener->onTweenCleanup += Listener<KESTweenerBase&>([&second](KESTweenerBase&) {
        second.tweener->Reset();
        second.tweener->Start();
    });
    first.tweener->Start();
    second.tweener->Start();
    Update(0.1f);
    second.text.clear();
    Update(0.1f, 2);
    // The restarted tween begins and ends within the same update in which it was restarted, and
    // the single "dropped" belongs to its new run.
    EXPECT_EQ(second.text, "0 0 began 1! done dropped ");
}

TEST_F(Tweeners, HoldTheFrameRateUpWhileTheyRun)
{
    const auto calm = KESGenericTweener::Create([](float) {}, {.duration = 1});
    // Tweens block the limiter unless told otherwise, as the second tween shows, which leaves the
    // flag alone.
    calm->blockFrameRateLimiter = false;
    calm->Start();
    EXPECT_FALSE(manager.AreBlockFrameRateTweenersActive());
    const auto busy = KESGenericTweener::Create([](float) {}, {.duration = 0.1f});
    busy->Start();
    EXPECT_TRUE(manager.AreBlockFrameRateTweenersActive());
    // The third update completes the tween of 0.1 s, but it counts until it is dropped in the
    // fourth. The calm one is still running then and doesn't count.
    Update(0.1f, 3);
    EXPECT_TRUE(manager.AreBlockFrameRateTweenersActive()) << "in the frame in which it ends";
    Update(0.1f);
    EXPECT_FALSE(manager.AreBlockFrameRateTweenersActive());
}

} // namespace
} // namespace vorpex

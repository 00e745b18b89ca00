/*
 * Drives sequencers, sequence tweens, controllers and trackers by hand-made time and compares the
 * order of their events with a written diary. The tests build groups from member tweens, start
 * them, move the clock with Update and take the diary, which empties it for the next step. The
 * expected texts rest on the clock's rule that the first update after a start counts as time zero,
 * so n updates of 0.25 s bring a tween without delay to (n - 1) * 0.25 s. A tween that lands
 * exactly on its duration completes in the following update, one that passes it completes at once.
 */
#include "core/tween/KESTweenSequenceController.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/KESTweenTracker.h"
#include "core/tween/ValueTweeners.h"
#include "platform/base/Format.h"
#include "support/Tweens.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct TweenGroups : testing::Test, TweenWorld {
    std::string diary;

    void Write(const std::string& event) { diary += event + " "; }
    // Leaves an empty diary behind, so an expectation sees just the events since the one before
    // it.
    std::string TakeDiary() { return std::exchange(diary, {}); }

    // The name is captured by value because the completion runs long after the caller's string is
    // gone.
    std::shared_ptr<KESTweenerBase> Member(const std::string& name, float duration)
    {
        return KESFloatValueTweener::GetPooledTween(
            0, 1, [](float) {}, {.duration = duration, .onComplete = [this, name] { Write(name); }});
    }
    // Writes both flags of the cleanup and of the end, which tells a completed sequence
    // (False,False) from a cancelled one. The listeners hold no pointer to the sequence, since
    // that would make it keep itself alive.
    template <class Sequence> std::shared_ptr<Sequence> Watched()
    {
        auto sequence = std::make_shared<Sequence>();
        sequence->onSequenceCleanup += Listener<bool, bool>([this](bool isCancelled, bool isUndo) {
            Write(Format("cleaned({0},{1})", isCancelled, isUndo));
        });
        sequence->onSequenceCompleted += Listener<bool, bool>(
            [this](bool isCancelled, bool isUndo) { Write(Format("ended({0},{1})", isCancelled, isUndo)); });
        return sequence;
    }
    std::shared_ptr<KESTweenSequencer>
    SequenceOf(std::initializer_list<std::shared_ptr<KESTweenerBase>> members)
    {
        auto sequence = Watched<KESTweenSequencer>();
        sequence->onSequenceStarted += Listener<>([this] { Write("started"); });
        sequence->AddTweeners(members);
        return sequence;
    }
};

TEST_F(TweenGroups, SequencesCompleteWithTheirLastMember)
{
    // With no members there is nothing to wait for, so the whole life of the sequence passes
    // inside StartSequence, without an update.
    SequenceOf({})->StartSequence();
    EXPECT_EQ(TakeDiary(), "started cleaned(False,False) ended(False,False) ");

    // Nobody else holds it.
    SequenceOf({Member("long", 0.4f), Member("short", 0.1f)})->StartSequence();
    // Two updates reach 0.25 s: beyond the 0.1 s of "short" but not the 0.4 s of "long". The third
    // reaches 0.5 s and ends the sequence in the same update as its last member.
    Update(0.25f, 2);
    EXPECT_EQ(TakeDiary(), "started short ");
    Update(0.25f);
    EXPECT_EQ(TakeDiary(), "long cleaned(False,False) ended(False,False) ");
}

TEST_F(TweenGroups, SequencesCompleteWithMembersThatWereEndedBeforeTheyBegan)
{
    const auto member = Member("a", 1);
    SequenceOf({member})->StartSequence();
    // No update has run yet, so the member ends before it began. The sequence must count this
    // completion too, or it would wait for ever.
    member->Remove(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
    EXPECT_EQ(TakeDiary(), "started a cleaned(False,False) ended(False,False) ");
}

TEST_F(TweenGroups, SequencesCanBeCancelled)
{
    // The second flag in the diary is the true that is passed to CancelSequence. The second
    // example reports (False,False) in spite of the cancel, because the members' own completions
    // finish the sequence first. Without an update the members still complete, yet the end counts
    // as cancelled.
    const struct {
        const char* why;
        int updates;
        OnComplete callbacks;
        const char* diary;
    } examples[] = {
        {"in silence", 2, OnComplete::IsSkipped, "cleaned(True,True) ended(True,True) "},
        {"when all members had begun their completions complete it", 2, OnComplete::IsCalled,
         "a b cleaned(False,False) ended(False,False) "},
        {"before the members' first update", 0, OnComplete::IsCalled,
         "a b cleaned(True,True) ended(True,True) "},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const auto sequence = SequenceOf({Member("a", 1), Member("b", 1)});
        sequence->StartSequence();
        Update(0.25f, example.updates);
        TakeDiary();
        sequence->CancelSequence(example.callbacks, true);
        // The second cancel must find nothing left to do; otherwise the events would stand in the
        // diary twice.
        sequence->CancelSequence(example.callbacks, true);
        EXPECT_EQ(TakeDiary(), example.diary);
        // Later updates would bring out a member that was still running or a report that was
        // merely put off.
        Update(0.25f, 3);
        EXPECT_EQ(TakeDiary(), "");
    }
}

TEST_F(TweenGroups, ACancelledSequenceWritesNothingMore)
{
    float value = 0;
    const auto member = KESFloatValueTweener::GetPooledTween(0, 1, [&value](float now) { value = now; });
    // Cancels in the middle of the manager's pass, before the member's turn.
    const auto sequence = SequenceOf({member});
    const auto canceller = KESGenericTweener::CreateDelay(0.5f, [&sequence] { sequence->CancelSequence(); });
    // Started before the sequence, so that its turn comes before the member's in each pass. In the
    // third update its 0.5 s are over and it cancels; had the member still had its turn, the value
    // would have moved from 0.25 to 0.5.
    canceller->Start();
    sequence->StartSequence();
    Update(0.25f, 2);
    EXPECT_EQ(value, 0.25f);
    Update(0.25f, 5);
    EXPECT_EQ(value, 0.25f);
}

TEST_F(TweenGroups, ASequenceRunsAsOneDelayedTween)
{
    const auto inner = SequenceOf({Member("inner", 0.5f)});
    EXPECT_EQ(inner->CalculateTotalDuration(), 0.5f);
    // The tween wraps the inner sequence and puts 0.5 s of delay before its 0.5 s. The outer total
    // is the longer of 0.5 + 0.5 and 0.25, which is 1.
    const auto whole = std::make_shared<KESSequenceTweener>(inner, 0.5f);
    const auto outer = SequenceOf({whole, Member("outer", 0.25f)});
    EXPECT_EQ(outer->CalculateTotalDuration(), 1);
    outer->StartSequence();
    Update(0.25f, 4);
    EXPECT_EQ(TakeDiary(), "started started outer ");
    Update(0.25f, 4);
    // The inner sequence reports its end first, since that is what completes the wrapping tween
    // and with it the outer sequence.
    EXPECT_EQ(TakeDiary(),
              "inner cleaned(False,False) ended(False,False) cleaned(False,False) ended(False,False) ");
}

TEST_F(TweenGroups, ASequenceTweenTakesItsSequenceAlong)
{
    // What Remove does to the inner sequence depends on how far the tween has come. The delay
    // takes 0.5 s, so two updates (0.25 s) are still within it and five (1 s) are well into the
    // playing, while the member of 2 s is far from its own end.
    const struct {
        const char* why;
        int updates;
        const char* diary;
    } examples[] = {
        {"waiting to start: cleaned up without a start", 0, "cleaned(True,False) "},
        {"during its delay: only let go", 2, ""},
        {"playing: completed with its members", 5, "inner cleaned(False,False) ended(False,False) "},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const auto tweener = std::make_shared<KESSequenceTweener>(SequenceOf({Member("inner", 2)}), 0.5f);
        tweener->Start();
        Update(0.25f, example.updates);
        // Drops the "started" of the playing example, so that only the effects of Remove are
        // compared.
        TakeDiary();
        tweener->Remove(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
        EXPECT_EQ(TakeDiary(), example.diary);
        Update(0.25f, 2);
        EXPECT_EQ(TakeDiary(), "");
    }
}

TEST_F(TweenGroups, AControllerChangesSpeedAndEndsAll)
{
    KESTweenSequenceController controller;
    // A single callback is assigned here rather than added to a list, and it serves all four
    // rounds below: the controller is filled and started again after each end.
    controller.onSequenceCompleted = [this](bool isCancelled, bool) {
        Write(Format("ended({0})", isCancelled));
    };
    controller.AddTweeners(std::vector{Member("a", 1), Member("b", 1)});
    controller.StartSequence();
    controller.SetSpeedMultiplier(4);
    // At fourfold speed the second update brings the members to exactly 1 s, which is not yet
    // done; the third completes them.
    Update(0.25f, 2);
    EXPECT_EQ(TakeDiary(), "");
    Update(0.25f);
    EXPECT_EQ(TakeDiary(), "a b ended(False) ");

    controller.AddTweeners(std::vector{Member("a", 1), Member("b", 1)});
    controller.StartSequence();
    Update(0.25f, 2);
    // Ends the members from the last to the first, hence "b a", whereas CancelSequence below
    // completes them in the order "a b".
    controller.EndTweeners(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
    EXPECT_EQ(TakeDiary(), "b a ended(False) ");

    controller.AddTweener(Member("a", 1));
    controller.StartSequence();
    // Without an argument the members are cancelled in silence: there is no "a" in the diary.
    controller.CancelSequence();
    EXPECT_EQ(TakeDiary(), "ended(True) ");

    controller.AddTweeners(std::vector{Member("a", 1), Member("b", 1)});
    controller.StartSequence();
    controller.CancelSequence(OnComplete::IsCalled);
    EXPECT_EQ(TakeDiary(), "a b ended(True) ") << "once";
}

TEST_F(TweenGroups, ATrackerReportsOnceWhenAllAreDone)
{
    const auto nested = std::make_shared<KESTweenTracker>(std::vector{Member("nested", 1)});
    KESTweenTracker tracker(std::vector{Member("own", 0.5f)});
    tracker.TrackOtherTracker(nested);
    tracker.TrackOtherTracker(std::make_shared<KESTweenTracker>()); // nothing to wait for
    tracker.onAllTweensComplete += Listener<>([this] { Write("all"); });
    tracker.StartAllTweens(true);
    // Five updates reach 1 s: "own" with its 0.5 s is over, while "nested" stands exactly on its
    // end. The report has to wait for the other tracker, which completes one update later.
    Update(0.25f, 5);
    EXPECT_EQ(TakeDiary(), "own ");
    Update(0.25f, 5);
    EXPECT_EQ(TakeDiary(), "nested all ");
}

TEST_F(TweenGroups, ATrackerStopsItsTweensAsAsked)
{
    // The first field decides on the tracker's own report, the last on the completions of its
    // tweens, independently of each other. Where both are wanted, the report comes after all the
    // completions.
    const struct {
        OnComplete ownCallback;
        TweenedValue values;
        OnComplete callbacks;
        const char* diary;
    } examples[] = {
        {OnComplete::IsSkipped, TweenedValue::JumpsToItsEnd, OnComplete::IsCalled, "a b "},
        {OnComplete::IsCalled, TweenedValue::StaysAsItIs, OnComplete::IsSkipped, "all "},
        {OnComplete::IsCalled, TweenedValue::JumpsToItsEnd, OnComplete::IsCalled, "a b all "},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.diary);
        KESTweenTracker tracker(std::vector{Member("a", 1), Member("b", 1)});
        tracker.onAllTweensComplete += Listener<>([this] { Write("all"); });
        tracker.StartAllTweens(true);
        Update(0.25f, 2);
        tracker.StopAllTweens(example.ownCallback, example.values, example.callbacks);
        EXPECT_EQ(TakeDiary(), example.diary);
        EXPECT_FALSE(tracker.HasActiveTweeners());
    }
}

TEST_F(TweenGroups, ATrackerMayBeDestroyedByItsReport)
{
    auto tracker = std::make_unique<KESTweenTracker>(std::vector{Member("a", 1)});
    // The listener destroys the tracker while StopAllTweens is still running on it, so after its
    // report that method may not touch the tracker any more.
    tracker->onAllTweensComplete += Listener<>([&] { tracker = nullptr; });
    tracker->StartAllTweens(true);
    tracker->StopAllTweens(OnComplete::IsCalled, TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
    EXPECT_EQ(tracker, nullptr);
    EXPECT_EQ(TakeDiary(), "a ");
}

TEST_F(TweenGroups, LeaveOutMissingTweens)
{
    KESTweenSequenceController controller;
    controller.AddTweener(nullptr); // an animation without a clip
    // The missing member adds nothing to the duration and isn't waited for. The other one has no
    // duration and completes in its first update, so a single update ends the sequence.
    const auto sequence = SequenceOf({nullptr, Member("a", 0)});
    EXPECT_EQ(sequence->CalculateTotalDuration(), 0);
    sequence->StartSequence();
    Update(0.1f);
    EXPECT_EQ(TakeDiary(), "started a cleaned(False,False) ended(False,False) ");
}

} // namespace
} // namespace vorpex

/*
 * Plays queued steps and compares the order of their callbacks. Each step writes its name to a
 * shared story when it starts and "over" or "cut" when it ends, and stores its completion
 * callback, so a test decides when the step's work is done.
 */
#include "core/time/KESSequenceQueue.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct SequenceQueues : testing::Test {
    enum Kind { Fixed, Skippable, AutoSkippable };
    KESSequenceQueue::Sequence Step(const std::string& name, Kind kind = Skippable)
    {
        return std::make_shared<KESSequenceableAction>(
            [this, name](Listener<> done) {
                story += name + " ";
                endings[name] = done;
            },
            [this, name](bool isInterrupted) { story += name + (isInterrupted ? " cut " : " over "); },
            kind != Fixed, kind == AutoSkippable);
    }
    void Begin()
    {
        queue.BeginSequences([this] { story += "end "; });
    }
    // Reading also empties the story, so each check sees only what happened since the one before.
    std::string Story() { return std::exchange(story, {}); }

    KESSequenceQueue queue;
    std::string story;
    std::map<std::string, Listener<>> endings;
};

TEST_F(SequenceQueues, PlayOneStepAfterTheOther)
{
    // The null entry is dropped, which leaves a length of 2.
    queue.Enqueue({Step("a"), nullptr, Step("b")});
    EXPECT_EQ(queue.Length(), 2);
    Begin();
    EXPECT_EQ(Story(), "a ");
    endings["a"]();
    EXPECT_EQ(Story(), "a over b ");
    // A step that reports its end twice must not end the step now playing.
    endings["a"]();
    EXPECT_EQ(Story(), "");
    endings["b"]();
    EXPECT_EQ(Story(), "b over end ");
    EXPECT_FALSE(queue.IsSequencePlaying());
    // An empty queue reports its end at once.
    Begin();
    EXPECT_EQ(Story(), "end ");
}

TEST_F(SequenceQueues, SkipToTheNextStepThatWantsToBeSeen)
{
    queue.Enqueue({Step("a"), Step("b", AutoSkippable), Step("c", Fixed), Step("d")});
    Begin();
    queue.SkipSequence();
    // b is told that it was cut although it never started; c cannot be skipped, so the skipping
    // stops there.
    EXPECT_EQ(Story(), "a a cut b cut c ");
    endings["a"](); // its work ends late
    queue.SkipSequence();
    EXPECT_EQ(Story(), "");
    queue.InsertAtFront(Step("now"));
    endings["c"]();
    EXPECT_EQ(Story(), "c over now ");
    queue.CancelCurrentSequence(true); // counts as finished, so the next one plays
    EXPECT_EQ(Story(), "now cut d ");
    EXPECT_TRUE(queue.IsSequencePlaying());
}

TEST_F(SequenceQueues, CancelWithOrWithoutTheirEnd)
{
    for (const bool isReported : {true, false}) {
        queue.Enqueue({Step("a"), Step("b")});
        Begin();
        queue.CancelAllSequences(isReported);
        // The waiting b hears nothing.
        EXPECT_EQ(Story(), isReported ? "a a cut end " : "a a cut ");
        EXPECT_EQ(queue.Length(), 0);
    }
}

} // namespace
} // namespace vorpex

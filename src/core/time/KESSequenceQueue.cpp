/*
 * Plays queued steps one at a time, each started by the completion of the one before.
 * BeginSequences stores the callbacks and starts the first step; the completion given to each step
 * leads back to PlayNextSequence until the list is empty and Finish reports the end. currSequence
 * marks which step may still move the queue on, so a late completion from a cancelled one is
 * ignored. KESSequenceableAction wraps plain work as such a step.
 */
#include "core/time/KESSequenceQueue.h"

#include <utility>

namespace vorpex
{

void KESSequenceQueue::Enqueue(const std::vector<Sequence>& argSequences)
{
    // Null entries are dropped here because playing and skipping call the steps without a check.
    for (const Sequence& sequence : argSequences)
        if (sequence)
            sequences.push_back(sequence);
}

void KESSequenceQueue::InsertAtFront(Sequence sequence)
{
    sequences.push_front(std::move(sequence));
}

void KESSequenceQueue::BeginSequences(Listener<> onComplete, SequenceHandler argOnSequenceStart,
                                      SequenceHandler argOnSequenceEnd)
{
    onCompleteCB = std::move(onComplete);
    onSequenceStart = std::move(argOnSequenceStart);
    onSequenceEnd = std::move(argOnSequenceEnd);
    PlayNextSequence();
}

void KESSequenceQueue::PlayNextSequence()
{
    if (sequences.empty())
        return Finish(true);
    // Set before the start, since the completion of work that ends at once is compared with
    // currSequence.
    currSequence = std::move(sequences.front());
    sequences.pop_front();
    const Sequence step = currSequence; // the start may already end it
    onSequenceStart(step);
    // The callback holds the step weakly: the step may store it, and a strong reference would then
    // keep the step alive.
    step->StartSequence({*this, [this, started = std::weak_ptr(step)] {
                             const Sequence ended = started.lock();
                             if (!ended || currSequence != ended)
                                 return; // it was cancelled or skipped, and its work has only finished now
                             onSequenceEnd(ended);
                             PlayNextSequence();
                         }});
}

void KESSequenceQueue::Finish(bool performComplete)
{
    // All state is reset before the callback runs, so that it may fill and begin the queue again.
    currSequence = nullptr;
    sequences.clear();
    onSequenceStart = onSequenceEnd = {};
    const Listener<> onComplete = std::exchange(onCompleteCB, {});
    if (performComplete)
        onComplete();
}

void KESSequenceQueue::SkipSequence()
{
    if (!currSequence || !currSequence->canBeSkipped())
        return;
    CancelCurrentSequence(false);
    // With B auto-skippable and C not, skipping A also skips B and then starts C; B gets no start
    // or end callback.
    while (!sequences.empty() && sequences.front()->canBeAutoSkipped()) {
        const Sequence skipped = std::move(sequences.front());
        sequences.pop_front();
        skipped->SkipSequence();
    }
    PlayNextSequence();
}

void KESSequenceQueue::CancelCurrentSequence(bool performCallback)
{
    if (const Sequence cancelled = currSequence) {
        cancelled->CancelSequence(performCallback, true);
        if (currSequence == cancelled) // its completion may have started the next
            currSequence = nullptr;
    }
}

void KESSequenceQueue::CancelAllSequences(bool performComplete)
{
    // Without the callback, as a completion here would start the next waiting step.
    CancelCurrentSequence(false);
    Finish(performComplete);
}

void KESSequenceQueue::DoUpdate(const KESTimeVals& timeVals)
{
    if (const Sequence playing = currSequence)
        playing->DoUpdate(timeVals);
}

void KESSequenceableAction::StartSequence(Listener<> onComplete)
{
    onCompleteCallback = [self = weak_from_this(), onComplete] {
        const auto action = self.lock();
        if (!action)
            return;
        // Cleanup comes first because onComplete may start the next step at once.
        action->CleanUp();
        onComplete();
        action->onCompleteCallback = {};
    };
    sequencedAction(onCompleteCallback);
}

void KESSequenceableAction::CancelSequence(bool performCallback, bool)
{
    isInterrupted = true;
    if (!performCallback)
        return CleanUp();
    if (const Listener<> complete = std::exchange(onCompleteCallback, {}))
        complete();
}

void KESSequenceableAction::SkipSequence()
{
    isInterrupted = true;
    CleanUp();
}

void KESSequenceableAction::CleanUp()
{
    if (const Cleanup cleanup = std::exchange(cleanupAction, nullptr))
        cleanup(isInterrupted);
}

} // namespace vorpex

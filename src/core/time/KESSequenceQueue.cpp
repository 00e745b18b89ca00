#include "core/time/KESSequenceQueue.h"

#include <utility>

namespace vorpex
{

void KESSequenceQueue::Enqueue(const std::vector<Sequence>& argSequences)
{
    for (const Sequence& sequence : argSequences)
        if (sequence)
            sequences.push_back(sequence);
}

void KESSequenceQueue::InsertAtFront(Sequence argSequence)
{
    sequences.push_front(std::move(argSequence));
}

void KESSequenceQueue::BeginSequences(Listener<> argOnComplete, SequenceHandler argOnSequenceStart,
                                      SequenceHandler argOnSequenceEnd)
{
    onCompleteCB = std::move(argOnComplete);
    onSequenceStart = std::move(argOnSequenceStart);
    onSequenceEnd = std::move(argOnSequenceEnd);
    PlayNextSequence();
}

void KESSequenceQueue::PlayNextSequence()
{
    if (sequences.empty())
        return Finish(true);
    currSequence = std::move(sequences.front());
    sequences.pop_front();
    const Sequence step = currSequence; // the start may already end it
    onSequenceStart(step);
    step->StartSequence({*this, [this, started = std::weak_ptr(step)] {
                             const Sequence ended = started.lock();
                             if (!ended || currSequence != ended)
                                 return; // it was cancelled or skipped, and its work has only finished now
                             onSequenceEnd(ended);
                             PlayNextSequence();
                         }});
}

void KESSequenceQueue::Finish(bool argPerformComplete)
{
    currSequence = nullptr;
    sequences.clear();
    onSequenceStart = onSequenceEnd = {};
    const Listener<> onComplete = std::exchange(onCompleteCB, {});
    if (argPerformComplete)
        onComplete();
}

void KESSequenceQueue::SkipSequence()
{
    if (!currSequence || !currSequence->canBeSkipped())
        return;
    CancelCurrentSequence(false);
    while (!sequences.empty() && sequences.front()->canBeAutoSkipped()) {
        const Sequence skipped = std::move(sequences.front());
        sequences.pop_front();
        skipped->SkipSequence();
    }
    PlayNextSequence();
}

void KESSequenceQueue::CancelCurrentSequence(bool argPerformCallback)
{
    if (const Sequence cancelled = currSequence) {
        cancelled->CancelSequence(argPerformCallback, true);
        if (currSequence == cancelled) // its completion may have started the next
            currSequence = nullptr;
    }
}

void KESSequenceQueue::CancelAllSequences(bool argPerformComplete)
{
    CancelCurrentSequence(false);
    Finish(argPerformComplete);
}

void KESSequenceQueue::DoUpdate(const KESTimeVals& timeVals)
{
    if (const Sequence playing = currSequence)
        playing->DoUpdate(timeVals);
}

void KESSequenceableAction::StartSequence(Listener<> argOnComplete)
{
    onCompleteCallback = [self = weak_from_this(), argOnComplete] {
        const auto action = self.lock();
        if (!action)
            return;
        action->CleanUp();
        argOnComplete();
        action->onCompleteCallback = {};
    };
    sequencedAction(onCompleteCallback);
}

void KESSequenceableAction::CancelSequence(bool argPerformCallback, bool)
{
    isInterrupted = true;
    if (!argPerformCallback)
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

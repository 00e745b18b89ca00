// Presentations that play one after the other and may be cut short.
#pragma once

#include "core/managers/KESIUpdatable.h"
#include "platform/base/Listener.h"

#include <functional>
#include <limits>
#include <list>
#include <memory>
#include <vector>

namespace vorpex
{

class KESISequence : public KESIUpdatable
{
public:
    /// A skip may end this step while it plays.
    virtual bool canBeSkipped() const = 0;
    /// Whether this step is skipped too when the player skips an earlier one.
    virtual bool canBeAutoSkipped() const = 0;
    /// Calls back once, when finished.
    virtual void StartSequence(Listener<> onComplete) = 0;
    /// With the callback, the step reports its completion as if it had finished.
    virtual void CancelSequence(bool performCallback, bool immediate) = 0;
    /// Called instead of StartSequence when the step is skipped.
    virtual void SkipSequence() = 0;
    virtual float GetDuration() const = 0; // seconds
};

/// A step that only the player ends: it can be neither skipped nor cancelled.
class PlayerEndedSequence : public KESISequence
{
public:
    bool canBeSkipped() const override { return false; }
    bool canBeAutoSkipped() const override { return false; }
    void CancelSequence(bool, bool) override {}
    void SkipSequence() override {}
    float GetDuration() const override { return std::numeric_limits<float>::max(); }
};

class KESSequenceQueue : public KESIUpdatable, public Referable
{
public:
    using Sequence = std::shared_ptr<KESISequence>;
    using SequenceHandler = Listener<const Sequence&>;

    /// Steps that wait, without the playing one.
    int Length() const { return static_cast<int>(sequences.size()); }
    void Enqueue(const std::vector<Sequence>& argSequences);
    void InsertAtFront(Sequence sequence);

    /// The first callback comes when the queue has run empty; the others around each step that plays through.
    void BeginSequences(Listener<> onComplete = {}, SequenceHandler argOnSequenceStart = {},
                        SequenceHandler argOnSequenceEnd = {});
    /// Skips to the next step that can't be auto-skipped. Does nothing when the playing step can't be
    /// skipped.
    void SkipSequence();
    void CancelCurrentSequence(bool performCallback);
    void CancelAllSequences(bool performComplete);

    bool IsSequencePlaying() const { return currSequence != nullptr; }
    const Sequence& CurrSequence() const { return currSequence; }

    /// The owner calls this every frame.
    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    void PlayNextSequence();
    void Finish(bool performComplete);

    std::list<Sequence> sequences;
    Sequence currSequence;
    Listener<> onCompleteCB;
    SequenceHandler onSequenceStart;
    SequenceHandler onSequenceEnd;
};

/// Turns any action with a completion callback into a step.
class KESSequenceableAction : public KESISequence, public std::enable_shared_from_this<KESSequenceableAction>
{
public:
    using Work = std::function<void(Listener<> done)>;
    /// Runs once, however the step ends; true when it was cancelled or skipped.
    using Cleanup = std::function<void(bool isInterrupted)>;

    explicit KESSequenceableAction(Work argSequencedAction, Cleanup argCleanupAction = nullptr,
                                   bool canBeSkipped = false, bool canBeAutoSkipped = false)
        : sequencedAction(std::move(argSequencedAction)), cleanupAction(std::move(argCleanupAction)),
          isSkippable(canBeSkipped), isAutoSkippable(canBeAutoSkipped)
    {
    }

    bool canBeSkipped() const override { return isSkippable; }
    bool canBeAutoSkipped() const override { return isAutoSkippable; }
    void StartSequence(Listener<> onComplete) override;
    void CancelSequence(bool performCallback, bool immediate) override;
    void SkipSequence() override;
    float GetDuration() const override { return 0; }

private:
    void CleanUp();

    Work sequencedAction;
    Cleanup cleanupAction;
    Listener<> onCompleteCallback; // while the work runs
    bool isSkippable;
    bool isAutoSkippable;
    bool isInterrupted = false;
};

} // namespace vorpex

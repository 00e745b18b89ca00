// Tweens that start together and report once when all have ended.
#pragma once

#include "core/tween/TweenGroup.h"

namespace vorpex
{

/// Made with std::make_shared. The tween manager keeps it alive while it plays, so its maker may let go of it
/// after StartSequence. When it has ended it is empty and can be filled again.
class KESTweenSequencer : public TweenGroup, public std::enable_shared_from_this<KESTweenSequencer>
{
public:
    CallbackList<> onSequenceStarted;
    /// Both take (isCancelled, isUndo) and come once per run, in this order.
    CallbackList<bool, bool> onSequenceCleanup;
    CallbackList<bool, bool> onSequenceCompleted;

    /// Refused while playing.
    void AddTweener(Tweener tweener) override;

    /// A sequence without tweeners completes at once.
    void StartSequence();
    /// Stops every tweener where it is. When their completion callbacks run and all of them had begun, the
    /// sequence counts as completed, not as cancelled.
    void CancelSequence(OnComplete callbacks = OnComplete::IsSkipped, bool isUndo = false);
    void ForceCleanupSequence(bool isCancelled, bool isUndo = false)
    {
        HandleCleanupSequence(isCancelled, isUndo);
    }

    /// Lets go of the tweeners that have ended; completes when none is left.
    void CheckIfAllTweensCompleted() override;

protected:
    virtual void HandleCleanupSequence(bool isCancelled, bool isUndo);
    virtual void HandleSequenceCompleted(bool isCancelled = false, bool isUndo = false);

private:
    void StopAllTweeners(OnComplete callbacks);

    bool isBeingCancelled = false; // then only tweeners that had begun count as ended
};

/// A whole sequence as one tween: delayed, tracked or placed inside another sequence. It lasts as long as
/// the sequence plays, and at least the duration that the sequence has now.
///     std::make_shared<KESSequenceTweener>(sequence, 0.5f)->Start();
class KESSequenceTweener : public KESTweenerBase
{
public:
    explicit KESSequenceTweener(std::shared_ptr<KESTweenSequencer> sequence, float argDelay = 0);

    /// Cancels the sequence if it plays, and lets go of it.
    void CancelSequenceTweener(OnComplete callbacks = OnComplete::IsSkipped, bool isUndo = false);
    void CleanupTweenForReuse() override;

protected:
    void PerformTween(float, bool) override {}
    bool IsTweenReadyToEnd() override;

private:
    void Begin();
    void Finish() { CancelSequenceTweener(OnComplete::IsCalled); }
    void FinishAtCleanup(KESTweenerBase&) { Finish(); }

    std::shared_ptr<KESTweenSequencer> tweenSequence;
};

} // namespace vorpex

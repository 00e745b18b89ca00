#pragma once

#include "core/tween/TweenGroup.h"

namespace vorpex
{

/// A sequence whose speed can change and whose tweeners can all be ended at once. Tweeners may be added
/// while it plays, but it starts only those that it has when it begins.
class KESTweenSequenceController : public TweenGroup
{
public:
    /// Both take (isCancelled, isUndo).
    Listener<bool, bool> onSequenceCleanup;
    Listener<bool, bool> onSequenceCompleted;

    void StartSequence();
    void CancelSequence(bool isUndoCancel, bool callOnComplete);
    /// Ends the tweeners from last to first. With completion callbacks, ending the first completes the
    /// sequence.
    void EndTweeners(bool tweenValueToEnd, bool callOnComplete);
    void SetSpeedMultiplier(float timeScale);

    /// Lets go of every tweener that isn't running; completes when none is left.
    void CheckIfAllTweensCompleted() override;

protected:
    virtual void HandleCleanupSequence(bool isCancelled, bool isUndo);
    virtual void HandleSequenceCompleted(bool isCancelled, bool isUndo);

private:
    void StopAllTweeners(bool callOnComplete);
};

} // namespace vorpex

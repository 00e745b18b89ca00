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
    void CancelSequence(OnComplete callbacks = OnComplete::IsSkipped, bool isUndo = false);
    /// Ends the tweeners from last to first. With completion callbacks, ending the first completes the
    /// sequence.
    void EndTweeners(TweenedValue value, OnComplete callbacks);
    void SetSpeedMultiplier(float timeScale);

    /// Lets go of every tweener that isn't running; completes when none is left.
    void CheckIfAllTweensCompleted() override;

protected:
    virtual void HandleCleanupSequence(bool isCancelled, bool isUndo);
    virtual void HandleSequenceCompleted(bool isCancelled = false, bool isUndo = false);

private:
    void StopAllTweeners(OnComplete callbacks);
};

} // namespace vorpex

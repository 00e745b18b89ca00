#pragma once

#include "engine/actions/BoardAction.h"
#include "game/Forward.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// What the level session asks of the board on the screen (BubbleBoardView).
class SessionBoard
{
public:
    virtual ~SessionBoard() = default;

    /// Plays what a shot did. Afterwards, never within this call and exactly once, the session gets
    /// OnBubbleShotAnimationCompleted, also when the animation was cancelled.
    virtual void PerformBubbleShotAnimationSequence(const BoardActionList& actionList,
                                                    const BubbleBoard& prevBoardState) = 0;
    /// Drops what is left of a won board and counts the remaining shots; then comes `onBoardCleared`, and
    /// at the end OnClearBoardAnimationCompleted, each exactly once.
    virtual void PerformClearBoardAnimationSequence(Listener<> onBoardCleared) = 0;
    virtual void ClearBoardImmediately() = 0;
    virtual void UpdateBubbleSymbolVisibility() = 0;
};

} // namespace vorpex

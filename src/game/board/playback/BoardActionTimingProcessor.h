// Turns the action list of a shot into phases that play one after the other.
#pragma once

#include "game/board/playback/BoardActionPhaseGrid.h"

#include <vector>

namespace vorpex
{

/// Computes times only: it makes no views and no tweens. One serves one shot.
class BoardActionTimingProcessor
{
public:
    explicit BoardActionTimingProcessor(const BubbleAnimationParameters& argParameters)
        : animParams(argParameters)
    {
    }

    /// In playing order: pops spread, drops fall, the camera follows, then perhaps a firefly starts anew.
    std::vector<PhaseGridPtr> actionPhaseGrids;

    /// `argPrevBoardState` is the board before the shot.
    void ProcessBoardActions(const BoardActionList& argBoardActionList, const BubbleBoard& argPrevBoardState);

private:
    class Sorter;
    void SortBoardActionsIntoPhaseGrids(const BoardActionList& argBoardActionList,
                                        const BubbleBoard& argPrevBoardState);
    void CalculatePhaseOffsetTimings();

    const BubbleAnimationParameters& animParams;
};

} // namespace vorpex

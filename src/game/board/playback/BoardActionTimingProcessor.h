#pragma once

#include "game/board/playback/BoardActionPhaseGrid.h"

#include <vector>

namespace vorpex
{

/// Turns the action list of a shot into phases that play one after the other. Computes times only: it makes
/// no views and no tweens. One serves one shot.
class BoardActionTimingProcessor
{
public:
    explicit BoardActionTimingProcessor(const BubbleAnimationParameters& parameters) : animParams(parameters)
    {
    }

    /// In playing order: pops spread, drops fall, the camera follows, then perhaps a firefly starts anew.
    std::vector<PhaseGridPtr> actionPhaseGrids;

    /// `prevBoardState` is the board before the shot.
    void ProcessBoardActions(const BoardActionList& boardActionList, const BubbleBoard& prevBoardState);

private:
    class Sorter;
    void SortBoardActionsIntoPhaseGrids(const BoardActionList& boardActionList,
                                        const BubbleBoard& prevBoardState);
    void CalculatePhaseOffsetTimings();

    const BubbleAnimationParameters& animParams;
};

} // namespace vorpex

// The phases in which bubbles fall and the camera follows the board.
#pragma once

#include "game/board/playback/BoardActionPhaseGrid.h"
#include "platform/base/Geometry.h"

#include <utility>

namespace vorpex
{

class PhaseGridTriggerPropagation;

/// Bubbles that lost their hold. What hangs together falls together, right after the last pop beside it.
class PhaseGridDrop : public BoardActionPhaseGrid
{
public:
    PhaseGridDrop(std::shared_ptr<const PhaseGridTriggerPropagation> argPreviousTriggerPhaseGrid,
                  const BubbleAnimationParameters& parameters);

    bool CheckForPhaseDelimiter(const BoardAction& action) const override;
    void ParseNextBoardAction(const BoardActionPtr& action) override;
    void ProcessPhaseActionTimings() override;
    float GetTotalDuration() const override;

    /// A cheer over the places where the bubbles land.
    using DropEnd = std::pair<TimingGroupPtr, Vector3>;
    std::optional<BubblePopupTextEffectEventData>
    GetPopupTextEffectEventParamsForDropPositions(const std::vector<DropEnd>& dropEnds) const;

private:
    std::shared_ptr<const PhaseGridTriggerPropagation> previousTriggerPhaseGrid;
};

/// The camera scrolls, since the board's lowest row has changed.
class PhaseGridCameraScroll : public BoardActionPhaseGrid
{
public:
    int prevRow;
    int targetRow;

    PhaseGridCameraScroll(int argPrevRow, int argTargetRow, const BubbleAnimationParameters& parameters)
        : BoardActionPhaseGrid(Kind::CameraScroll, parameters), prevRow(argPrevRow), targetRow(argTargetRow)
    {
    }
    bool CheckForPhaseDelimiter(const BoardAction&) const override { return true; }
    void ParseNextBoardAction(const BoardActionPtr&) override {}
    void ProcessPhaseActionTimings() override {}
    float GetTotalDuration() const override;
};

} // namespace vorpex

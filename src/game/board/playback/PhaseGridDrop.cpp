/*
 * Sets when bubbles that have lost their hold start to fall, and where and when a text appears
 * over them. Drops are filed one group per action in the cell of their bubble. The timing step
 * then gives each connected cluster one common start, read from the pop times of the trigger phase
 * before it, so that phase has to be timed first. The duration and the text's delay build on these
 * starts.
 */
#include "game/board/playback/PhaseGridDrop.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/Bubble.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubblePopupTextEffect.h"
#include "game/board/playback/PhaseGridTriggerPropagation.h"

#include <algorithm>

namespace vorpex
{

PhaseGridDrop::PhaseGridDrop(std::shared_ptr<const PhaseGridTriggerPropagation> argPreviousTriggerPhaseGrid,
                             const BubbleAnimationParameters& parameters)
    : BoardActionPhaseGrid(Kind::Drop, parameters),
      previousTriggerPhaseGrid(std::move(argPreviousTriggerPhaseGrid))
{
}

bool PhaseGridDrop::CheckForPhaseDelimiter(const BoardAction& action) const
{
    return action.kind != BoardActionKind::Drop;
}

void PhaseGridDrop::ParseNextBoardAction(const BoardActionPtr& action)
{
    BoardActionPhaseGrid::ParseNextBoardAction(action);
    GetCellAt(static_cast<const BoardActionBubbleDrop&>(*action).bubbleDropped->position)
        .AddActionToNewActionGroup(action);
}

void PhaseGridDrop::ProcessPhaseActionTimings()
{
    // A single bubble stands twice in its cluster, which does no harm here.
    for (const std::vector<PhaseCellPtr>& cluster : GetAllConnectedNeighborGroups(1)) {
        // With pops at 0.2 and 0.5 beside the cluster and a chain delay of 0.1, all its cells
        // start at 0.6. A cluster with no pop beside it keeps 0 and starts at 0.1.
        float lastPop = 0;
        for (const PhaseCellPtr& cell : cluster)
            for (const TimingGroupPtr& pop :
                 previousTriggerPhaseGrid->FindActionGroupsAround<BoardActionBubblePop>(cell->position))
                lastPop = std::max(lastPop, pop->actionTime);
        for (const PhaseCellPtr& cell : cluster)
            cell->actionGroups.front()->actionTime = lastPop + animParams.actionChainDelay;
    }
}

float PhaseGridDrop::GetTotalDuration() const
{
    return GetLastActionStartTime() + animParams.maxDropDuration;
}

std::optional<BubblePopupTextEffectEventData>
PhaseGridDrop::GetPopupTextEffectEventParamsForDropPositions(const std::vector<DropEnd>& dropEnds) const
{
    // The average below divides by the number of ends.
    if (dropEnds.empty())
        return std::nullopt;
    Vector3 sum;
    float lastStart = 0;
    for (const auto& [group, end] : dropEnds) {
        sum += end;
        lastStart = std::max(lastStart, group->actionTime);
    }
    // One unit above the average landing place: drops ending at x 1 and 3 put it at x 2. The delay
    // allows the last group to start the longest drop.
    return BubblePopupTextEffectEventData{sum / static_cast<float>(dropEnds.size()) + Vector3(0, 1),
                                          static_cast<int>(dropEnds.size()),
                                          lastStart + animParams.maxDropDuration};
}

float PhaseGridCameraScroll::GetTotalDuration() const
{
    return animParams.scrollDuration;
}

} // namespace vorpex

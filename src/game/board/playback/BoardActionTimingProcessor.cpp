/*
 * Turns the flat list of a shot's board actions into phases with start times. The sorter feeds
 * actions to the current phase until that phase reports a delimiter, and replays each finished
 * phase on a copy of the board to learn how far the bubbles reach. A trigger phase, with a drop
 * phase if one follows, forms a cycle, and a camera scroll is put behind it when the lowest row
 * has changed. Only then are the phases timed, first each within itself and then against one
 * another.
 */
#include "game/board/playback/BoardActionTimingProcessor.h"

#include "engine/actions/BoardActions.h"
#include "engine/level/BubbleBoard.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/playback/PhaseGridDrop.h"
#include "game/board/playback/PhaseGridTriggerPropagation.h"

#include <algorithm>

namespace vorpex
{

/// Cuts the list into phases, while a copy of the board follows the shot.
class BoardActionTimingProcessor::Sorter
{
public:
    // The board is cloned so that replaying the shot leaves the caller's board alone. LowestRow
    // reads that clone, which works because board is declared before the row members and is
    // therefore initialized first.
    Sorter(const BubbleBoard& prevBoardState, const BubbleAnimationParameters& argAnimParams)
        : board(prevBoardState.Clone()), animParams(argAnimParams), currentLowestRow(LowestRow()),
          prevLowestRow(currentLowestRow)
    {
        StartPhase(std::make_shared<PhaseGridTriggerPropagation>(argAnimParams));
    }

    void Parse(const BoardActionPtr& action)
    {
        // The delimiting action isn't part of the phase that it ends: it decides which phase comes
        // next and is then parsed by that one. A Drop after a trigger phase opens a drop phase in
        // the same cycle; other combinations end the cycle and open a new trigger phase.
        if (phases.back()->CheckForPhaseDelimiter(*action)) {
            FinishPhase();
            const PhaseGridPtr finished = phases.back();
            if (finished->kind == BoardActionPhaseGrid::Kind::TriggerPropagation &&
                action->kind == BoardActionKind::Drop) {
                StartPhase(std::make_shared<PhaseGridDrop>(
                    std::static_pointer_cast<PhaseGridTriggerPropagation>(finished), animParams));
            } else {
                // Has to come before StartPhase, so that the scroll stands between the two cycles
                // and the new trigger phase is the last entry, which receives the actions.
                FinishCycle();
                StartPhase(std::make_shared<PhaseGridTriggerPropagation>(animParams));
            }
        }
        phases.back()->ParseNextBoardAction(action);
    }

    std::vector<PhaseGridPtr> Finish()
    {
        // FinishPhase goes first: it works on the last entry, which must not be a scroll yet, and
        // it updates the row that FinishCycle compares.
        FinishPhase();
        FinishCycle();
        // Invalid phases are removed only at the end, when their actions have already been
        // replayed on the board.
        std::erase_if(phases, [](const PhaseGridPtr& phase) { return !phase->IsPhaseGridValid(); });
        return std::move(phases);
    }

private:
    /// The camera never goes up beyond this one.
    int LowestRow() const
    {
        // Rows count downwards, so the larger index is the lower row. If the limit were 10, lowest
        // rows 7 and 9 would both give 10 and cause no scroll, while 13 would give 13.
        return std::max(BubbleBoard::END_ZONE_LIMIT_ROW_INDEX, board.bubbleGrid.GetLowestRow());
    }
    void StartPhase(PhaseGridPtr phase) { phases.push_back(std::move(phase)); }

    void FinishPhase()
    {
        // Only actions that fill or empty a place matter for the lowest row; other kinds are
        // passed over. An added bubble is cloned, so the board doesn't share it with the action.
        for (const BoardActionPtr& action : phases.back()->allPhaseBoardActions) {
            if (action->kind == BoardActionKind::Add)
                board.SetBubble(static_cast<const BoardActionBubbleAdd&>(*action).bubble->Clone());
            else if (action->kind == BoardActionKind::Pop)
                board.ClearBubbleAt(static_cast<const BoardActionBubblePop&>(*action).bubble->position);
            else if (action->kind == BoardActionKind::Drop)
                board.ClearBubbleAt(
                    static_cast<const BoardActionBubbleDrop&>(*action).bubbleDropped->position);
        }
        currentLowestRow = LowestRow();
    }

    void FinishCycle()
    {
        // Compares the rows at the two ends of the cycle, so a row that was gained and lost again
        // within it causes no scroll.
        if (currentLowestRow == prevLowestRow)
            return;
        phases.push_back(
            std::make_shared<PhaseGridCameraScroll>(prevLowestRow, currentLowestRow, animParams));
        prevLowestRow = currentLowestRow;
    }

    BubbleBoard board;
    const BubbleAnimationParameters& animParams;
    std::vector<PhaseGridPtr> phases;
    int currentLowestRow;
    int prevLowestRow; // when the cycle began
};

void BoardActionTimingProcessor::ProcessBoardActions(const BoardActionList& boardActionList,
                                                     const BubbleBoard& prevBoardState)
{
    SortBoardActionsIntoPhaseGrids(boardActionList, prevBoardState);
    // A later phase may still add actions to an earlier one, so all do this before any is timed.
    for (const PhaseGridPtr& phase : actionPhaseGrids)
        phase->ProcessMultiPhaseActions(actionPhaseGrids);
    // Durations and start times are read by the offset step below, so every phase must have its
    // own timings before that.
    for (const PhaseGridPtr& phase : actionPhaseGrids)
        phase->ProcessPhaseActionTimings();
    CalculatePhaseOffsetTimings();
}

void BoardActionTimingProcessor::SortBoardActionsIntoPhaseGrids(const BoardActionList& boardActionList,
                                                                const BubbleBoard& prevBoardState)
{
    Sorter sorter(prevBoardState, animParams);
    for (const BoardActionPtr& action : boardActionList)
        sorter.Parse(action);
    actionPhaseGrids = sorter.Finish();
}

void BoardActionTimingProcessor::CalculatePhaseOffsetTimings()
{
    // Suppose a trigger phase lasts 1.0, the last drop starts at 1.4 and a scroll takes 0.5.
    // Trigger and drop both get offset 0, and busyUntil becomes 1.4. The scroll gets 0 + 1.4 and
    // moves start to 0.5. The next trigger phase then gets 0.5 + 1.4 = 1.9, just when the scroll
    // ends.
    float start = 0;
    float busyUntil = 0; // after `start`: the last pop is over, or the last drop has begun
    for (const PhaseGridPtr& phase : actionPhaseGrids) {
        switch (phase->kind) {
        case BoardActionPhaseGrid::Kind::TriggerPropagation:
            if (static_cast<const PhaseGridTriggerPropagation&>(*phase).IsBegunByFirefly())
                start += animParams.fireflyExecuteMoveDuration; // it is on its way
            // Uses up the busy time of the previous cycle, before busyUntil is replaced by the
            // duration of this phase.
            start += busyUntil;
            phase->phaseStartTimeOffset = start;
            busyUntil = phase->GetTotalDuration();
            break;
        case BoardActionPhaseGrid::Kind::Drop:
            // A drop phase shares the offset of its trigger phase and runs beside it, so start
            // stays put and the later of the two ends counts.
            phase->phaseStartTimeOffset = start;
            busyUntil = std::max(busyUntil, phase->GetLastActionStartTime());
            break;
        case BoardActionPhaseGrid::Kind::CameraScroll:
            phase->phaseStartTimeOffset = start + busyUntil;
            // busyUntil is left as it is, because the next trigger phase still has to add it.
            start += animParams.scrollDuration;
            break;
        }
    }
}

} // namespace vorpex

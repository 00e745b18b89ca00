// How a move is resolved: which of the requested actions comes next, and when the bubbles are asked.
#include "engine/level/BubbleBoard.h"

#include "engine/actions/BoardActions.h"

#include <utility>

namespace vorpex
{

/// Secondary kinds wait until no primary one is left.
static bool IsPrimary(BoardActionKind kind)
{
    // Relies on the order of the enum: kinds declared before ColorChange are primary. Where a new
    // kind is inserted decides when it is performed.
    return kind < BoardActionKind::ColorChange;
}

const BoardActionList& BubbleBoard::ExecuteBoardAction(BoardActionPtr stateChange, MoveMode mode)
{
    return ExecuteBoardActions(BoardActionList(std::move(stateChange)), mode);
}

// Performs requests until none is left, including those that actions and bubbles add on the way.
// Once the others are used up, bubbles cut off from the roof are looked for, then actions waiting
// for the drops run, and the turn ends last.
const BoardActionList& BubbleBoard::ExecuteBoardActions(const BoardActionList& stateChangeRequests,
                                                        MoveMode mode)
{
    // Copied before the result list is cleared, so the caller may pass in the list returned by the
    // previous move.
    currRequests = stateChangeRequests;
    changesPerformed.Clear();
    bool hasTurnStarted = false;
    bool isDropCheckDone = false;
    bool hasTurnEnded = false;
    while (!currRequests.IsEmpty()) {
        const int next = GetNextPrioritizedActionToExecute();
        const BoardActionKind kind = currRequests[next]->kind;
        const bool isAfterDrops = kind == BoardActionKind::ExecuteAfterDrops;
        // Bubbles hear of the turn before the launch is performed. `next` was chosen earlier and
        // stays right only as long as they add their requests behind it.
        if (mode == MoveMode::Fire && !hasTurnStarted && kind == BoardActionKind::Launch) {
            hasTurnStarted = true;
            for (const BubblePtr& bubble : bubbleGrid.GetEntriesList())
                bubble->OnTurnStarting(*this, currRequests);
        }
        if (!isAfterDrops)
            PerformAction(next);
        if (mode == MoveMode::Aim) {
            // The unperformed requests follow the performed action in the result.
            changesPerformed.Add(currRequests);
            break;
        }
        if (isAfterDrops && isDropCheckDone) {
            // What it does may cut off more bubbles.
            if (PerformAction(next))
                isDropCheckDone = false;
        } else if (!isDropCheckDone && (isAfterDrops || currRequests.IsEmpty())) {
            // A waiting action stays in the list during this round and is met again once the check
            // is done.
            PerformTick();
            isDropCheckDone = true;
        }
        // Bubbles may request more here; the loop performs that too, but doesn't ask them a second
        // time.
        if (currRequests.IsEmpty() && isDropCheckDone && !hasTurnEnded) {
            hasTurnEnded = true;
            for (const BubblePtr& bubble : bubbleGrid.GetEntriesList())
                bubble->OnTurnEnding(*this, currRequests);
        }
    }
    return changesPerformed;
}

// Takes the first primary request, or the first of all if there is none: secondary, secondary,
// primary gives 2. The list must not be empty.
int BubbleBoard::GetNextPrioritizedActionToExecute() const
{
    for (int i = 0; i < currRequests.Count(); ++i)
        if (IsPrimary(currRequests[i]->kind))
            return i;
    return 0;
}

bool BubbleBoard::PerformAction(int requestIndex)
{
    const BoardActionPtr action = currRequests.RemoveAt(requestIndex);
    if (!action->CanExecute(*this))
        return false;
    // The action's index in the result: 0 for the first one performed.
    action->timeProcessed = changesPerformed.Count();
    changesPerformed.Add(action);
    action->Execute(*this, currRequests);
    // Neighbours are told after Execute, so they see the board as already changed.
    if (const RowCol cell = action->GetCellNoticedByNeighbors(); cell != RowCol::INVALID)
        bubbleGrid.ForEachNeighborOf(cell, [&](const BubblePtr& neighbor) {
            neighbor->OnActionPerformed(*this, *action, currRequests);
        });
    return true;
}

void BubbleBoard::PerformTick()
{
    for (const BubblePtr& bubble : bubbleGrid.GetAllDisconnectedEntries())
        bubble->OnDisconnectedFromRoof(*this, currRequests);
}

} // namespace vorpex

// Phases that put a board aside on the level stack, and later join it to another.
//
// Boards only move by even numbers of rows, which keeps their shape. Where that leaves no room, two rows
// meet.
#include "engine/level/BoardEdits.h"
#include "platform/base/Log.h"
#include "tools/generator/phases/PhaseFamilies.h"

namespace vorpex::GeneratorPhases
{
namespace
{

using Combination = void (*)(BubbleBoard& board, const BubbleBoard& stored);

// Clears the lowest bit, so 5 gives 4 and 4 stays 4. Negative numbers go down as well: -1 gives
// -2, where dividing and multiplying by 2 would give 0.
int RoundDownToEven(int rows)
{
    return rows - (rows & 1);
}

// The stack gets a clone, so later phases can edit the current board without changing the stored
// one.
void Push(BubbleBoard& board)
{
    levelStack().push_back(board.Clone());
}

void PushAndClear(BubbleBoard& board)
{
    // The push has to come first, or an empty board would be stored.
    Push(board);
    board.ClearEntireBoard();
}

// Only the grids change places; the other fields of both boards stay where they are. The stack
// keeps its depth, and swapping twice restores both. An empty stack leaves the board as it is,
// without a warning.
void SwapWithTop(BubbleBoard& board)
{
    if (!levelStack().empty())
        std::swap(board.bubbleGrid, levelStack().back().bubbleGrid);
}

// Shared by every pop and peek. The combination edits the current board and sees the stored one as
// const, so a peek leaves the stack's top fit for another use.
void CombineWithTop(BubbleBoard& board, Combination combine, bool shouldOnlyPeek)
{
    // Calling back() on an empty stack is undefined, so the board is left unchanged instead. A
    // peek logs the same warning as a pop.
    if (levelStack().empty()) {
        LogWarning("Attempting to pop an empty level stack");
        return;
    }
    combine(board, levelStack().back());
    // The combination reads the stored board by reference, inside the stack. Removing it any
    // earlier would leave that reference dangling.
    if (!shouldOnlyPeek)
        levelStack().pop_back();
}

// Only builds the action. The stack is looked at when the phase runs, not when the list of phases
// is made.
PhaseAction Pop(Combination combine)
{
    return With(CombineWithTop, combine, false);
}

// Like Pop, but the stored board stays on the stack, so several phases can use it in turn.
PhaseAction Peek(Combination combine)
{
    return With(CombineWithTop, combine, true);
}

void InsertAbove(BubbleBoard& board, const BubbleBoard& stored)
{
    // A stored board whose lowest row is 5 takes six rows, and the shift is 6. With a lowest row
    // of 4 it takes five, but the shift is 4, so its last row meets the first row of the old
    // board.
    const RowCol shift(RoundDownToEven(stored.bubbleGrid.GetLowestRow() + 1), 0);
    // The old board moves before the copy, or the stored bubbles would be shifted along with it.
    MoveBubbles(board, [&](RowCol cell) { return cell + shift; });
    CopyBubblesFrom(board, stored);
}

void InsertBelow(BubbleBoard& board, const BubbleBoard& stored)
{
    // With a lowest row of 5 the stored board starts at row 6. With a lowest row of 4 it starts at
    // row 4 and meets the last row of the existing board.
    CopyBubblesFrom(board, stored, RoundDownToEven(board.bubbleGrid.GetLowestRow() + 1));
}

// Neither board is moved, so each stored bubble keeps its own cell. The existing board isn't
// cleared first.
void Overlay(BubbleBoard& board, const BubbleBoard& stored)
{
    CopyBubblesFrom(board, stored);
}

/// Where the two meet, the old board wins.
void InsertMiddle(BubbleBoard& board, const BubbleBoard& stored)
{
    // The board is cleared and built up again, so its old content has to be kept apart.
    const BubbleBoard old = board.Clone();
    // With a lowest row of 7 in the old board and 3 in the stored one, rows 0 to 4 stay and the
    // stored board fills rows 4 to 7. The lower part would need a shift of 3 to start at row 8;
    // rounded down it is 2, so rows 5 to 7 go to 7 to 9. Rows 4 and 7 are where the boards meet.
    const int lastUpperRow = (old.bubbleGrid.GetLowestRow() + 1) / 2;
    const int firstInsertedRow = RoundDownToEven(lastUpperRow);
    const int lowerShift =
        RoundDownToEven(firstInsertedRow + stored.bubbleGrid.GetLowestRow() - lastUpperRow);
    board.ClearEntireBoard();
    // The stored board goes in first, so that the old bubbles copied after it take the shared
    // cells.
    CopyBubblesFrom(board, stored, firstInsertedRow);
    for (const RowCol cell : CellsDownToLowestRow(old))
        if (const BubblePtr& bubble = old.GetBubbleAt(cell))
            CopyBubbleTo(board, *bubble, cell + RowCol(cell.row > lastUpperRow ? lowerShift : 0, 0));
}

void TakeColorsOnly(BubbleBoard& board, const BubbleBoard& stored)
{
    // Bubbles are matched by position. One with no basic bubble at the same place in the stored
    // board keeps its colour, and no bubble is added or removed.
    board.ForEachBubbleBasic([&](const BubblePtr& bubble) {
        if (const BubblePtr& model = stored.GetBubbleAt(bubble->position); model && model->IsBasicBubble())
            bubble->AsBasic()->colorIndex = model->AsBasic()->colorIndex;
    });
}

void ExclusiveOr(BubbleBoard& board, const BubbleBoard& stored)
{
    // A cell filled in both boards ends up free, whatever the two colours are, and one filled in a
    // single board ends up filled. Cells filled only in the current board need no step. The loop
    // runs over the stored board, so edits to the current one don't disturb it.
    stored.ForEachBubble([&](const BubblePtr& bubble) {
        if (board.HasBubbleAt(bubble->position))
            board.ClearBubbleAt(bubble->position);
        else
            CopyBubbleTo(board, *bubble, bubble->position);
    });
}

} // namespace

// Pop and peek entries share their combination functions, so a change to one of these affects both
// groups.
std::vector<Phase> StackPhases()
{
    return {
        {"", "Push", "StackPushPhase", Push, "Pushes the current board on the stack."},
        {"", "Push & Clear", STACK_PUSH_AND_CLEAR_PHASE_KEY, PushAndClear,
         "Pushes the current board on the stack, then clears the current board."},
        {"Pop", "Above", "StackPopLevelPutAbove", Pop(InsertAbove),
         "Pops off the board on top of the stack, and places it above the existing board, moving the "
         "existing board down so it fits."},
        {"Pop", "Below", "StackPopLevelPutBelow", Pop(InsertBelow),
         "Pops off the board on top of the stack, and places it below the existing board."},
        {"Pop", "Overlay", "StackPopLevelOverlay", Pop(Overlay),
         "Pops off the board on top of the stack, and overlays it on top of the existing board."},
        {"Pop", "Middle", "StackPopLevelMiddle", Pop(InsertMiddle),
         "Pops off the board on top of the stack, and places it in the middle of the existing board, moving "
         "the bottom half of the existing board down so it fits."},
        {"Pop", "Color", "StackPopColorOnly", Pop(TakeColorsOnly),
         "Pops off the board on top of the stack, overlays it onto the existing board, and applies only the "
         "color of the board from the stack."},
        {"Pop", "XOr", "StackPopXor", Pop(ExclusiveOr),
         "Pops off the board on top of the stack, performs an Xor operation based on the existing board and "
         "the popped board, then places it."},
        {"Peek", "Above", "StackPeekLevelPutAbove", Peek(InsertAbove),
         "Copies the board on top of the stack, and places it above the existing board, moving the existing "
         "board down so it fits."},
        {"Peek", "Below", "StackPeekLevelPutBelow", Peek(InsertBelow),
         "Copies the board on top of the stack, and places it below the existing board."},
        {"Peek", "Overlay", "StackPeekLevelOverlay", Peek(Overlay),
         "Copies the board on top of the stack, and overlays it on top of the existing board."},
        {"Peek", "Middle", "StackPeekLevelMiddle", Peek(InsertMiddle),
         "Copies the board on top of the stack, and places it in the middle of the existing board, moving "
         "the bottom half of the existing board down so it fits."},
        {"Peek", "Color", "StackPeekColorOnly", Peek(TakeColorsOnly),
         "Copies the board on top of the stack, overlays it onto the existing board, and applies only the "
         "color of the board from the stack."},
        {"Peek", "XOr", "StackPeekXor", Peek(ExclusiveOr),
         "Copies the board on top of the stack, performs an Xor operation based on the existing board and "
         "the popped board, then places it."},
        {"", "Swap", "SwapStackPhase", SwapWithTop,
         "Swaps the current board with the board on top of the stack, so the current board ends up on top of "
         "the stack."},
    };
}

} // namespace vorpex::GeneratorPhases

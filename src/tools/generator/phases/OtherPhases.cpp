// Phases that clear, move and turn the board, and the buttons that make composite phases.
#include "engine/grid/BubbleToolsUtil.h"
#include "engine/level/BoardEdits.h"
#include "tools/generator/phases/PhaseFamilies.h"

namespace vorpex::GeneratorPhases
{
namespace
{

// The action of entries that leave the board alone. Three of them also carry a click, which has
// the scene ask for a composite phase, so running such an entry as it stands changes nothing.
void DoNothing(BubbleBoard&) {}

// Callers pass even numbers only. An odd shift would put long rows where short ones belong and so
// change the shape.
void ShiftRows(BubbleBoard& board, int numRows)
{
    MoveBubbles(board, [&](RowCol cell) { return cell + RowCol(numRows, 0); });
}

/// A highest row that is odd can't become the roof row, and is lost.
void AttachToRoof(BubbleBoard& board)
{
    const int highestRow = board.bubbleGrid.GetHighestRow();
    // The sum is the highest row rounded up to an even number. A highest row of 4 gives a shift of
    // -4 and lands on row 0. A highest row of 3 also gives -4, so row 3 goes to -1 and row 4
    // becomes the roof row.
    ShiftRows(board, -(highestRow + highestRow % 2));
}

/// The new bubbles run through the colour cycle.
void Invert(BubbleBoard& board)
{
    // Free cells below the lowest row are not visited, so the board gets no taller.
    for (const RowCol cell : CellsDownToLowestRow(board)) {
        if (board.HasBubbleAt(cell)) {
            board.ClearBubbleAt(cell);
        } else {
            CreateNewBubble(board, cell);
            // The colour moves on only after a bubble is made, so cells that are cleared use up no
            // colour of the cycle.
            ChangeColor();
        }
    }
}

} // namespace

void PerformMirrorHoriz(BubbleBoard& board)
{
    // The mirror cell depends on the board as well as the cell, because long and short rows have
    // different middles.
    MoveBubbles(board, [&](RowCol cell) { return MirrorCellOf(board, cell); });
}

void PerformMirrorVert(BubbleBoard& board)
{
    // Rounding down to an even row keeps each row's parity under the reflection. With a lowest row
    // of 7 this is 6: row 0 goes to 6 and row 6 to 0, while row 7 would go to -1 and is lost.
    const int lastLongRow = board.bubbleGrid.GetLowestRow() / 2 * 2;
    MoveBubbles(board, [&](RowCol cell) { return RowCol(lastLongRow - cell.row, cell.col); });
}

// The buttons turn by one step of 60 degrees, whatever their tooltips say.
void PerformRotation(BubbleBoard& board, int numRotations)
{
    // The remainder of a negative number is negative in C++, so 6 is added before the second
    // remainder. A turn of -1 becomes 5 clockwise steps, which is one step back, and 1 stays 1.
    const int clockwiseSteps = (numRotations % 6 + 6) % 6;
    // The centre lies halfway between the highest and lowest occupied rows, rounded down: rows 2
    // to 7 give row 4. Its column is the middle of the board, wherever the bubbles are.
    const RowCol center((board.bubbleGrid.GetHighestRow() + board.bubbleGrid.GetLowestRow()) / 2,
                        board.numCols / 2);
    MoveBubbles(board, [&](RowCol cell) {
        return BubbleToolsUtil::RotateOffsetCoords(center, cell, clockwiseSteps);
    });
}

// With turns a function that needs more arguments into an action that takes only the board. The
// sideways and diagonal shifts hand MoveBubbles a neighbour method of RowCol as the mapping from
// old cell to new. Moves by one row go through these diagonal neighbours, as the column offset
// between neighbouring rows depends on the row's parity; straight shifts therefore take two rows.
std::vector<Phase> OtherPhases()
{
    return {
        {"", "Clear Board", CLEAR_BOARD_PHASE_KEY, &BubbleBoard::ClearEntireBoard,
         "Removes all bubbles from the current board."},
        {"", "Remove Disconnected", "RemoveDisconnected", RemoveDisconnectedBubbles,
         "Removes all bubbles that are not attached to the roof (the same ones that would be dropped at the "
         "end of a shot sequence)."},
        {"", "Attach Roof", "AttachToRoofPhase", AttachToRoof,
         "Shifts entire board up until a row that contains a bubble gets to the top. Prefers to cut off a "
         "row if it falls unevely."},
        {"", "Invert", "InvertPhase", Invert,
         "Replaces all empty spaces with basic bubbles, and replaces all bubbles with empty spaces."},
        {"", "Mirror Horiz.", MIRROR_HORIZ_PHASE_KEY, PerformMirrorHoriz,
         "Reflects the entire board horizontally (rotation around the y-axis)"},
        {"", "Mirror Vert.", MIRROR_VERT_PHASE_KEY, PerformMirrorVert,
         "Reflects the entire board vertically (rotation around the x-axis)"},
        {"Shift", "Up", SHIFT_UP_PHASE_KEY, With(ShiftRows, -2), "Shifts the entire board up by 2 rows."},
        {"Shift", "Down", SHIFT_DOWN_PHASE_KEY, With(ShiftRows, 2),
         "Shifts the entire board down by 2 rows."},
        {"Shift", "Left", SHIFT_LEFT_PHASE_KEY, With(MoveBubbles, &RowCol::GetLeftNeighbor),
         "Shifts the entire left by 1 column."},
        {"Shift", "Right", SHIFT_RIGHT_PHASE_KEY, With(MoveBubbles, &RowCol::GetRightNeighbor),
         "Shifts the entire board right by 1 column."},
        {"Shift", "Up and Right", SHIFT_UP_RIGHT_PHASE_KEY, With(MoveBubbles, &RowCol::GetTopRightNeighbor),
         "Shifts the entire board up by 1 row and right by 1 column."},
        {"Shift", "Up and Left", SHIFT_UP_LEFT_PHASE_KEY, With(MoveBubbles, &RowCol::GetTopLeftNeighbor),
         "Shifts the entire board up by 1 row and left by 1 column."},
        {"Shift", "Down and Right", SHIFT_DOWN_RIGHT_PHASE_KEY,
         With(MoveBubbles, &RowCol::GetBotRightNeighbor),
         "Shifts the entire board down by 1 row and right by 1 column."},
        {"Shift", "Down and Left", SHIFT_DOWN_LEFT_PHASE_KEY, With(MoveBubbles, &RowCol::GetBotLeftNeighbor),
         "Shifts the entire board down by 1 row and left by 1 column."},
        {"Rotate", "Right", ROTATE_RIGHT_PHASE_KEY, With(PerformRotation, 1),
         "Rotates the board clockwise by 120 degrees"},
        {"Rotate", "Left", ROTATE_LEFT_PHASE_KEY, With(PerformRotation, -1),
         "Rotates the board counter-clockwise by 120 degrees."},
        {"", "Apply Segment Phases...", APPLY_SEGMENT_PHASES_KEY, DoNothing,
         "Loads and applies to the current board a previously generated set of phases from the segment "
         "catalog. The result of this phase is the same as adding each phase from the loaded set one by one.",
         AskForSegmentPhases},
        {"", "Apply Segment Only...", APPLY_SEGMENT_ONLY_KEY, DoNothing,
         "Loads and applies to the current board a previously generated board from the segment catalog. Only "
         "the final board is applied, not the individual phases that created it.",
         AskForSegmentOnly},
        {"", "Pick Random Phase...", PICK_RANDOM_PHASE_KEY, DoNothing,
         "Picks a random phase from a set of selected phases.", AskForRandomPick},
        {"", "Do Nothing", "DoNothingPhase", DoNothing,
         "Performs no operations, useful for use in random phase lists."},
    };
}

} // namespace vorpex::GeneratorPhases

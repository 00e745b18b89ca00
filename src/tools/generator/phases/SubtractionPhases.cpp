// Phases that remove bubbles.
#include "engine/RandomPicks.h"
#include "engine/actions/BoardActions.h"
#include "engine/level/BoardEdits.h"
#include "tools/generator/phases/Holes.h"
#include "tools/generator/phases/PhaseFamilies.h"

namespace vorpex::GeneratorPhases
{
namespace
{

/// The lowest row is spared.
void CutPyramidTop(BubbleBoard& board)
{
    // Read before anything is removed, so the limit stays the same for every bubble.
    const int lowestRow = board.bubbleGrid.GetLowestRow();
    RemoveBubblesIf(board, [&](const Bubble& bubble) {
        const RowCol cell = bubble.position;
        // The number of cells to cut at each side, one less for every two rows. With 11 columns,
        // row 0 loses five at each side, rows 1 and 2 four, and row 3 three. From row 9 on the
        // width is 0 or less and nothing is cut.
        const int cutWidth = (board.numCols - 1) / 2 - (cell.row + 1) / 2;
        // The smaller of a column and its mirror column is the distance to the nearer side, so one
        // test serves both sides.
        return cell.row < lowestRow && std::min(cell.col, MirrorCellOf(board, cell).col) < cutWidth;
    });
}

/// Removes the bubbles with fewer than `maxNeighborCountForRemoval` neighbours.
void PerformContractPhase(BubbleBoard& board, int maxNeighborCountForRemoval)
{
    RemoveBubblesIf(board, [&](const Bubble& bubble) {
        // The limit itself is spared: with 5, a bubble with four neighbours goes and one with five
        // stays.
        return CountNeighbors(board, bubble.position) < maxNeighborCountForRemoval;
    });
}

// Tries each removal on a copy first. The board follows only if the free cell still counts as the
// inner edge of a hole, so both hold the same bubbles after each step.
void ContractInner(BubbleBoard& board)
{
    // A bubble that is put back there doesn't upset the board's entry order.
    BubbleBoard trial = board.Clone();
    for (const RowCol edge : GetAllInnerEdgeEmptyPositions(board)) {
        // The neighbours come from the copy, so a bubble that an earlier edge cell removed isn't
        // tried again.
        for (const BubblePtr& bubble : trial.bubbleGrid.GetNeighborsOf(edge, 1)) {
            trial.ClearBubbleAt(bubble->position);
            // This fails when the removal joins the hole to a wall, the roof or the lowest row,
            // and also when no bubble is left beside the cell.
            if (IsInnerEdgeEmptyPosition(trial, edge))
                board.ClearBubbleAt(bubble->position);
            else
                trial.SetBubble(bubble);
        }
    }
}

void PerformHolePunchPhase(BubbleBoard& board, int numGenerations, int numNeighborsRequiredForRemoval)
{
    // The neighbours of all generations up to the given one count together: 6, then 6 + 12 = 18,
    // then 18 + 18 = 36. These are the limits the phases pass, so a bubble goes only if every cell
    // within that distance is filled.
    RemoveBubblesIf(board, [&](const Bubble& bubble) {
        return std::ssize(board.bubbleGrid.GetNeighborsOf(bubble.position, numGenerations)) >=
               numNeighborsRequiredForRemoval;
    });
}

/// Whether anything dropped.
bool PopBubbleAt(BubbleBoard& board, RowCol cell)
{
    // The cell must hold a bubble. The pop and its drops really happen on the board passed in, so
    // callers hand over a copy.
    const auto pop = std::make_shared<BoardActionBubblePop>(board.GetBubbleAt(cell));
    return board.ExecuteBoardAction(pop, MoveMode::Fire).ContainsType<BoardActionBubbleDrop>();
}

/// Removes bubbles with five neighbours or more, though the tooltip says four. Each is judged safe on its
/// own, so together they may still cut something off.
void PunchUnneeded(BubbleBoard& board)
{
    constexpr int MIN_NEIGHBORS = 5;
    // An empty board has no lowest entry to pop below.
    if (board.GetNumBubbles() == 0)
        return;
    BubbleBoard test = board.Clone();
    // The candidates are what remains after this pop, so the lowest bubble and those that drop
    // with it are never removed by this phase.
    PopBubbleAt(test, test.bubbleGrid.GetLowestEntry()->position);
    BubbleList candidates = test.GetAllBubbles();
    // The order matters, because each removal lowers the neighbour counts of the bubbles around
    // it.
    Shuffle(candidates);
    BubbleBoard scratch;
    for (const BubblePtr& candidate : candidates) {
        // Counted on the real board, which shrinks as the loop runs. A bubble that began with five
        // neighbours is spared once one of them has gone.
        if (CountNeighbors(board, candidate->position) < MIN_NEIGHBORS)
            continue;
        // Each trial starts from the same test board, so the pops of earlier trials don't add up.
        test.CloneInto(scratch);
        if (!PopBubbleAt(scratch, candidate->position))
            board.ClearBubbleAt(candidate->position);
    }
}

void RemoveRandomColor(BubbleBoard& board)
{
    // Chosen once, before the removal, so that all removed bubbles share one colour.
    const int color = SelectRandom(board.GetAllUniqueColorsOnBoard(false));
    RemoveBubblesIf(board, [&](const Bubble& bubble) {
        // The type is checked first because only basic bubbles have this colour index; other
        // bubbles stay.
        return bubble.IsBasicBubble() && bubble.AsBasic()->colorIndex == color;
    });
}

} // namespace

// A lower limit makes a contraction lighter, while a hole punch gets lighter as its limit rises
// with the number of generations.
std::vector<Phase> SubtractionPhases()
{
    return {
        {"", "Pyramid Top", "PyramidTop", CutPyramidTop,
         "Removes all bubbles at the top of the board in a diagonal pattern, such that the top will look "
         "like a pyramid if it was full of bubbles before."},
        {"Contract", "Basic", "ContractPhase", With(PerformContractPhase, 5),
         "Removes all bubbles who have less than 5 neighbors."},
        {"Contract", "Light", "ContractLightPhase", With(PerformContractPhase, 4),
         "Removes all bubbles who have less than 4 neighbors."},
        {"Contract", "Lighter", "ContractLighterPhase", With(PerformContractPhase, 3),
         "Removes all bubbles who have less than 3 neighbors."},
        {"Contract", "Inner", "ContractInnerPhase", ContractInner,
         "Contracts only the inside edges of closed holes, and only if doing so retains the hole and doesn't "
         "open it up."},
        {"Hole Punch", "Basic", "HolePuncherRemovePopularPhase", With(PerformHolePunchPhase, 1, 6),
         "Removes all bubbles that have 6 immediate neighbors (completed enclosed)."},
        {"Hole Punch", "Light", "HolePuncherRemoveVeryPopular", With(PerformHolePunchPhase, 2, 18),
         "Removes all bubbles that have 6 immediate neighbors, and 12 2nd-generation neighbors."},
        {"Hole Punch", "Lighter", "HolePuncherRemoveVeryVeryPopular", With(PerformHolePunchPhase, 3, 36),
         "Removes all bubbles that have 6 immediate neighbors, 12 2nd-generation neighbors, and 18 "
         "3rd-generation neighbors."},
        {"Hole Punch", "2", "HolePuncherRemoveUnneeded", PunchUnneeded,
         "Removes all bubbles that have at least 4 neighbors, and can safely be removed without leaving any "
         "other bubble disconnected."},
        {"", "Remove Random Color", "RemoveRandomColor", RemoveRandomColor,
         "Selects a random color that exists on the board, and removes all bubbles of that color."},
    };
}

} // namespace vorpex::GeneratorPhases

// Phases that add basic bubbles. None replaces a bubble.
#include "engine/EngineHost.h"
#include "engine/level/BoardEdits.h"
#include "tools/generator/phases/PhaseFamilies.h"

namespace vorpex::GeneratorPhases
{
namespace
{

using Step = RowCol (RowCol::*)() const;

// Directions are held as pointers to RowCol's own methods, so a phase can take a list of them as
// data and walk it with (cell.*step)().
constexpr Step TOP_LEFT = &RowCol::GetTopLeftNeighbor;
constexpr Step TOP_RIGHT = &RowCol::GetTopRightNeighbor;
constexpr Step LEFT = &RowCol::GetLeftNeighbor;
constexpr Step RIGHT = &RowCol::GetRightNeighbor;
constexpr Step BOTTOM_LEFT = &RowCol::GetBotLeftNeighbor;
constexpr Step BOTTOM_RIGHT = &RowCol::GetBotRightNeighbor;

/// From `minimum` up to, not including, `maximum`; `minimum` when that leaves nothing.
int Draw(int minimum, int maximum)
{
    return EngineHost::Current().random.Range(minimum, maximum);
}

bool TossCoin()
{
    // Draw leaves out its upper bound, so the outcome is 0 or 1.
    return Draw(0, 2) == 0;
}

void AddBubbleOfColor(BubbleBoard& board, RowCol cell, int color)
{
    CreateNewBubble(board, std::make_shared<BubbleBasic>(cell, color), color);
}

/// In the current colour, which then moves on.
void FillInOneColor(BubbleBoard& board, const std::vector<RowCol>& cells)
{
    for (const RowCol cell : cells)
        CreateNewBubble(board, cell);
    // This runs once after the whole list, and for an empty list too, so a phase that finds no
    // cells still moves the colour on for the next one.
    ChangeColor();
}

/// The free cells with 1 to `maxNeighbors` neighbours.
std::vector<RowCol> EdgeCells(const BubbleBoard& board, int maxNeighbors = 6)
{
    // The scan goes one row past the lowest bubble, because the free cells hanging under that row
    // are edge cells as well.
    std::vector<RowCol> cells = CellsOfRows(board, 0, board.bubbleGrid.GetLowestRow() + 1);
    std::erase_if(cells, [&](RowCol cell) {
        const int numNeighbors = CountNeighbors(board, cell);
        // A hex cell has six neighbours, so the default limit of 6 drops nothing by itself, while
        // a limit of 1 leaves the cells that touch exactly one bubble.
        return board.HasBubbleAt(cell) || numNeighbors == 0 || numNeighbors > maxNeighbors;
    });
    return cells;
}

// Expansions.

void Expand(BubbleBoard& board)
{
    // The list of cells is complete before the first bubble is placed. New bubbles therefore do
    // not attract further ones, and one run adds a single layer.
    FillInOneColor(board, EdgeCells(board));
}

void ExpandLight(BubbleBoard& board)
{
    FillInOneColor(board, EdgeCells(board, 1));
}

void ExpandLightAltColor(BubbleBoard& board)
{
    // The cells are chosen once, before the loop, but the colour is looked up on the changing
    // board. A bubble placed a moment ago next to this cell already has a vote.
    for (const RowCol cell : EdgeCells(board, 1)) {
        AddBubbleOfColor(board, cell, board.GetMostCommonNeighborColor(cell));
        // The cycle moves once for each cell, so the number of cells decides which current colour
        // the next phase finds.
        ChangeColor();
    }
}

void ExpandInner(BubbleBoard& board)
{
    // Only hole cells that touch a bubble are filled. A wide hole keeps its middle open and closes
    // further with each run.
    FillInOneColor(board, GetAllInnerEdgeEmptyPositions(board));
}

void ExpandInnerAltColor(BubbleBoard& board)
{
    for (const RowCol cell : GetAllInnerEdgeEmptyPositions(board))
        AddBubbleOfColor(board, cell, board.GetMostCommonNeighborColor(cell));
}

/// Fills the cells that have a bubble one of these steps away, in the most common colour of those.
void PerformExpandDirection(BubbleBoard& board, const std::vector<Step>& neighborsToCheck)
{
    // Cells, neighbours and colours are all read from this copy while the bubbles go to the real
    // board. Without it, bubbles added early in the loop would lend their colour to later cells
    // and make more cells qualify.
    const BubbleBoard snapshot = board.Clone();
    for (const RowCol cell : EdgeCells(snapshot)) {
        BubbleList neighbors;
        for (const Step step : neighborsToCheck)
            if (const BubblePtr& neighbor = snapshot.GetBubbleAt((cell.*step)()))
                neighbors.push_back(neighbor);
        if (!neighbors.empty())
            AddBubbleOfColor(board, cell, BubbleBoard::GetMostCommonColor(neighbors));
    }
}

// The steps lead from the new cell back to the existing bubble, so they point against the growth.
// To grow to the left, pass the right-hand steps: the cell left of a bubble has that bubble on its
// right.
PhaseAction ExpandAwayFrom(std::vector<Step> neighborsToCheck)
{
    return With(PerformExpandDirection, std::move(neighborsToCheck));
}

void ExtendRandomDirection(BubbleBoard& board)
{
    // These are plain row and column offsets, row first, not hex steps. One of the four is drawn
    // and used for the whole board.
    constexpr RowCol OFFSETS[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    const RowCol offset = OFFSETS[Draw(0, std::size(OFFSETS))];
    std::vector<RowCol> cells;
    // The targets are collected before any is filled. Placing bubbles inside this loop would let a
    // new one be found later in the scan and shifted again, drawing long streaks instead of one
    // extra cell.
    for (const RowCol cell : CellsDownToLowestRow(board))
        if (board.HasBubbleAt(cell))
            cells.push_back(cell + offset);
    FillInOneColor(board, cells);
}

// Lines and paths.

/// The colours follow the cycle.
void AddRandomBubbles(BubbleBoard& board)
{
    // The draw gives 1 to 14 attempts. One that lands on a bubble is used up without a
    // replacement, so fewer bubbles may appear, and the colour moves on only for those placed.
    for (int attempts = Draw(1, 15); attempts > 0; --attempts) {
        RowCol cell(Draw(0, GetLevelHeight(board)), 0);
        // The row has to be drawn first, since a short row has one column less. On a board of 11
        // columns a long row draws from 0 to 10 and a short one from 0 to 9.
        cell.col = Draw(0, board.numCols - cell.IsRowShort());
        if (!board.HasBubbleAt(cell)) {
            CreateNewBubble(board, cell);
            ChangeColor();
        }
    }
}

void CreateVerticalLine(BubbleBoard& board)
{
    // Gives columns 2 to 8.
    const int col = Draw(2, 9);
    std::vector<RowCol> cells;
    // The level height counts as a row of its own here: a height of 12 fills rows 0 to 12. The row
    // draws in the other line phases stop one short of it.
    for (int row = 0; row <= GetLevelHeight(board); ++row)
        cells.emplace_back(row, col);
    FillInOneColor(board, cells);
}

void CreateHorizontalLine(BubbleBoard& board)
{
    const int row = Draw(0, GetLevelHeight(board));
    FillInOneColor(board, CellsOfRows(board, row, row));
}

/// Begins at a wall and goes up or down. In a level of up to eight rows it begins at the roof.
void CreateDiagonalLine(BubbleBoard& board)
{
    // A height of 12 draws a start row from 0 to 5. For small heights the range is empty or
    // negative, as with 5, which asks for 0 up to -1, and Draw then answers 0.
    RowCol cell(Draw(0, GetLevelHeight(board) - 6), 0);
    const bool goesLeft = TossCoin();
    const bool goesUp = TossCoin();
    // A line going left has to begin at the right wall, or it would leave the board on its first
    // step.
    if (goesLeft)
        cell = MirrorCellOf(board, cell);
    std::vector<RowCol> cells;
    // This form of GetNeighbor takes the column step first and the row step second, the reverse of
    // RowCol's constructor.
    for (; board.IsValid(cell); cell = cell.GetNeighbor(goesLeft ? -1 : 1, goesUp ? -1 : 1))
        cells.push_back(cell);
    FillInOneColor(board, cells);
}

void CreatePongPath(BubbleBoard& board)
{
    // Gives 50 to 99 steps, not bubbles: a bounce uses up a step without placing one.
    const int numSteps = Draw(50, 100);
    const int height = GetLevelHeight(board);
    RowCol cell(0, Draw(0, board.numCols));
    RowCol direction(1, TossCoin() ? -1 : 1);
    for (int step = 0; step < numSteps; ++step) {
        const RowCol next = cell.GetNeighbor(direction);
        // The rows are tested first, so whatever IsValid rejects afterwards is taken as a side
        // wall. Either bounce flips one part of the direction and leaves the cell where it is, and
        // the next step tries again from there.
        if (next.row < 0 || next.row > height) {
            direction.row = -direction.row;
            ChangeColor();
        } else if (!board.IsValid(next)) {
            direction.col = -direction.col;
            ChangeColor();
        } else {
            CreateNewBubble(board, next);
            cell = next;
        }
    }
}

/// The walk turns only after stepping into a wall, which leaves that row without a bubble.
void SnakeDown(BubbleBoard& board)
{
    constexpr int MIN_RUN_LENGTH = 6;
    bool goesRight = TossCoin();
    int runLength = 0;
    const auto turn = [&] {
        runLength = 0;
        goesRight = !goesRight;
        ChangeColor();
    };
    // The start lies at least three columns in from either wall. The count rises after every row,
    // so the seventh bubble, with runLength at 6, is the first that can turn by chance. After a
    // turn counting resumes at 1, which makes it the sixth.
    for (RowCol cell(0, Draw(3, board.numCols - 3)); cell.row <= GetLevelHeight(board); ++runLength) {
        CreateNewBubble(board, cell);
        if (runLength >= MIN_RUN_LENGTH && TossCoin())
            turn();
        cell = cell.GetNeighbor(goesRight ? 1 : -1, 1);
        // The cell stays outside the board for one pass. The flipped direction then brings it back
        // in on the next step.
        if (!board.IsValid(cell))
            turn();
    }
}

/// Two zigzags in the left half, one from the wall and one from the centre line, and their mirror images.
void CreateSymmetricDiagonals(BubbleBoard& board)
{
    const int height = GetLevelHeight(board);
    const int centerCol = board.numCols / 2;
    RowCol outer(0, 0);
    RowCol inner(0, centerCol);
    for (int step = 1; outer.row <= height;) {
        // The outer zigzag takes the current colour and the inner one the colour after it, so the
        // two differ without moving the cycle.
        const int innerColor = GetNextColorInCycle(GeneratorState::Current().colorCounter);
        CreateNewBubble(board, outer);
        AddBubbleOfColor(board, inner, innerColor);
        CreateNewBubble(board, MirrorCellOf(board, outer));
        AddBubbleOfColor(board, MirrorCellOf(board, inner), innerColor);
        outer = outer.GetNeighbor(step, 1);
        inner = inner.GetNeighbor(-step, 1);
        // Only the outer zigzag is tested; the inner one turns with it because both share `step`.
        // With 11 columns the centre is 5: on reaching column 5 the outer cell is put back to 4
        // and heads for the wall.
        if (outer.col < 0 || outer.col >= centerCol) {
            // Two changes, because the inner zigzag already uses the next colour. After a single
            // one the outer zigzag would take over the colour the inner has just had.
            ChangeColor();
            ChangeColor();
            outer.col -= step;
            step = -step;
        }
    }
}

// Gaps.

/// How many separate stretches of bubbles lie around a cell.
int CountRunsAround(const BubbleBoard& board, RowCol cell)
{
    constexpr Step RING[] = {TOP_LEFT, TOP_RIGHT, RIGHT, BOTTOM_RIGHT, BOTTOM_LEFT, LEFT};
    int numRuns = 0;
    // The ring is closed by starting from its last cell, so a stretch that spans LEFT and TOP_LEFT
    // is not counted twice.
    bool wasFilled = board.HasBubbleAt((cell.*LEFT)());
    for (const Step step : RING) {
        const bool isFilled = board.HasBubbleAt((cell.*step)());
        // Only a change from empty to filled counts. With TOP_RIGHT, RIGHT and LEFT filled the
        // result is 2; with all six filled there is no change and the result is 0.
        numRuns += isFilled && !wasFilled;
        wasFilled = isFilled;
    }
    return numRuns;
}

BubbleList GetBasicBubbleNeighbors(const BubbleBoard& board, RowCol position)
{
    return board.bubbleGrid.GetNeighborsOf(position, 1,
                                           [](const BubblePtr& bubble) { return bubble->IsBasicBubble(); });
}

/// Closed holes stay open.
void ConnectClose(BubbleBoard& board)
{
    // Occupancy, stretches and colours come from this copy, but the neighbours below come from the
    // live board. A cell filled earlier in the scan thus counts towards the four a later cell
    // needs, yet never as a new stretch.
    const BubbleBoard snapshot = board.Clone();
    const std::vector<RowCol> innerEdge = GetAllInnerEdgeEmptyPositions(board);
    const std::set<RowCol> holeCells(innerEdge.begin(), innerEdge.end());
    for (const RowCol cell : CellsDownToLowestRow(snapshot)) {
        if (snapshot.HasBubbleAt(cell) || holeCells.contains(cell))
            continue;
        const BubbleList neighbors = GetBasicBubbleNeighbors(board, cell);
        // Either four basic neighbours, or at least one basic neighbour and two separate stretches
        // of bubbles of whatever kind. Both ways leave `neighbors` non-empty, which front() relies
        // on for the bubble to clone.
        if (neighbors.size() > 3 || (!neighbors.empty() && CountRunsAround(snapshot, cell) >= 2))
            CreateNewBubble(board, neighbors.front()->Clone(cell), snapshot.GetMostCommonNeighborColor(cell));
    }
}

} // namespace

std::vector<Phase> AdditionPhases()
{
    // The first two strings make up the displayed name, as in "Expand Left", and the first is
    // empty for a phase without a subgroup. The third is the key by which a phase is found again,
    // so keys must stay unique and stable.
    return {
        {"Expand", "1", "ExpandPhase", Expand,
         "Generates new bubbles around the locations of existing bubbles. Uses same color for all new "
         "bubbles."},
        {"Expand", "1 Alt Color", "ExpandAltColorPhase",
         ExpandAwayFrom({TOP_LEFT, TOP_RIGHT, LEFT, RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT}),
         "Generates new bubbles around the locations of existing bubbles. Uses most common neighbor color "
         "for new bubbles."},
        {"Expand", "2", "ExpandLightPhase", ExpandLight,
         "Generates new bubbles in spots that only have one neighbor. Uses same color for all new bubbles."},
        {"Expand", "2 Alt Color", "Expand2AltColorPhase", ExpandLightAltColor,
         "Generates new bubbles in spots that only have one neighbor. Uses neighbors color."},
        {"Expand", "Inner", "ExpandInnerPhase", ExpandInner,
         "Generates new bubbles on the inside edges of closed holes. Uses a fixed color."},
        {"Expand", "Inner Alt Color", "ExpandInnerAltColorPhase", ExpandInnerAltColor,
         "Generates new bubbles on the inside edges of closed holes. Uses most common neighbor color.."},
        {"Expand", "Left", "ExpandLeftPhase", ExpandAwayFrom({TOP_RIGHT, RIGHT, BOTTOM_RIGHT}),
         "Generates new bubbles on the left side of existing bubbles. Uses most common neighbor color for "
         "new bubbles."},
        {"Expand", "Right", "ExpandRightPhase", ExpandAwayFrom({TOP_LEFT, LEFT, BOTTOM_LEFT}),
         "Generates new bubbles on the right side of existing bubbles. Uses most common neighbor color for "
         "new bubbles."},
        {"Expand", "Top", "ExpandTopPhase", ExpandAwayFrom({BOTTOM_LEFT, BOTTOM_RIGHT}),
         "Generates new bubbles on the top side of existing bubbles. Uses most common neighbor color for new "
         "bubbles."},
        {"Expand", "Bottom", "ExpandBottomPhase", ExpandAwayFrom({TOP_LEFT, TOP_RIGHT}),
         "Generates new bubbles on the bottom side of existing bubbles. Uses most common neighbor color for "
         "new bubbles."},
        {"", "Random Basic Bubbles", "RandomBubblesPhase", AddRandomBubbles,
         "Places between 1 and 14 bubbles at random locations of random color."},
        {"Line", "Vertical", "CreateVerticalLinePhase", CreateVerticalLine,
         "Places a vertical line in a random location."},
        {"Line", "Horizontal", "CreateHorizontalLinePhase", CreateHorizontalLine,
         "Places a horizontal line in a random location"},
        {"Line", "Diagonal", "CreateDiagonalLinePhase", CreateDiagonalLine,
         "Places a diagonal line in a random location."},
        {"", "Extend Random Dir.", "ExtendRandomDirectionPhase", ExtendRandomDirection,
         "First picks a random direction, then adds a new bubble adjacent to all existing bubbles moving one "
         "unit in that direction."},
        {"", "Pong Path", "CreatePongPathPhase", CreatePongPath,
         "Places a line of 50-100 bubbles, starting at the top, moving diagonally downward, and bouncing off "
         "walls/bottom in a pong-style trajectory."},
        {"", "Snake Down", "SnakeDownPhase", SnakeDown,
         "Places a line starting at the top, moving diagonally downward, and changing direction every so "
         "often until it gets to the bottom."},
        {"", "Symmetric Diagonals", "CreateSymmetricDiagonals", CreateSymmetricDiagonals,
         "Places two lines vertically symmetric to each other. Each line moves diagonally downward bouncing "
         "off walls when needed."},
        {"", "Connect Close", "ConnectClosePhase", ConnectClose,
         "Connects already placed bubbles together with new bubbles, wherever the new spot either has more "
         "than 3 neighbors, or appears to connect two not-already-connected bubbles."},
    };
}

} // namespace vorpex::GeneratorPhases

/*
 * Turns the triggering of a special bubble into requests on a list: damage to chosen cells, a new
 * colour for the neighbours, or the path of a lightning. In the overrides the base class handles
 * the trigger first; then the affected cells are worked out from the bubble's own position and
 * queued. Apart from that base call the board is only read. The lightning needs a helper object,
 * because its branches share one count of struck cells and one set of closed cells.
 */
#include "engine/bubbles/SpecialBubbles.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleChainPath.h"
#include "engine/level/BubbleBoard.h"

#include <unordered_set>

namespace vorpex
{
namespace
{

constexpr BubbleAttributes SPECIAL_ATTRIBUTES{
    .isDestroyedWhenTriggered = true,
    .isDestroyedBySpecialDamage = true,
    .isSpecialBubble = true,
    .shouldTriggerFromSpecialDamage = true,
    .shouldTriggerWhenDirectlyHit = true,
    .shouldDropWhenNotConnectedToRoof = true,
};

void DamageCell(const BubbleBoard& board, const BubblePtr& giver, RowCol cell, BoardActionList& requests)
{
    // Callers count rows and columns without regard to the board's edges, so cells that fall
    // outside are dropped here.
    if (!board.IsValid(cell))
        return;
    if (const BubblePtr& taker = board.GetBubbleAt(cell))
        requests.Request<BoardActionBubbleSpecialDamage>(giver, taker);
}

/// The strip above (`rowStep` -1) or below (1) a bubble: two cells, one, two.
void DamageStrip(const BubbleBoard& board, const BubblePtr& giver, int rowStep, int rows,
                 BoardActionList& requests)
{
    const RowCol origin = giver->position;
    // Neighbouring rows are shifted by half a cell, so the pair at odd distances starts one column
    // further left for a long row: from column 4 it is 3 and 4 in a long row, 4 and 5 in a short
    // one.
    const int left = origin.col - origin.IsRowLong();
    for (int distance = 1; distance <= rows; ++distance) {
        const int row = origin.row + rowStep * distance;
        // Rows an even distance away are shifted like the origin's, so the same column lies
        // straight above or below.
        if (distance % 2 == 0) {
            DamageCell(board, giver, {row, origin.col}, requests);
        } else {
            DamageCell(board, giver, {row, left}, requests);
            DamageCell(board, giver, {row, left + 1}, requests);
        }
    }
}

} // namespace

BubbleSpecial::BubbleSpecial(BubbleType argType, RowCol argPosition)
    : Bubble(argType, SPECIAL_ATTRIBUTES, argPosition)
{
}

void BubbleSpecialRadius::OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                                      BoardActionList& requests)
{
    Bubble::OnTriggered(board, action, requests);
    for (const BubblePtr& neighbor : board.bubbleGrid.GetNeighborsOf(position, 1))
        requests.Request<BoardActionBubbleSpecialDamage>(action.bubbleTriggered, neighbor);
}

void BubbleSpecialSideways::OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                                        BoardActionList& requests)
{
    Bubble::OnTriggered(board, action, requests);
    for (int step = -NUM_BUBBLES_PER_SIDE; step <= NUM_BUBBLES_PER_SIDE; ++step)
        if (step != 0)
            DamageCell(board, action.bubbleTriggered, {position.row, position.col + step}, requests);
}

void BubbleSpecialUpward::OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                                      BoardActionList& requests)
{
    Bubble::OnTriggered(board, action, requests);
    DamageStrip(board, action.bubbleTriggered, -1, ROWS_AFFECTED, requests);
}

void BubbleSpecialDownward::OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                                        BoardActionList& requests)
{
    Bubble::OnTriggered(board, action, requests);
    DamageStrip(board, action.bubbleTriggered, 1, ROWS_AFFECTED, requests);
}

void BubbleSpecialPaintBomb::OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                                         BoardActionList& requests)
{
    Bubble::OnTriggered(board, action, requests);
    // The paint needs the colour of a basic bubble. Set off by anything else, the bomb makes no
    // paint requests.
    const BubbleBasic* shot = action.bubbleTriggeredBy ? action.bubbleTriggeredBy->AsBasic() : nullptr;
    if (!shot)
        return;
    for (const BubblePtr& neighbor : board.bubbleGrid.GetNeighborsOf(position, 1))
        requests.Request<BoardActionBubbleColorChange>(neighbor, shot->colorIndex);
}

namespace
{

/// A lightning on its random way up. It strikes empty cells too; their damage finds no taker.
class Lightning
{
public:
    Lightning(const BubbleBoard& argBoard, const BubblePtr& argOrigin, BoardActionList& argRequests)
        : board(argBoard), origin(argOrigin), requests(argRequests)
    {
        // The last path in the list is the one being drawn. The first starts at the bubble itself,
        // which isn't counted as struck.
        chainPaths.push_back(std::make_shared<BubbleChainPath>());
        chainPaths.back()->Add(argOrigin->position);
    }

    // Climbs one row per turn until nine cells are struck or both cells above are closed. After a
    // fork the walk resumes from the forking cell, not from the end of the old path, and the
    // closed cells push it to the other side.
    void Strike()
    {
        RowCol cell = origin->position;
        while (numDamaged < BubbleSpecialLightning::NUM_BUBBLES) {
            const RowCol previous = cell;
            cell = ChooseNext(cell);
            if (cell == RowCol::INVALID)
                break;
            Hit(cell);
            if (ShouldFork(cell))
                Fork(cell, previous == cell.GetBotRightNeighbor());
        }
        requests.Request<BoardActionBubbleChainPath>(origin, std::move(chainPaths));
    }

private:
    // The order of the coin flips is part of the rules: a seeded game replays.
    bool FlipsHeads() { return EngineHost::Current().random.Range(0, 2) == 0; }
    bool IsOpen(RowCol cell) const { return board.IsValid(cell) && !encountered.contains(cell); }

    RowCol ChooseNext(RowCol cell)
    {
        const RowCol left = cell.GetTopLeftNeighbor();
        const RowCol right = cell.GetTopRightNeighbor();
        if (IsOpen(left) && IsOpen(right))
            return FlipsHeads() ? left : right;
        if (IsOpen(left))
            return left;
        return IsOpen(right) ? right : RowCol::INVALID;
    }

    void Hit(RowCol cell)
    {
        requests.Request<BoardActionBubbleSpecialDamage>(origin, board.GetBubbleAt(cell));
        encountered.insert(cell);
        chainPaths.back()->Add(cell);
        ++numDamaged;
    }

    bool ShouldFork(RowCol cell)
    {
        return numForks < BubbleSpecialLightning::MAX_NUM_FORKS &&
               numDamaged < BubbleSpecialLightning::NUM_BUBBLES && IsOpen(cell.GetTopLeftNeighbor()) &&
               IsOpen(cell.GetTopRightNeighbor()) && FlipsHeads();
    }

    /// The old path goes on in its direction for a cell or two, then a new one begins at `cell`.
    void Fork(RowCol cell, bool isLeft)
    {
        const auto ahead = [&](RowCol from) {
            return isLeft ? from.GetTopLeftNeighbor() : from.GetTopRightNeighbor();
        };
        const RowCol first = ahead(cell);
        if (IsOpen(first))
            Hit(first);
        // With `cell` at row 4, column 4 and a step to the left, `second` is row 2, column 3, and
        // its right neighbour in column 4 gets closed below. The new branch can then only go on
        // through row 3 to column 5 of row 2.
        const RowCol second = ahead(first);
        // The flip comes before the check of the cell, so it is used up even when the cell is
        // closed. Swapping them would shift the later flips of a seeded game.
        if (numDamaged < BubbleSpecialLightning::NUM_BUBBLES && FlipsHeads() && IsOpen(second))
            Hit(second);
        // The branches must not touch.
        encountered.insert(isLeft ? second.GetRightNeighbor() : second.GetLeftNeighbor());

        // The branch shares its first cell with the old path. Its parent must be set before the
        // push, while the list still ends with that old path.
        auto branch = std::make_shared<BubbleChainPath>();
        branch->Add(cell);
        branch->SetChainParent(chainPaths.back(), cell);
        chainPaths.push_back(std::move(branch));
        ++numForks;
    }

    const BubbleBoard& board;
    const BubblePtr& origin;
    BoardActionList& requests;
    BoardActionBubbleChainPath::ChainPaths chainPaths;
    std::unordered_set<RowCol> encountered;
    int numDamaged = 0;
    int numForks = 0;
};

} // namespace

void BubbleSpecialLightning::OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                                         BoardActionList& requests)
{
    Bubble::OnTriggered(board, action, requests);
    Lightning(board, action.bubbleTriggered, requests).Strike();
}

} // namespace vorpex

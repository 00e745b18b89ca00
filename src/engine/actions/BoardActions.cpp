/*
 * Carries out the actions that make up a move. For most kinds CanExecute tests whether the request
 * still fits the board, Execute makes the change or hands it to a hook of the bubble, and the hook
 * may append further requests. CanExecute has to come first, because Execute and
 * GetCellNoticedByNeighbors use pointers that only it has tested. Describe names the fields for
 * both saving and loading, so an action rebuilt from a record runs through the same steps.
 */
#include "engine/actions/BoardActions.h"

#include "engine/actions/ActionFields.h"
#include "engine/bubbles/BubbleChainPath.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "engine/records/SaveLoadKeys.h"
#include "platform/base/Ranges.h"

namespace vorpex
{

/// An action from a record, or from another board, names a bubble that only equals the board's. The board's
/// own has to change, so it takes the other's place in the action.
static Bubble& TakeBoardsOwn(const BubbleBoard& board, BubblePtr& bubble)
{
    // The lookup goes by position, so the bubble must not be null and its cell must still be
    // occupied. Callers therefore do this before they clear the cell. The action keeps the
    // replacement, so whoever reads it later sees the bubble that really changed.
    if (const BubblePtr& own = board.GetBubbleAt(bubble->position); own != bubble)
        bubble = own;
    return *bubble;
}

BoardActionBubbleLand::BoardActionBubbleLand(BulletBubblePtr argBulletBubble, RowCol argPosition,
                                             float argAngle)
    : BoardAction(KIND), bulletBubble(std::move(argBulletBubble)), position(argPosition), angle(argAngle)
{
}

RowCol BoardActionBubbleLand::GetCellNoticedByNeighbors() const
{
    // Both conditions are needed. A fireball at (0, 0) has no real cell and notifies nobody, while
    // another bullet at (0, 0) really rests there and its neighbours are told. A fireball at any
    // other cell also reports that cell.
    const bool isStandIn =
        bulletBubble->GetBulletType() == BulletBubbleType::Fireball && position == RowCol::zero;
    return isStandIn ? RowCol::INVALID : position;
}

bool BoardActionBubbleLand::CanExecute(const BubbleBoard& board) const
{
    // A default-made action, or one loaded from a record without a bullet, has none, and the next
    // test would dereference it.
    if (!bulletBubble)
        return false;
    // A fireball needs no room: it damages what it flew through.
    return bulletBubble->GetBulletType() == BulletBubbleType::Fireball ||
           (HexGridBase::IsStorable(position) && !board.HasBubbleAt(position));
}

void BoardActionBubbleLand::Execute(BubbleBoard& board, BoardActionList& requests)
{
    // The action itself changes nothing on the board; what landing means is left to the kind of
    // bullet.
    bulletBubble->OnLanded(board, *this, requests);
}

void BoardActionBubbleLand::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BULLET_BUBBLE, bulletBubble);
    fields(SaveLoadKeys::POSITION, position);
    fields(SaveLoadKeys::ANGLE, angle);
}

BoardActionBubbleAdd::BoardActionBubbleAdd(BubblePtr argBubble)
    : BoardAction(KIND), bubble(std::move(argBubble))
{
}

RowCol BoardActionBubbleAdd::GetCellNoticedByNeighbors() const
{
    return bubble->position;
}

bool BoardActionBubbleAdd::CanExecute(const BubbleBoard& board) const
{
    // The order matters: the pointer is tested before its position is read. A bubble that the
    // board already contains is not added twice.
    return bubble && HexGridBase::IsStorable(bubble->position) && !board.Contains(bubble);
}

void BoardActionBubbleAdd::Execute(BubbleBoard& board, BoardActionList& requests)
{
    // The bubble is on the board before its hook runs, so the hook can already find it and its
    // neighbours there.
    board.SetBubble(bubble);
    bubble->OnAdded(board, *this, requests);
}

void BoardActionBubbleAdd::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE, bubble);
}

BoardActionBubblePop::BoardActionBubblePop(BubblePtr argBubble)
    : BoardAction(KIND), bubble(std::move(argBubble))
{
}

RowCol BoardActionBubblePop::GetCellNoticedByNeighbors() const
{
    return bubble->position;
}

bool BoardActionBubblePop::CanExecute(const BubbleBoard& board) const
{
    return board.Contains(bubble);
}

void BoardActionBubblePop::Execute(BubbleBoard& board, BoardActionList& requests)
{
    // The board's own bubble is fetched while its cell is still filled. The cell is then cleared
    // before the hook runs, so the hook sees the board without the bubble. The action's pointer
    // keeps the bubble alive meanwhile.
    TakeBoardsOwn(board, bubble);
    board.ClearBubbleAt(bubble->position);
    bubble->OnPopped(board, *this, requests);
}

void BoardActionBubblePop::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE, bubble);
}

BoardActionBubbleDrop::BoardActionBubbleDrop(BubblePtr argBubbleDropped)
    : BoardAction(KIND), bubbleDropped(std::move(argBubbleDropped))
{
}

bool BoardActionBubbleDrop::CanExecute(const BubbleBoard& board) const
{
    return board.Contains(bubbleDropped);
}

void BoardActionBubbleDrop::Execute(BubbleBoard& board, BoardActionList& requests)
{
    // The reverse of a pop: the hook runs while the bubble still occupies its cell, and the cell
    // is cleared afterwards. A hook that looks at the board here still finds the bubble.
    TakeBoardsOwn(board, bubbleDropped).OnDropped(board, *this, requests);
    board.ClearBubbleAt(bubbleDropped->position);
}

void BoardActionBubbleDrop::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE, bubbleDropped);
}

BoardActionBubbleEaten::BoardActionBubbleEaten(BubblePtr argBubbleEating, BubblePtr argBubbleBeingEaten)
    : BoardAction(KIND), bubbleEating(std::move(argBubbleEating)),
      bubbleBeingEaten(std::move(argBubbleBeingEaten))
{
}

bool BoardActionBubbleEaten::CanExecute(const BubbleBoard& board) const
{
    // Both must still be there. If the eater has gone since the request, the other bubble stays.
    return board.Contains(bubbleEating) && board.Contains(bubbleBeingEaten);
}

void BoardActionBubbleEaten::Execute(BubbleBoard& board, BoardActionList&)
{
    // No hook is called, so being eaten sets off no effect of the eaten bubble and requests
    // nothing further.
    board.ClearBubbleAt(bubbleBeingEaten->position);
}

void BoardActionBubbleEaten::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE_EATING, bubbleEating);
    fields(SaveLoadKeys::BUBBLE_EATEN, bubbleBeingEaten);
}

BoardActionBubbleColorChange::BoardActionBubbleColorChange(BubblePtr bubbleToChangeColorOf, int argNewColor)
    : BoardAction(KIND), bubbleColorChanged(std::move(bubbleToChangeColorOf)), newColor(argNewColor)
{
}

bool BoardActionBubbleColorChange::CanExecute(const BubbleBoard& board) const
{
    // AsBasic gives null for a bubble that is not basic, and such a bubble has no colour to
    // change. A bubble that already has the new colour is refused too: with colour 2 and a request
    // for 2, nothing runs and the next shot's colour is not overridden.
    const BubbleBasic* basic = bubbleColorChanged ? bubbleColorChanged->AsBasic() : nullptr;
    return basic && basic->colorIndex != newColor && board.Contains(bubbleColorChanged);
}

void BoardActionBubbleColorChange::Execute(BubbleBoard& board, BoardActionList& requests)
{
    // The hook does the recolouring. The override is set after it, so the value here wins over one
    // that the hook might set.
    TakeBoardsOwn(board, bubbleColorChanged).OnColorChanged(board, *this, requests);
    board.bulletColors.nextBulletColorOverride = newColor;
}

void BoardActionBubbleColorChange::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE, bubbleColorChanged);
    fields(SaveLoadKeys::COLOR, newColor);
}

BoardActionBubbleMorph::BoardActionBubbleMorph(BubblePtr argBubbleBefore, BubblePtr argBubbleAfter)
    : BoardAction(KIND), bubbleBefore(std::move(argBubbleBefore)), bubbleAfter(std::move(argBubbleAfter))
{
}

bool BoardActionBubbleMorph::CanExecute(const BubbleBoard& board) const
{
    return board.Contains(bubbleBefore) && bubbleAfter;
}

void BoardActionBubbleMorph::Execute(BubbleBoard& board, BoardActionList&)
{
    // SetBubble is given no cell, so bubbleAfter must carry the position of the bubble it
    // replaces. bubbleBefore serves only the check and the record. No hook runs for either of
    // them.
    board.SetBubble(bubbleAfter);
}

void BoardActionBubbleMorph::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE_BEFORE, bubbleBefore);
    fields(SaveLoadKeys::BUBBLE_AFTER, bubbleAfter);
}

BoardActionBubbleTrigger::BoardActionBubbleTrigger(BubblePtr argBubbleTriggered,
                                                   BubblePtr argBubbleTriggeredBy, TriggeredBy argTriggeredBy)
    : BoardAction(KIND), bubbleTriggered(std::move(argBubbleTriggered)),
      bubbleTriggeredBy(std::move(argBubbleTriggeredBy)), triggeredBy(argTriggeredBy)
{
}

RowCol BoardActionBubbleTrigger::GetCellNoticedByNeighbors() const
{
    return bubbleTriggered->position;
}

bool BoardActionBubbleTrigger::CanExecute(const BubbleBoard& board) const
{
    // Only the triggered bubble has to be on the board. The one that caused it may have popped
    // already, or may be empty.
    return board.Contains(bubbleTriggered);
}

void BoardActionBubbleTrigger::Execute(BubbleBoard& board, BoardActionList& requests)
{
    // The hook receives the whole action and can tell from triggeredBy and bubbleTriggeredBy what
    // set the bubble off.
    TakeBoardsOwn(board, bubbleTriggered).OnTriggered(board, *this, requests);
}

void BoardActionBubbleTrigger::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE_TRIGGERED, bubbleTriggered);
    // An empty pointer here is left out of the record and loads as empty again, so a trigger
    // without a causing bubble survives the round trip.
    fields(SaveLoadKeys::BUBBLE_TRIGGERED_BY, bubbleTriggeredBy);
    fields(SaveLoadKeys::TRIGGERED_BY, triggeredBy);
}

BoardActionBubbleSpecialDamage::BoardActionBubbleSpecialDamage(BubblePtr argGiverOfSpecialDamage,
                                                               BubblePtr argTakerOfSpecialDamage)
    : BoardAction(KIND), giverOfSpecialDamage(std::move(argGiverOfSpecialDamage)),
      takerOfSpecialDamage(std::move(argTakerOfSpecialDamage))
{
}

bool BoardActionBubbleSpecialDamage::CanExecute(const BubbleBoard& board) const
{
    // The giver is not tested: it may be empty, or gone from the board by the time its damage
    // arrives.
    return board.Contains(takerOfSpecialDamage);
}

void BoardActionBubbleSpecialDamage::Execute(BubbleBoard& board, BoardActionList& requests)
{
    TakeBoardsOwn(board, takerOfSpecialDamage).OnSpecialDamageTaken(board, *this, requests);
}

void BoardActionBubbleSpecialDamage::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE_GIVER, giverOfSpecialDamage);
    fields(SaveLoadKeys::BUBBLE_TAKER, takerOfSpecialDamage);
}

BoardActionBubbleEffectorRemove::BoardActionBubbleEffectorRemove(BubblePtr argBubble,
                                                                 BubbleEffectorPtr argEffector)
    : BoardAction(KIND), bubble(std::move(argBubble)), effector(std::move(argEffector))
{
}

bool BoardActionBubbleEffectorRemove::CanExecute(const BubbleBoard& board) const
{
    // Removal needs the effector to be on the bubble still, so a second request for the same one
    // is dropped once the first has been carried out.
    return board.Contains(bubble) && Contains(bubble->effectors, effector);
}

void BoardActionBubbleEffectorRemove::Execute(BubbleBoard&, BoardActionList&)
{
    bubble->RemoveEffector(effector);
}

void BoardActionBubbleEffectorRemove::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE, bubble);
    fields(SaveLoadKeys::BUBBLE_EFFECTOR, effector);
}

BoardActionBubbleEffectorSpread::BoardActionBubbleEffectorSpread(BubblePtr argDestBubble,
                                                                 BubbleEffectorPtr argSourceEffector)
    : BoardAction(KIND), destBubble(std::move(argDestBubble)), sourceEffector(std::move(argSourceEffector))
{
}

bool BoardActionBubbleEffectorSpread::CanExecute(const BubbleBoard& board) const
{
    // The effector is tested before its type is read. When two neighbours spread the same kind to
    // one bubble, the second request fails here after the first has run, so the kind is not laid
    // on twice.
    return board.Contains(destBubble) && sourceEffector &&
           !destBubble->HasEffectorOfBubbleType(sourceEffector->GetEffectorType());
}

void BoardActionBubbleEffectorSpread::Execute(BubbleBoard& board, BoardActionList&)
{
    // The clone gives the bubble an effector of its own. Sharing the source would let a change on
    // one bubble show on the other.
    TakeBoardsOwn(board, destBubble).AddEffector(sourceEffector->Clone());
}

void BoardActionBubbleEffectorSpread::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE, destBubble);
    fields(SaveLoadKeys::BUBBLE_EFFECTOR, sourceEffector);
}

BoardActionBubbleInternalStateChange::BoardActionBubbleInternalStateChange(BubblePtr affectedBubble)
    : BoardAction(KIND), bubbleAffected(std::move(affectedBubble))
{
}

bool BoardActionBubbleInternalStateChange::CanExecute(const BubbleBoard& board) const
{
    return board.Contains(bubbleAffected);
}

void BoardActionBubbleInternalStateChange::Describe(ActionFields& fields)
{
    // The record holds the bubble as it is when the action is saved, since the action stores no
    // separate copy of the changed state.
    fields(SaveLoadKeys::BUBBLE, bubbleAffected);
}

BoardActionBubbleExecuteAfterDrops::BoardActionBubbleExecuteAfterDrops(BubblePtr affectedBubble)
    : BoardAction(KIND), bubbleAffected(std::move(affectedBubble))
{
}

void BoardActionBubbleExecuteAfterDrops::Execute(BubbleBoard& board, BoardActionList& requests)
{
    // There is no CanExecute here, as the bubble has usually left the board by now and a test for
    // its presence would drop the effect. The pointer is therefore tested at this point; without a
    // bubble nothing happens.
    if (bubbleAffected)
        bubbleAffected->OnExecuteAfterDrops(board, *this, requests);
}

void BoardActionBubbleExecuteAfterDrops::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE, bubbleAffected);
}

BoardActionBubbleChainPath::BoardActionBubbleChainPath(BubblePtr argOriginBubble, ChainPaths argChainPaths)
    : BoardAction(KIND), originBubble(std::move(argOriginBubble)), chainPaths(std::move(argChainPaths))
{
}

void BoardActionBubbleChainPath::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::BUBBLE, originBubble);
    // The whole list goes into one field, because the paths refer to each other as parents and
    // those links are stored as positions in it.
    fields(SaveLoadKeys::CHAIN_PATH, chainPaths);
}

} // namespace vorpex

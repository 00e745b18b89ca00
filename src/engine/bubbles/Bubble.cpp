/*
 * Gives bubbles their shared behaviour: flags, the effector stack, copying, reactions to board
 * events, and records. A table ties each bubble type to its save key and its maker, and both
 * creation and loading go through it. The hooks don't pop, drop or trigger anything themselves but
 * append requests, whose order matters. Flags are read through the top effector, so adding or
 * removing one changes how the hooks decide. Each effector points back to its bubble, and the
 * methods that change the stack keep that pointer in step.
 */
#include "engine/bubbles/Bubble.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/bubbles/ObstacleBubbles.h"
#include "engine/bubbles/SpecialBubbles.h"
#include "engine/level/BubbleBoard.h"
#include "engine/level/BubblePlacement.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"

#include <algorithm>

namespace vorpex
{
namespace
{

struct BubbleKind {
    BubbleType type;
    std::string_view saveKey;
    BubblePtr (*make)(RowCol position);
};

template <class Kind> BubblePtr MakeBubble(RowCol position)
{
    return std::make_shared<Kind>(position);
}

// The coloured bubble needs its own maker because its constructor also takes a colour. The 0 is
// replaced in NewBubbleOfBubbleType.
BubblePtr MakeBasic(RowCol position)
{
    return std::make_shared<BubbleBasic>(position, 0);
}

// A type without a row here can be neither created nor loaded, and its save key comes out empty.
constexpr BubbleKind BUBBLE_KINDS[] = {
    {BubbleType::Basic, SaveLoadKeys::TYPE_BUBBLE_BASIC, &MakeBasic},
    {BubbleType::SpecialRadius, SaveLoadKeys::TYPE_BUBBLE_SPECIAL_RADIUS, &MakeBubble<BubbleSpecialRadius>},
    {BubbleType::SpecialSideways, SaveLoadKeys::TYPE_BUBBLE_SPECIAL_SIDEWAYS,
     &MakeBubble<BubbleSpecialSideways>},
    {BubbleType::SpecialUpward, SaveLoadKeys::TYPE_BUBBLE_SPECIAL_UPWARD, &MakeBubble<BubbleSpecialUpward>},
    {BubbleType::SpecialDownward, SaveLoadKeys::TYPE_BUBBLE_SPECIAL_DOWNWARD,
     &MakeBubble<BubbleSpecialDownward>},
    {BubbleType::ObstacleDiamond, SaveLoadKeys::TYPE_BUBBLE_OBSTACLE_DIAMOND,
     &MakeBubble<BubbleObstacleDiamond>},
    {BubbleType::ObstacleSponge, SaveLoadKeys::TYPE_BUBBLE_OBSTACLE_SPONGE,
     &MakeBubble<BubbleObstacleSponge>},
    {BubbleType::ObstacleBlackHole, SaveLoadKeys::TYPE_BUBBLE_OBSTACLE_BLACK_HOLE,
     &MakeBubble<BubbleObstacleBlackHole>},
    {BubbleType::ObstacleIron, SaveLoadKeys::TYPE_BUBBLE_OBSTACLE_IRON, &MakeBubble<BubbleObstacleIron>},
    {BubbleType::ObstacleClear, SaveLoadKeys::TYPE_BUBBLE_OBSTACLE_CLEAR, &MakeBubble<BubbleObstacleClear>},
    {BubbleType::ObstacleRandom, SaveLoadKeys::TYPE_BUBBLE_OBSTACLE_RANDOM,
     &MakeBubble<BubbleObstacleRandom>},
    {BubbleType::SpecialPaintBomb, SaveLoadKeys::TYPE_BUBBLE_SPECIAL_PAINT_BOMB,
     &MakeBubble<BubbleSpecialPaintBomb>},
    {BubbleType::SpecialLightning, SaveLoadKeys::TYPE_BUBBLE_SPECIAL_LIGHTNING,
     &MakeBubble<BubbleSpecialLightning>},
    {BubbleType::PlacementInfo, SaveLoadKeys::TYPE_BUBBLE_PLACEMENT_INFO, &MakeBubble<BubblePlacementInfo>},
};

const BubbleKind* FindBubbleKind(BubbleType type)
{
    const BubbleKind* const found = std::ranges::find(BUBBLE_KINDS, type, &BubbleKind::type);
    return found == std::end(BUBBLE_KINDS) ? nullptr : found;
}

} // namespace

// The back pointer doesn't own the bubble, so it would dangle in an effector that outlives it.
Bubble::~Bubble()
{
    // Actions may keep an effector alive for longer.
    for (const BubbleEffectorPtr& effector : effectors)
        effector->bubble = nullptr;
}

// The top effector's flags replace the bubble's own as a whole; nothing is merged. A flag set on
// the bubble but not on the top effector therefore reads as false.
const BubbleAttributes& Bubble::GetActiveAttributes() const
{
    return effectors.empty() ? attributes : effectors.back()->GetAttributes();
}

bool Bubble::MatchesWithColors(std::initializer_list<int>) const
{
    return false;
}

// The new effector goes on top and takes over the active flags. It must not be null, and it can
// belong to one bubble at a time, since it has a single back pointer.
void Bubble::AddEffector(const BubbleEffectorPtr& effector)
{
    effectors.push_back(effector);
    effector->bubble = this;
}

void Bubble::RemoveEffector(const BubbleEffectorPtr& effector)
{
    // The back pointer is cleared only if the effector was in this stack, so one that sits on
    // another bubble keeps its link.
    if (std::erase(effectors, effector) > 0)
        effector->bubble = nullptr;
}

BubbleEffectorPtr Bubble::GetTopEffector() const
{
    return effectors.empty() ? nullptr : effectors.back();
}

BubbleEffectorPtr Bubble::GetEffector(BubbleType effectorType) const
{
    const auto found = std::ranges::find(effectors, effectorType, &BubbleEffector::GetEffectorType);
    return found == effectors.end() ? nullptr : *found;
}

// ClonePrivate supplies the kind, cell and own values; the seen flag and effectors are added here.
// Effectors are cloned rather than shared because AddEffector points each one at the copy.
BubblePtr Bubble::Clone() const
{
    const BubblePtr copy = ClonePrivate();
    copy->hasBeenSeen = hasBeenSeen;
    for (const BubbleEffectorPtr& effector : effectors)
        copy->AddEffector(effector->Clone());
    return copy;
}

BubblePtr Bubble::Clone(RowCol newPosition) const
{
    const BubblePtr copy = Clone();
    copy->position = newPosition;
    return copy;
}

bool Bubble::Equals(const Bubble& other) const
{
    if (this == &other)
        return true;
    const auto isSameEffector = [](const BubbleEffectorPtr& a, const BubbleEffectorPtr& b) {
        return a->Equals(*b);
    };
    // The type is compared ahead of HasSameValues, which relies on both bubbles being of the same
    // kind. Effectors must match in order too.
    return type == other.type && position == other.position && hasBeenSeen == other.hasBeenSeen &&
           std::ranges::equal(effectors, other.effectors, isSameEffector) && HasSameValues(other);
}

void Bubble::UpdateHasBeenSeen(const BubbleBoard& board)
{
    // In bubble space y grows downwards, so a bubble counts as seen when it lies below the
    // bumper's height; exactly at that height it doesn't.
    hasBeenSeen = ConvertGridPositionToBubbleSpace(position).y > board.GetBubbleSpaceBumperHeight();
}

// The action's kind decides which type it is cast to, so the two must agree. Requests need a
// shared pointer to this bubble, which is fetched from the board by cell; position must therefore
// match where the bubble sits. A neighbour's pop works off screen as well, whereas direct hits
// need a visible cell.
void Bubble::OnActionPerformed(const BubbleBoard& board, const BoardAction& action, BoardActionList& requests)
{
    const auto isHit = [&] { return ShouldTriggerWhenDirectlyHit() && board.IsPositionVisible(position); };
    if (action.kind == BoardActionKind::Pop) {
        const BubblePtr& popped = static_cast<const BoardActionBubblePop&>(action).bubble;
        if (ShouldTriggerWhenNeighborPopped())
            requests.Request<BoardActionBubbleTrigger>(board.GetBubbleAt(position), popped,
                                                       TriggeredBy::NeighborPop);
    } else if (action.kind == BoardActionKind::Add && isHit()) {
        const BubblePtr& added = static_cast<const BoardActionBubbleAdd&>(action).bubble;
        requests.Request<BoardActionBubbleTrigger>(board.GetBubbleAt(position), added,
                                                   TriggeredBy::DirectHit);
        // A special bubble that is hit also uses up the bubble that hit it.
        if (IsSpecialBubble())
            requests.Request<BoardActionBubblePop>(added);
    } else if (action.kind == BoardActionKind::Land && isHit()) {
        if (static_cast<const BoardActionBubbleLand&>(action).bulletBubble->IsPowerUp())
            requests.Request<BoardActionBubbleTrigger>(board.GetBubbleAt(position), nullptr,
                                                       TriggeredBy::DirectHit);
    }
    // All effectors hear of the action here, not just the top one, and after the bubble's own
    // requests. None may change the stack during the loop, as that would invalidate the iteration.
    for (const BubbleEffectorPtr& effector : effectors)
        effector->OnActionPerformed(board, action, requests);
}

void Bubble::OnAdded(BubbleBoard&, const BoardActionBubbleAdd&, BoardActionList&) {}

void Bubble::OnColorChanged(BubbleBoard&, const BoardActionBubbleColorChange&, BoardActionList&) {}

void Bubble::OnDisconnectedFromRoof(BubbleBoard& board, BoardActionList& requests)
{
    if (ShouldDropWhenNotConnectedToRoof())
        requests.Request<BoardActionBubbleDrop>(board.GetBubbleAt(position));
}

void Bubble::OnDropped(BubbleBoard&, const BoardActionBubbleDrop&, BoardActionList&) {}

void Bubble::OnPopped(BubbleBoard&, const BoardActionBubblePop&, BoardActionList&) {}

void Bubble::OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                         BoardActionList& requests)
{
    // Only the top effector reacts to a trigger. The destruction flag is read afterwards, so it
    // comes from whichever effector is on top by then, and the pop is queued behind the effector's
    // own requests.
    if (!effectors.empty())
        effectors.back()->OnTriggered(board, action, requests);
    if (IsDestroyedWhenTriggered())
        requests.Request<BoardActionBubblePop>(action.bubbleTriggered);
}

void Bubble::OnSpecialDamageTaken(BubbleBoard&, const BoardActionBubbleSpecialDamage& action,
                                  BoardActionList& requests)
{
    // The two flags are independent: a bubble with both is triggered first and popped second.
    if (ShouldTriggerFromSpecialDamage())
        requests.Request<BoardActionBubbleTrigger>(action.takerOfSpecialDamage, action.giverOfSpecialDamage,
                                                   TriggeredBy::SpecialDamage);
    if (IsDestroyedBySpecialDamage())
        requests.Request<BoardActionBubblePop>(action.takerOfSpecialDamage);
}

void Bubble::OnTurnStarting(BubbleBoard& board, BoardActionList& requests)
{
    // Checking the flag first makes it stick: UpdateHasBeenSeen alone could set it back to false
    // once the bubble is out of view.
    if (!hasBeenSeen)
        UpdateHasBeenSeen(board);
    for (const BubbleEffectorPtr& effector : effectors)
        effector->OnTurnStarting(board, requests);
}

void Bubble::OnExecuteAfterDrops(BubbleBoard& board, const BoardActionBubbleExecuteAfterDrops& action,
                                 BoardActionList& requests)
{
    for (const BubbleEffectorPtr& effector : effectors)
        effector->OnExecuteAfterDrops(board, action, requests);
}

void Bubble::OnTurnEnding(BubbleBoard& board, BoardActionList& requests)
{
    for (const BubbleEffectorPtr& effector : effectors)
        effector->OnTurnEnding(board, requests);
}

void Bubble::SaveData(JsonObject& dictionary) const
{
    dictionary[SaveLoadKeys::TYPE] = GetSaveKeyForBubble(*this);
    dictionary[SaveLoadKeys::POSITION] = ToJson(position);
    dictionary[SaveLoadKeys::HAS_BEEN_SEEN] = hasBeenSeen;
    if (effectors.empty())
        return;
    JsonArray records;
    // Records are written bottom first, and LoadData adds them in that order, so the same effector
    // ends up on top. The qualified name is needed because the member SaveData hides the free
    // function.
    for (const BubbleEffectorPtr& effector : effectors)
        records.emplace_back(vorpex::SaveData(*effector));
    dictionary[SaveLoadKeys::EFFECTORS] = std::move(records);
}

// Expects a fresh bubble, as loaded effectors are added to those already there. Without a usable
// position the current one stays, and effector records that yield nothing are skipped.
void Bubble::LoadData(const JsonObject& dictionary)
{
    position = ToRowCol(GetValue(dictionary, SaveLoadKeys::POSITION)).value_or(position);
    if (const JsonArray* records = GetValue(dictionary, SaveLoadKeys::EFFECTORS).AsArray())
        for (const Json& record : *records)
            if (const BubbleEffectorPtr effector = BubbleEffector::NewEffectorFromData(record))
                AddEffector(effector);
    hasBeenSeen = GetBoolValue(dictionary, SaveLoadKeys::HAS_BEEN_SEEN, false);
}

std::string Bubble::ToString() const
{
    return SaveDataToJson(*this);
}

std::string Bubble::ToStringWithoutPosition() const
{
    JsonObject record = vorpex::SaveData(*this);
    record.erase(SaveLoadKeys::POSITION);
    return Json(std::move(record)).Write();
}

std::string_view Bubble::GetSaveKeyForBubble(const Bubble& bubble)
{
    return GetSaveKeyForBubbleType(bubble.GetBubbleType());
}

std::string_view Bubble::GetSaveKeyForBubbleType(BubbleType argType)
{
    const BubbleKind* kind = FindBubbleKind(argType);
    return kind ? kind->saveKey : "";
}

// An unknown key gives Invalid, which has no row in the table, so NewBubbleFromData ends up with
// null for it.
BubbleType Bubble::GetBubbleTypeFromSaveKey(std::string_view key)
{
    const BubbleKind* const kind = std::ranges::find(BUBBLE_KINDS, key, &BubbleKind::saveKey);
    return kind == std::end(BUBBLE_KINDS) ? BubbleType::Invalid : kind->type;
}

BubblePtr Bubble::NewBubbleOfBubbleType(BubbleType argType, RowCol argPosition, int colorIndex)
{
    const BubbleKind* kind = FindBubbleKind(argType);
    if (!kind)
        return nullptr;
    const BubblePtr bubble = kind->make(argPosition);
    // The makers take only a cell, so the colour is set afterwards; other kinds ignore it.
    if (BubbleBasic* basic = bubble->AsBasic())
        basic->colorIndex = colorIndex;
    return bubble;
}

BubblePtr Bubble::NewBubbleFromData(const Json& record)
{
    const std::string* key = record[SaveLoadKeys::TYPE].AsText();
    const BubblePtr bubble = key ? NewBubbleOfBubbleType(GetBubbleTypeFromSaveKey(*key)) : nullptr;
    // Dereferencing the object relies on a record with a type text being an object. LoadData is
    // virtual, so each kind can read its own values too.
    if (bubble)
        bubble->LoadData(*record.AsObject());
    return bubble;
}

} // namespace vorpex

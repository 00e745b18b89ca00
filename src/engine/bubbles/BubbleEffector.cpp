/*
 * Defines how overlays react to triggers, turn ends and board actions, and how they are made,
 * saved and compared. One constant table ties a type to its save key and factory; loading goes
 * from key to type to a default-made effector, which then reads its own values. Hooks append
 * requests to the action list instead of changing the board, though the cage, the counter and the
 * water update their own value at turn end. Hooks that use the bubble pointer need an effector
 * that lies on a bubble.
 */
#include "engine/bubbles/BubbleEffector.h"

#include "engine/RandomPicks.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/ObstacleBubbles.h"
#include "engine/level/BubbleBoard.h"
#include "engine/level/BubblePlacement.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"

#include <algorithm>

namespace vorpex
{
namespace
{

struct EffectorKind {
    BubbleType type;
    std::string_view saveKey;
    BubbleEffectorPtr (*make)();
};

// Gives each class's default constructor the plain function signature that a table row can point
// to, so a kind in the table must be constructible without arguments.
template <class Kind> BubbleEffectorPtr MakeEffector()
{
    return std::make_shared<Kind>();
}

// A kind without a row can't be made from a type or a record, and IsBubbleTypeEffector denies it.
// The water effector, whose type is Invalid, is such a kind.
constexpr EffectorKind EFFECTOR_KINDS[] = {
    {BubbleType::ObstacleArmor, SaveLoadKeys::TYPE_BUBBLE_EFFECTOR_ARMOR, &MakeEffector<BubbleEffectorArmor>},
    {BubbleType::ObstacleHeavyArmor, SaveLoadKeys::TYPE_BUBBLE_EFFECTOR_HEAVY_ARMOR,
     &MakeEffector<BubbleEffectorHeavyArmor>},
    {BubbleType::ObstacleBoolean, SaveLoadKeys::TYPE_BUBBLE_EFFECTOR_BOOLEAN,
     &MakeEffector<BubbleEffectorBoolean>},
    {BubbleType::ObstacleCounter, SaveLoadKeys::TYPE_BUBBLE_EFFECTOR_COUNTER,
     &MakeEffector<BubbleEffectorCounter>},
    {BubbleType::SpecialFirefly, SaveLoadKeys::TYPE_BUBBLE_EFFECTOR_FIREFLY,
     &MakeEffector<BubbleEffectorFirefly>},
    {BubbleType::PlacementTarget, SaveLoadKeys::TYPE_BUBBLE_EFFECTOR_PLACEMENT_TARGET,
     &MakeEffector<BubbleEffectorPlacementTarget>},
};

// Null for a type without a row; the callers turn that into an empty key, a null effector or
// false.
const EffectorKind* FindEffectorKind(BubbleType type)
{
    const EffectorKind* const found = std::ranges::find(EFFECTOR_KINDS, type, &EffectorKind::type);
    return found == std::end(EFFECTOR_KINDS) ? nullptr : found;
}

/// Armour, cages and counters: a match reaches them in the bubble's place, a blast destroys the bubble with
/// them.
constexpr BubbleAttributes SHIELD_ATTRIBUTES{
    .isDestroyedBySpecialDamage = true,
    .hasColor = true,
    .shouldTriggerWhenMatched = true,
    .shouldDropWhenNotConnectedToRoof = true,
};

// Sets isDestroyedWhenTriggered, which the shields leave false: those request a removal or a pop
// themselves in OnTriggered, while the firefly requests only its delayed step.
constexpr BubbleAttributes FIREFLY_ATTRIBUTES{
    .isDestroyedWhenTriggered = true,
    .isDestroyedBySpecialDamage = true,
    .isSpecialBubble = true,
    .hasColor = true,
    .shouldTriggerFromSpecialDamage = true,
    .shouldTriggerWhenMatched = true,
    .shouldDropWhenNotConnectedToRoof = true,
};

constexpr BubbleAttributes WATER_ATTRIBUTES{
    .hasColor = true,
    .shouldTriggerFromSpecialDamage = true,
    .shouldTriggerWhenMatched = true,
    .shouldDropWhenNotConnectedToRoof = true,
};

} // namespace

bool BubbleEffector::Equals(const BubbleEffector& other) const
{
    // The type has to be compared first, because the overrides of HasSameValues cast the other
    // effector to their own class without a check.
    return type == other.type && HasSameValues(other);
}

const BubblePtr& BubbleEffector::HostOn(const BubbleBoard& board) const
{
    // The effector holds only a raw pointer, while the actions take the board's shared one, so the
    // bubble is looked up again by its position.
    return board.GetBubbleAt(bubble->position);
}

void BubbleEffector::SaveData(JsonObject& dictionary) const
{
    const std::string_view key = GetSaveKeyForBubbleEffector(*this);
    // A kind without a save key gets a default Json value here instead of an empty text.
    dictionary[SaveLoadKeys::TYPE] = key.empty() ? Json() : Json(key);
}

std::string_view BubbleEffector::GetSaveKeyForBubbleEffector(const BubbleEffector& effector)
{
    return GetSaveKeyForBubbleEffectorType(effector.GetEffectorType());
}

std::string_view BubbleEffector::GetSaveKeyForBubbleEffectorType(BubbleType argType)
{
    const EffectorKind* kind = FindEffectorKind(argType);
    return kind ? kind->saveKey : "";
}

BubbleType BubbleEffector::GetBubbleEffectorTypeFromSaveKey(std::string_view key)
{
    const EffectorKind* const kind = std::ranges::find(EFFECTOR_KINDS, key, &EffectorKind::saveKey);
    // An unknown key becomes Invalid, which has no row either, so NewEffectorFromData ends up with
    // null for it.
    return kind == std::end(EFFECTOR_KINDS) ? BubbleType::Invalid : kind->type;
}

BubbleEffectorPtr BubbleEffector::NewEffectorOfBubbleType(BubbleType argType)
{
    const EffectorKind* kind = FindEffectorKind(argType);
    return kind ? kind->make() : nullptr;
}

BubbleEffectorPtr BubbleEffector::NewEffectorFromData(const Json& record)
{
    const std::string* key = record[SaveLoadKeys::TYPE].AsText();
    const BubbleEffectorPtr effector =
        key ? NewEffectorOfBubbleType(GetBubbleEffectorTypeFromSaveKey(*key)) : nullptr;
    // Values missing from the record take the fallback in LoadData, not the constructor's default:
    // a new cage is open, but one loaded without its flag is closed.
    if (effector)
        effector->LoadData(*record.AsObject());
    return effector;
}

bool BubbleEffector::IsBubbleTypeEffector(BubbleType argType)
{
    return FindEffectorKind(argType) != nullptr;
}

BubbleEffectorArmor::BubbleEffectorArmor() : BubbleEffector(BubbleType::ObstacleArmor, SHIELD_ATTRIBUTES) {}

void BubbleEffectorArmor::OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger& action,
                                      BoardActionList& requests)
{
    // Triggers go to the top effector alone, so the top one is this armour. The bubble itself
    // isn't popped.
    requests.Request<BoardActionBubbleEffectorRemove>(action.bubbleTriggered,
                                                      action.bubbleTriggered->GetTopEffector());
}

BubbleEffectorHeavyArmor::BubbleEffectorHeavyArmor()
    : BubbleEffector(BubbleType::ObstacleHeavyArmor, SHIELD_ATTRIBUTES)
{
}

void BubbleEffectorHeavyArmor::OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger& action,
                                           BoardActionList& requests)
{
    // The effector to remove is picked now, while the heavy armour is still on top, so the request
    // can't mean the ordinary armour that follows. It thus takes two triggers to bare the bubble:
    // the first leaves ordinary armour, the second removes that.
    requests.Request<BoardActionBubbleEffectorRemove>(action.bubbleTriggered,
                                                      action.bubbleTriggered->GetTopEffector());
    requests.Request<BoardActionBubbleEffectorSpread>(action.bubbleTriggered,
                                                      std::make_shared<BubbleEffectorArmor>());
}

BubbleEffectorBoolean::BubbleEffectorBoolean(bool argCanBeMatched)
    : BubbleEffector(BubbleType::ObstacleBoolean, SHIELD_ATTRIBUTES), canBeMatched(argCanBeMatched)
{
}

void BubbleEffectorBoolean::OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger& action,
                                        BoardActionList& requests)
{
    // A closed cage swallows the trigger without any request, so the bubble stays.
    if (canBeMatched)
        requests.Request<BoardActionBubblePop>(action.bubbleTriggered);
}

void BubbleEffectorBoolean::OnTurnEnding(BubbleBoard& board, BoardActionList& requests)
{
    // The flag is flipped at once, and the request only announces the change. A cage that is open
    // this turn is closed in the next and open again in the one after.
    canBeMatched = !canBeMatched;
    requests.Request<BoardActionBubbleInternalStateChange>(HostOn(board));
}

void BubbleEffectorBoolean::SaveData(JsonObject& dictionary) const
{
    BubbleEffector::SaveData(dictionary);
    dictionary[SaveLoadKeys::ENABLED] = canBeMatched;
}

void BubbleEffectorBoolean::LoadData(const JsonObject& dictionary)
{
    canBeMatched = GetBoolValue(dictionary, SaveLoadKeys::ENABLED, false);
}

BubbleEffectorPtr BubbleEffectorBoolean::Clone() const
{
    // The base clone would make a default cage, which is always open, so the flag is passed on.
    return std::make_shared<BubbleEffectorBoolean>(canBeMatched);
}

bool BubbleEffectorBoolean::HasSameValues(const BubbleEffector& other) const
{
    return canBeMatched == static_cast<const BubbleEffectorBoolean&>(other).canBeMatched;
}

BubbleEffectorCounter::BubbleEffectorCounter(int counter)
    : BubbleEffector(BubbleType::ObstacleCounter, SHIELD_ATTRIBUTES), counterValue(counter)
{
}

void BubbleEffectorCounter::OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger& action,
                                        BoardActionList& requests)
{
    // The bubble pops whatever the count still is.
    requests.Request<BoardActionBubblePop>(action.bubbleTriggered);
}

void BubbleEffectorCounter::OnTurnEnding(BubbleBoard& board, BoardActionList& requests)
{
    // Until its bubble has been seen, the counter keeps its full value.
    if (!bubble->hasBeenSeen)
        return;
    // Stops at the lowest int, since decrementing that would overflow, which is undefined for
    // signed values.
    if (counterValue > std::numeric_limits<int>::min())
        --counterValue;
    // Starting from 3, the turn ends give 2, 1 and 0, and the third requests the diamond. The test
    // is for exactly 0, so a counter already below zero goes on counting without a morph.
    if (counterValue == 0)
        requests.Request<BoardActionBubbleMorph>(HostOn(board),
                                                 std::make_shared<BubbleObstacleDiamond>(bubble->position));
    else
        requests.Request<BoardActionBubbleInternalStateChange>(HostOn(board));
}

void BubbleEffectorCounter::SaveData(JsonObject& dictionary) const
{
    BubbleEffector::SaveData(dictionary);
    dictionary[SaveLoadKeys::COUNT] = counterValue;
}

void BubbleEffectorCounter::LoadData(const JsonObject& dictionary)
{
    counterValue = GetIntValue(dictionary, SaveLoadKeys::COUNT, 0);
}

BubbleEffectorPtr BubbleEffectorCounter::Clone() const
{
    return std::make_shared<BubbleEffectorCounter>(counterValue);
}

bool BubbleEffectorCounter::HasSameValues(const BubbleEffector& other) const
{
    return counterValue == static_cast<const BubbleEffectorCounter&>(other).counterValue;
}

BubbleEffectorFirefly::BubbleEffectorFirefly()
    : BubbleEffector(BubbleType::SpecialFirefly, FIREFLY_ATTRIBUTES)
{
}

void BubbleEffectorFirefly::OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger& action,
                                        BoardActionList& requests)
{
    // The target isn't chosen yet: OnExecuteAfterDrops does that on the board as the drops have
    // left it.
    requests.Request<BoardActionBubbleExecuteAfterDrops>(action.bubbleTriggered);
}

void BubbleEffectorFirefly::OnExecuteAfterDrops(BubbleBoard& board,
                                                const BoardActionBubbleExecuteAfterDrops& action,
                                                BoardActionList& requests)
{
    // A group's first bubble counts twice, so two touching bubbles count 3.
    std::vector<BubbleList> groups = board.GetAllVisibleColorGroups(3);
    // If no group reaches 3, the threshold of 1 lets even a lone bubble be the target.
    if (groups.empty())
        groups = board.GetAllVisibleColorGroups(1);
    if (groups.empty())
        return;
    // This reference points into the groups, so they mustn't change from here on. Among groups of
    // equal size the earliest wins, as max_element keeps the first maximum.
    const BubblePtr& first = std::ranges::max_element(groups, {}, &BubbleList::size)->front();
    for (const BubblePtr& member :
         board.GetLargestMatchingColorGroup(first->position, first->AsBasic()->colorIndex))
        if (member->ShouldTriggerWhenMatched())
            requests.Request<BoardActionBubbleTrigger>(member, action.bubbleAffected,
                                                       TriggeredBy::ColorMatch);
}

BubbleEffectorWater::BubbleEffectorWater(int argTurnCounter)
    : BubbleEffector(BubbleType::Invalid, WATER_ATTRIBUTES), turnCounter(argTurnCounter)
{
}

void BubbleEffectorWater::OnActionPerformed(const BubbleBoard& board, const BoardAction& action,
                                            BoardActionList& requests)
{
    // Only the kind of action counts; where on the board it took place isn't checked.
    if (action.kind == BoardActionKind::Pop || action.kind == BoardActionKind::Land)
        requests.Request<BoardActionBubbleEffectorRemove>(HostOn(board), Self());
}

void BubbleEffectorWater::OnTurnEnding(BubbleBoard& board, BoardActionList& requests)
{
    // Going from the largest int, which is odd, back to 0 avoids overflow and keeps the rhythm:
    // odd values spread and even ones rest. A new water effector goes from 0 to 1 and so spreads
    // at its first turn end, rests at the second and spreads at the third.
    turnCounter = turnCounter < std::numeric_limits<int>::max() ? turnCounter + 1 : 0;
    if (turnCounter % 2 == 0)
        return;
    // Neighbours with any effector are left out, so water isn't laid over armour, cages or other
    // water.
    const BubbleList dryNeighbors = board.bubbleGrid.GetNeighborsOf(
        bubble->position, 1, [](const BubblePtr& neighbor) { return neighbor->effectors.empty(); });
    if (!dryNeighbors.empty())
        requests.Request<BoardActionBubbleEffectorSpread>(SelectRandom(dryNeighbors), Self());
}

BubbleEffectorPtr BubbleEffectorWater::Self() const
{
    // Fetches the shared pointer that the bubble's stack holds for this object. The result of the
    // search is dereferenced unchecked, so this may be called only while the effector is in that
    // stack.
    return *std::ranges::find(bubble->effectors, this, &BubbleEffectorPtr::get);
}

void BubbleEffectorWater::SaveData(JsonObject& dictionary) const
{
    BubbleEffector::SaveData(dictionary);
    dictionary[SaveLoadKeys::COUNT] = turnCounter;
}

void BubbleEffectorWater::LoadData(const JsonObject& dictionary)
{
    turnCounter = GetIntValue(dictionary, SaveLoadKeys::COUNT, 0);
}

BubbleEffectorPtr BubbleEffectorWater::Clone() const
{
    // The base clone looks the type up in the table and would return null for Invalid.
    return std::make_shared<BubbleEffectorWater>(turnCounter);
}

bool BubbleEffectorWater::HasSameValues(const BubbleEffector& other) const
{
    return turnCounter == static_cast<const BubbleEffectorWater&>(other).turnCounter;
}

} // namespace vorpex

/*
 * Describes the cells of small pattern boards and moves whole pattern sets to and from JSON. Two
 * tables of member pointers do most of the work: one loop over a table saves, loads, copies or
 * compares its bools, so these operations can't drift apart. A definition holds patterns, each
 * pattern holds a board plus its switches, and the board is nested in the record as a JSON text of
 * its own. Loading therefore parses twice, first the definition and then each board.
 */
#include "engine/level/BubblePlacement.h"

#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"

#include <algorithm>

namespace vorpex
{
namespace
{

// Value-initialised and shared by both constructors below, so neither the pattern cell nor the
// target marker sets an attribute of its own.
constexpr BubbleAttributes INERT_ATTRIBUTES{};

// Ties a JSON key to a member, which is reached through an object with ->* or .*.
struct Flag {
    std::string_view key;
    bool BubblePlacementInfo::* value;
};

// Saving, loading, cloning and comparing a cell all walk this table. A flag left out here would be
// lost in files and copies, and two cells that differ only in it would compare equal.
constexpr Flag FLAGS[] = {
    {SaveLoadKeys::CAN_BE_EMPTY, &BubblePlacementInfo::canBeEmpty},
    {SaveLoadKeys::CAN_BE_BASIC, &BubblePlacementInfo::canBeBasic},
    {SaveLoadKeys::CAN_BE_SELF, &BubblePlacementInfo::canBeSelf},
    {SaveLoadKeys::CAN_BE_SPECIAL, &BubblePlacementInfo::canBeSpecial},
    {SaveLoadKeys::CAN_BE_OBSTACLE, &BubblePlacementInfo::canBeObstacle},
    {SaveLoadKeys::CAN_BE_SIDE_WALL, &BubblePlacementInfo::canBeSideWall},
    {SaveLoadKeys::CAN_BE_COLOR_A, &BubblePlacementInfo::canBeColorA},
    {SaveLoadKeys::CAN_BE_NOT_COLOR_A, &BubblePlacementInfo::canBeNotColorA},
};

struct PatternSwitch {
    std::string_view key;
    bool BubblePlacementPattern::* value;
};

// Loading turns a switch off when its key is absent, so changing a text here would switch that
// rotation or mirroring off in files written before.
constexpr PatternSwitch PATTERN_SWITCHES[] = {
    {"rotation60Enabled", &BubblePlacementPattern::rotation60Enabled},
    {"rotation120Enabled", &BubblePlacementPattern::rotation120Enabled},
    {"rotation180Enabled", &BubblePlacementPattern::rotation180Enabled},
    {"rotation240Enabled", &BubblePlacementPattern::rotation240Enabled},
    {"rotation300Enabled", &BubblePlacementPattern::rotation300Enabled},
    {"mirrorHorizEnabled", &BubblePlacementPattern::mirrorHorizEnabled},
    {"mirrorVertEnabled", &BubblePlacementPattern::mirrorVertEnabled},
};

} // namespace

BubblePlacementInfo::BubblePlacementInfo(RowCol argPosition)
    : Bubble(BubbleType::PlacementInfo, INERT_ATTRIBUTES, argPosition)
{
}

// The two colour flags are not asked: a cell with the other six set counts as anything, whatever
// its colours say.
bool BubblePlacementInfo::CanBeAnything() const
{
    return canBeEmpty && canBeBasic && canBeSelf && canBeSpecial && canBeObstacle && canBeSideWall;
}

// Boils the flags down to one type; the first match wins, so the order of the tests matters.
// Combinations without a type of their own fall to the first that fits: empty, basic and self
// together give BasicOrSelf.
PlacementInfoType BubblePlacementInfo::GetPlacementType() const
{
    // Has to come first, because a cell with all six flags would also pass the AnyBubble test
    // below.
    if (CanBeAnything())
        return PlacementInfoType::Anything;
    if (canBeBasic) {
        if (canBeObstacle && canBeSpecial)
            return PlacementInfoType::AnyBubble;
        if (canBeSelf)
            return PlacementInfoType::BasicOrSelf;
        return canBeEmpty ? PlacementInfoType::BasicOrEmpty : PlacementInfoType::BasicOnly;
    }
    // From here on canBeBasic is false, so only types without basic bubbles remain.
    if (canBeEmpty)
        return canBeSelf ? PlacementInfoType::EmptyOrSelf : PlacementInfoType::EmptyOnly;
    if (canBeSelf)
        return PlacementInfoType::SelfOnly;
    if (canBeSideWall)
        return PlacementInfoType::SideWall;
    if (canBeColorA)
        return PlacementInfoType::ColorA;
    // Colours count only when nothing above matched, and ColorA goes before NotColorA. A cell
    // without flags ends here as Invalid, and so does one with only canBeSpecial.
    return canBeNotColorA ? PlacementInfoType::NotColorA : PlacementInfoType::Invalid;
}

// On a cell without flags, GetPlacementType afterwards gives the same type back. On others the
// flags add up: EmptyOnly followed by SelfOnly reads as EmptyOrSelf.
void BubblePlacementInfo::SetPlacementType(PlacementInfoType argType)
{
    switch (argType) {
    case PlacementInfoType::Invalid:
        break;
    case PlacementInfoType::EmptyOnly:
        canBeEmpty = true;
        break;
    case PlacementInfoType::BasicOnly:
        canBeBasic = true;
        break;
    case PlacementInfoType::SelfOnly:
        canBeSelf = true;
        break;
    case PlacementInfoType::Anything:
        canBeEmpty = canBeBasic = canBeSelf = canBeSpecial = canBeObstacle = canBeSideWall = true;
        break;
    case PlacementInfoType::AnyBubble:
        canBeBasic = canBeSpecial = canBeObstacle = true;
        break;
    case PlacementInfoType::BasicOrSelf:
        canBeBasic = canBeSelf = true;
        break;
    case PlacementInfoType::BasicOrEmpty:
        canBeEmpty = canBeBasic = true;
        break;
    case PlacementInfoType::EmptyOrSelf:
        canBeEmpty = canBeSelf = true;
        break;
    case PlacementInfoType::SideWall:
        canBeSideWall = true;
        break;
    case PlacementInfoType::ColorA:
        canBeColorA = true;
        break;
    case PlacementInfoType::NotColorA:
        canBeNotColorA = true;
        break;
    }
}

void BubblePlacementInfo::SaveData(JsonObject& dictionary) const
{
    Bubble::SaveData(dictionary);
    for (const Flag& flag : FLAGS)
        dictionary[flag.key] = this->*flag.value;
}

void BubblePlacementInfo::LoadData(const JsonObject& dictionary)
{
    Bubble::LoadData(dictionary);
    // An absent key clears its flag, so flags set before loading don't survive it.
    for (const Flag& flag : FLAGS)
        this->*flag.value = GetBoolValue(dictionary, flag.key, false);
}

// Carries over the position and the flags in the table.
BubblePtr BubblePlacementInfo::ClonePrivate() const
{
    const auto copy = std::make_shared<BubblePlacementInfo>(position);
    for (const Flag& flag : FLAGS)
        (*copy).*flag.value = this->*flag.value;
    return copy;
}

bool BubblePlacementInfo::HasSameValues(const Bubble& other) const
{
    // The cast is unchecked, so the caller must pass another BubblePlacementInfo.
    const auto& info = static_cast<const BubblePlacementInfo&>(other);
    return std::ranges::all_of(FLAGS,
                               [&](const Flag& flag) { return this->*flag.value == info.*flag.value; });
}

BubbleEffectorPlacementTarget::BubbleEffectorPlacementTarget()
    : BubbleEffector(BubbleType::PlacementTarget, INERT_ATTRIBUTES)
{
}

BubblePlacementPattern BubblePlacementPattern::Clone() const
{
    BubblePlacementPattern copy;
    board.CloneInto(copy.board);
    for (const PatternSwitch& patternSwitch : PATTERN_SWITCHES)
        copy.*patternSwitch.value = this->*patternSwitch.value;
    return copy;
}

void BubblePlacementDefinition::Reset()
{
    patterns.clear();
    symmetryType = PlacementSymmetryType::None;
}

// The other definition must be a different object: its patterns are cleared first, which would
// empty the source too.
void BubblePlacementDefinition::CloneInto(BubblePlacementDefinition& other) const
{
    other.patterns.clear();
    for (const BubblePlacementPattern& pattern : patterns)
        other.patterns.push_back(pattern.Clone());
    other.symmetryType = symmetryType;
}

void BubblePlacementDefinition::SaveData(JsonObject& dictionary) const
{
    JsonArray records;
    for (const BubblePlacementPattern& pattern : patterns) {
        JsonObject record;
        // The board goes in as text, not as a nested object. If it can't be written, the text is
        // empty and the rest of the pattern is still saved.
        record["serializedBoardData"] = SaveDataToJson(pattern.board);
        for (const PatternSwitch& patternSwitch : PATTERN_SWITCHES)
            record[patternSwitch.key] = pattern.*patternSwitch.value;
        records.emplace_back(std::move(record));
    }
    dictionary["patterns"] = std::move(records);
    // Stored as a number, so the enumerators must keep their values.
    dictionary["symmetryType"] = static_cast<int>(symmetryType);
}

void BubblePlacementDefinition::LoadData(const JsonObject& dictionary)
{
    // Without this, loading into a used definition would append to its old patterns.
    Reset();
    if (const JsonArray* records = GetValue(dictionary, "patterns").AsArray()) {
        for (const Json& record : *records) {
            // The reference holds only until the next emplace_back, which may move the elements,
            // so each round takes a new one.
            BubblePlacementPattern& pattern = patterns.emplace_back();
            // A board that fails to load is logged and its pattern stays in the list; the patterns
            // after it are still read.
            LoadDataFromJson(pattern.board, record["serializedBoardData"].TextOr(""));
            for (const PatternSwitch& patternSwitch : PATTERN_SWITCHES)
                pattern.*patternSwitch.value = record[patternSwitch.key].BoolOr(false);
        }
    }
    symmetryType = static_cast<PlacementSymmetryType>(GetIntValue(dictionary, "symmetryType", 0));
}

} // namespace vorpex

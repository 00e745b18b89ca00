// Small drawn shapes by which the level generator finds places for special bubbles and obstacles.
#pragma once

#include "engine/bubbles/BubbleEffector.h"
#include "engine/level/BubbleBoard.h"

namespace vorpex
{

/// What a board cell may hold to match a pattern's cell.
enum class PlacementInfoType {
    Invalid = -1,
    EmptyOnly = 0,
    BasicOnly = 1,
    SelfOnly = 2,
    Anything = 3,
    AnyBubble = 4,
    BasicOrSelf = 5,
    BasicOrEmpty = 6,
    EmptyOrSelf = 7,
    SideWall = 8,
    ColorA = 9,
    NotColorA = 10,
};

enum class PlacementSymmetryType { None = 0, ForcedVertical = 1, AttemptVertical = 2 };

/// A pattern's cell. It is a bubble so that patterns are boards; no rule touches it.
class BubblePlacementInfo final : public Bubble
{
public:
    bool canBeEmpty = false;
    bool canBeBasic = false;
    bool canBeSelf = false; // the type that is being placed
    bool canBeSpecial = false;
    bool canBeObstacle = false;
    bool canBeSideWall = false;
    bool canBeColorA = false;
    bool canBeNotColorA = false;

    explicit BubblePlacementInfo(RowCol argPosition = {});
    bool CanBeAnything() const;
    PlacementInfoType GetPlacementType() const;
    /// Sets the type's flags and clears none.
    void SetPlacementType(PlacementInfoType argType);

    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;

protected:
    BubblePtr ClonePrivate() const override;
    bool HasSameValues(const Bubble& other) const override;
};

/// Marks the cells of a pattern that get the placed type.
class BubbleEffectorPlacementTarget final : public BubbleEffector
{
public:
    BubbleEffectorPlacementTarget();
};

struct BubblePlacementPattern {
    BubbleBoard board;
    // The generator may also use the pattern turned clockwise by so many degrees, or mirrored.
    bool rotation60Enabled = false;
    bool rotation120Enabled = false;
    bool rotation180Enabled = false;
    bool rotation240Enabled = false;
    bool rotation300Enabled = false;
    bool mirrorHorizEnabled = false;
    bool mirrorVertEnabled = false;

    BubblePlacementPattern Clone() const;
};

/// The patterns for one type. As a file, each pattern's board is stored as its level text.
class BubblePlacementDefinition : public IVorpexSerializable
{
public:
    std::vector<BubblePlacementPattern> patterns;
    PlacementSymmetryType symmetryType = PlacementSymmetryType::None;

    void Reset();
    void CloneInto(BubblePlacementDefinition& other) const;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
};

} // namespace vorpex

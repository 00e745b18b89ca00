// What kinds of bubbles there are, and the rule flags that each kind of bubble or effector has.
#pragma once

#include "platform/base/EnumNames.h"

namespace vorpex
{

/// Pieces of the board. The effector kinds, overlays on a bubble, are counted among them.
enum class BubbleType {
    Invalid = -1,
    Basic = 0,
    SpecialRadius = 1,
    SpecialSideways = 2,
    SpecialUpward = 3,
    SpecialDownward = 4,
    ObstacleDiamond = 5,
    ObstacleSponge = 6,
    ObstacleArmor = 7,      // effector
    ObstacleHeavyArmor = 8, // effector
    ObstacleBlackHole = 9,
    ObstacleIron = 10,
    ObstacleClear = 11,
    ObstacleBoolean = 12, // effector
    ObstacleCounter = 13, // effector
    ObstacleRandom = 14,
    SpecialPaintBomb = 15,
    SpecialLightning = 16,
    SpecialFirefly = 17,    // effector
    PlacementInfo = 1000,   // level design tools
    PlacementTarget = 1001, // effector, level design tools
};

/// False for what only the design tools know.
constexpr bool IsPartOfLevels(BubbleType type)
{
    return type >= BubbleType::Basic && type < BubbleType::PlacementInfo;
}

/// Why a bubble was triggered.
enum class TriggeredBy {
    Invalid = 0,
    ColorMatch = 1,
    DirectHit = 2,
    SpecialDamage = 3,
    NeighborPop = 4,
};

/// One constant record for each kind; the top effector's record stands in for the bubble's own.
struct BubbleAttributes {
    bool isDestroyedWhenTriggered = false;
    bool isDestroyedBySpecialDamage = false;
    bool isObstacleBubble = false;
    bool isSpecialBubble = false;
    bool hasColor = false;
    bool shouldTriggerFromSpecialDamage = false;
    bool shouldTriggerWhenMatched = false;
    bool shouldTriggerWhenNeighborPopped = false;
    bool shouldTriggerWhenDirectlyHit = false;
    bool shouldDropWhenNotConnectedToRoof = false;
    bool operator==(const BubbleAttributes&) const = default;
};
VORPEX_ENUM_NAMES(BubbleType, Invalid, Basic, SpecialRadius, SpecialSideways, SpecialUpward, SpecialDownward,
                  ObstacleDiamond, ObstacleSponge, ObstacleArmor, ObstacleHeavyArmor, ObstacleBlackHole,
                  ObstacleIron, ObstacleClear, ObstacleBoolean, ObstacleCounter, ObstacleRandom,
                  SpecialPaintBomb, SpecialLightning, SpecialFirefly, PlacementInfo, PlacementTarget);

VORPEX_ENUM_NAMES(TriggeredBy, Invalid, ColorMatch, DirectHit, SpecialDamage, NeighborPop);

} // namespace vorpex

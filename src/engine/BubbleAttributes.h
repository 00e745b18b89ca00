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

VORPEX_ENUM_NAMES(BubbleType, {{-1, "Invalid"},          {0, "Basic"},
                               {1, "SpecialRadius"},     {2, "SpecialSideways"},
                               {3, "SpecialUpward"},     {4, "SpecialDownward"},
                               {5, "ObstacleDiamond"},   {6, "ObstacleSponge"},
                               {7, "ObstacleArmor"},     {8, "ObstacleHeavyArmor"},
                               {9, "ObstacleBlackHole"}, {10, "ObstacleIron"},
                               {11, "ObstacleClear"},    {12, "ObstacleBoolean"},
                               {13, "ObstacleCounter"},  {14, "ObstacleRandom"},
                               {15, "SpecialPaintBomb"}, {16, "SpecialLightning"},
                               {17, "SpecialFirefly"},   {1000, "PlacementInfo"},
                               {1001, "PlacementTarget"}});

VORPEX_ENUM_NAMES(
    TriggeredBy,
    {{0, "Invalid"}, {1, "ColorMatch"}, {2, "DirectHit"}, {3, "SpecialDamage"}, {4, "NeighborPop"}});

} // namespace vorpex

/*
 * Numbers the popups that introduce a bubble, power-up or booster, and lists their names for
 * VORPEX_ENUM_NAMES.
 */
#pragma once

#include "platform/base/EnumNames.h"

namespace vorpex
{

/// The popup that explains what is new in a level.
enum class InstructionPopupType {
    // Zero, so a value-initialised type means no popup.
    None = 0,
    Iron = 1,
    Radius = 2,
    Armor = 3,
    Sideways = 4,
    Diamond = 5,
    Lightning = 6,
    Boolean = 7,
    Upward = 8,
    Sponge = 9,
    PaintBomb = 10,
    Clear = 11,
    Firefly = 12,
    BlackHole = 13,
    HeavyArmor = 14,
    PowerUpRadius = 15,
    PowerUpLaser = 16,
    PowerUpSideways = 17,
    PowerUpRainbow = 18,
    PowerUpGlitter = 19,
    PowerUpFireball = 20,
    BoosterThirdBubbleSwap = 21,
    BoosterExtraShots = 22,
    BoosterPopulateBombs = 23,
    BoosterPopulateFireFlies = 24,
};
// Repeats all enumerators in the order of their numbers; a new one belongs in both lists, or the
// names no longer match the enum.
VORPEX_ENUM_NAMES(InstructionPopupType, None, Iron, Radius, Armor, Sideways, Diamond, Lightning, Boolean,
                  Upward, Sponge, PaintBomb, Clear, Firefly, BlackHole, HeavyArmor, PowerUpRadius,
                  PowerUpLaser, PowerUpSideways, PowerUpRainbow, PowerUpGlitter, PowerUpFireball,
                  BoosterThirdBubbleSwap, BoosterExtraShots, BoosterPopulateBombs, BoosterPopulateFireFlies);

} // namespace vorpex

/*
 * Numbers the instruction popups and pairs each number with a text, so that a popup can be given
 * as an enum value, an integer or a name. The enum and the table below it are two hand-written
 * copies of one list and have to be changed together. The numbers run from 0 to 24 without a gap.
 */
#pragma once

#include "platform/base/EnumNames.h"

namespace vorpex
{

/// The popup that explains what is new in a level.
enum class InstructionPopupType {
    // A value-initialised InstructionPopupType is None, because None is 0. The names without a
    // prefix follow at 1 to 14, the PowerUp names at 15 to 20 and the Booster names at 21 to 24.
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

// Each text repeats its enumerator's spelling, capitals included: 12 is Firefly, but 24 ends in
// FireFlies.
VORPEX_ENUM_NAMES(InstructionPopupType, {{0, "None"},
                                         {1, "Iron"},
                                         {2, "Radius"},
                                         {3, "Armor"},
                                         {4, "Sideways"},
                                         {5, "Diamond"},
                                         {6, "Lightning"},
                                         {7, "Boolean"},
                                         {8, "Upward"},
                                         {9, "Sponge"},
                                         {10, "PaintBomb"},
                                         {11, "Clear"},
                                         {12, "Firefly"},
                                         {13, "BlackHole"},
                                         {14, "HeavyArmor"},
                                         {15, "PowerUpRadius"},
                                         {16, "PowerUpLaser"},
                                         {17, "PowerUpSideways"},
                                         {18, "PowerUpRainbow"},
                                         {19, "PowerUpGlitter"},
                                         {20, "PowerUpFireball"},
                                         {21, "BoosterThirdBubbleSwap"},
                                         {22, "BoosterExtraShots"},
                                         {23, "BoosterPopulateBombs"},
                                         {24, "BoosterPopulateFireFlies"}});

} // namespace vorpex

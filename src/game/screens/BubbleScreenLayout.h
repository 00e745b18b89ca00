// How large the board and the bands around it are on this device.
#pragma once

#include "game/Forward.h"
#include "platform/base/Geometry.h"

namespace vorpex
{

/// The result of one layout pass. Canvas units follow the interface, world units are bubble diameters.
struct BubbleScreenLayoutValues {
    float aspectRatio = 0;                     // long side ÷ short side
    float cameraOrthographicSize = 0;          // world
    float shooterHeight = 0;                   // canvas, from the bottom of the screen to the shooter
    float minGameplayFooterHeight = 0;         // canvas
    float dropFloorOffset = 0;                 // pixels
    float headerHeight = 0;                    // canvas
    float minInventoryHeaderHeight = 0;        // canvas
    float sagaMapHorizontalOffset = 0;         // world
    float currLevelNodeScreenBottomOffset = 0; // part of the screen's height
};

} // namespace vorpex

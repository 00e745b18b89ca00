// How large the board and the bands around it are on this device.
#pragma once

#include "core/scene/KESAspectRatioLerpedValue.h"
#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/scene/DataAsset.h"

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

/// Designers' measures for one kind of device, by the shape of its screen.
class BubbleScreenLayoutParameters : public DataAsset
{
public:
    KESAspectRatioLerpedValue minFooterHeight;  // canvas
    float shooterHeightWorldSpace = 2.12f;      // world
    KESAspectRatioLerpedValue minShooterOffset; // canvas; negative: the shooter stands in the footer's row
    KESAspectRatioLerpedValue maxShooterHeight; // canvas
    KESAspectRatioLerpedValue minHeaderHeight;  // canvas
    KESAspectRatioLerpedValue dropFloorOffset;  // pixels
    KESAspectRatioLerpedValue minInventoryHeaderHeight; // canvas
    KESAspectRatioLerpedValue sagaMapHorizontalOffset;  // world
    // From the edges of the area in which touches aim, canvas units.
    KESAspectRatioLerpedValue playfieldInputAreaOffsetTop;
    KESAspectRatioLerpedValue playfieldInputAreaOffsetBottom;
    KESAspectRatioLerpedValue playfieldInputAreaOffsetLeft;
    KESAspectRatioLerpedValue playfieldInputAreaOffsetRight;
    KESAspectRatioLerpedValue currLevelNodeScreenBottomOffset; // part of the screen's height

    void Describe(FieldVisitor& fields) override;
};

class BubbleScreenLayoutParametersPortrait : public BubbleScreenLayoutParameters
{
};
class BubbleScreenLayoutParametersLandscape : public BubbleScreenLayoutParameters
{
};

} // namespace vorpex

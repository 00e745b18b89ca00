#include "game/screens/BubbleScreenLayout.h"

namespace vorpex
{
namespace
{
const RegisterDataAsset<BubbleScreenLayoutParametersPortrait>
    portrait("BubbleScreenLayoutParametersPortrait");
const RegisterDataAsset<BubbleScreenLayoutParametersLandscape>
    landscape("BubbleScreenLayoutParametersLandscape");
} // namespace

void BubbleScreenLayoutParameters::Describe(FieldVisitor& fields)
{
    fields("minFooterHeight", minFooterHeight);
    fields("shooterHeightWorldSpace", shooterHeightWorldSpace);
    fields("minShooterOffset", minShooterOffset);
    fields("maxShooterHeight", maxShooterHeight);
    fields("minHeaderHeight", minHeaderHeight);
    fields("dropFloorOffset", dropFloorOffset);
    fields("minInventoryHeaderHeight", minInventoryHeaderHeight);
    fields("sagaMapHorizontalOffset", sagaMapHorizontalOffset);
    fields("playfieldInputAreaOffsetTop", playfieldInputAreaOffsetTop);
    fields("playfieldInputAreaOffsetBottom", playfieldInputAreaOffsetBottom);
    fields("playfieldInputAreaOffsetLeft", playfieldInputAreaOffsetLeft);
    fields("playfieldInputAreaOffsetRight", playfieldInputAreaOffsetRight);
    fields("currLevelNodeScreenBottomOffset", currLevelNodeScreenBottomOffset);
}

} // namespace vorpex

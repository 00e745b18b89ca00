/*
 * Registers the portrait and the landscape measures as data assets and names their fields to a
 * visitor. The two classes add no members, so the one Describe of their base serves both.
 */
#include "game/screens/BubbleScreenLayout.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleScreenLayoutParametersPortrait);
VORPEX_DATA_ASSET(BubbleScreenLayoutParametersLandscape);

void BubbleScreenLayoutParameters::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, minFooterHeight, shooterHeightWorldSpace, minShooterOffset, maxShooterHeight,
                  minHeaderHeight, dropFloorOffset, minInventoryHeaderHeight, sagaMapHorizontalOffset,
                  playfieldInputAreaOffsetTop, playfieldInputAreaOffsetBottom, playfieldInputAreaOffsetLeft,
                  playfieldInputAreaOffsetRight, currLevelNodeScreenBottomOffset);
}

} // namespace vorpex

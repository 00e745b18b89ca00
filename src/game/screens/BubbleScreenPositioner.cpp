#include "game/screens/BubbleScreenPositioner.h"

#include "core/device/KESAppScreenManager.h"
#include "core/ui/KESUIManager.h"
#include "game/board/BubbleView.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"

#include <algorithm>

namespace vorpex
{

static Rect CenteredRect(float width, float height)
{
    return {-width / 2, -height / 2, width, height};
}

BubbleScreenMeasures BubbleScreenMeasures::Current()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    return {
        .screen = {static_cast<float>(KESScreen::width()), static_cast<float>(KESScreen::height())},
        .canvasHeight = KESUIManager::instance->GetCanvasSize().y,
        .safeAreaTop = KESUIManager::safeAreaTopOffset,
        .safeAreaBottom = KESUIManager::safeAreaBottomOffset,
        .bannerHeight = BubbleUIManager::gameInstance()->GetCurrentUIAdjustedBannerAdHeight(),
        .boardColumns = session.CurrentNumCols(),
        .shooterToBottomRowDist = session.CurrentShooterDist(),
    };
}

float BubbleScreenMeasures::AspectRatio() const
{
    return std::max(screen.x, screen.y) / std::min(screen.x, screen.y);
}

BubbleScreenPositionerBase::BubbleScreenPositionerBase(
    std::shared_ptr<BubbleScreenLayoutParameters> argParameters)
    : playfieldParameters(std::move(argParameters))
{
}

void BubbleScreenPositionerBase::LayoutPlayfield(const BubbleScreenMeasures& argMeasures)
{
    gameBoardRect = CalcGameBoardRect(argMeasures);
    BubbleScreenLayoutValues values;
    values.aspectRatio = argMeasures.AspectRatio();
    values.cameraOrthographicSize = CalculateCameraOrthographicSize(argMeasures);
    cameraRect = CalcCameraRect(argMeasures, values.cameraOrthographicSize);
    LayoutForOrientation(argMeasures, values);
    layoutValues = values;
}

Rect BubbleScreenPositionerBase::CalcGameBoardRect(const BubbleScreenMeasures& argMeasures)
{
    constexpr float MIN_ROWS_IN_SIGHT = 10;
    return CenteredRect(static_cast<float>(argMeasures.boardColumns),
                        (argMeasures.shooterToBottomRowDist + MIN_ROWS_IN_SIGHT) *
                            BubbleView::BUBBLE_VERT_OFFSET);
}

Rect BubbleScreenPositionerBase::CalcCameraRect(const BubbleScreenMeasures& argMeasures,
                                                float argOrthographicSize)
{
    const float height = 2 * argOrthographicSize;
    return CenteredRect(height * argMeasures.screen.x / argMeasures.screen.y, height);
}

float BubbleScreenPositionerBase::CalculateMinimumCameraHeight(const BubbleScreenMeasures& argMeasures) const
{
    // In a tiny window the bands would leave nothing for the board.
    constexpr float MAX_SHARE_OF_BANDS = 0.75f;
    const BubbleScreenLayoutParameters& parameters = *playfieldParameters;
    const float aspectRatio = argMeasures.AspectRatio();
    const float bands = argMeasures.safeAreaTop + parameters.minHeaderHeight.GetValue(aspectRatio) +
                        argMeasures.safeAreaBottom + argMeasures.bannerHeight +
                        parameters.minFooterHeight.GetValue(aspectRatio) +
                        parameters.minShooterOffset.GetValue(aspectRatio);
    const float share = std::clamp(bands / argMeasures.canvasHeight, 0.0f, MAX_SHARE_OF_BANDS);
    return (gameBoardRect.height + parameters.shooterHeightWorldSpace) / (1 - share);
}

float BubbleScreenPositionerPortrait::CalculateCameraOrthographicSize(
    const BubbleScreenMeasures& argMeasures) const
{
    const float forWholeWidth = GameBoardRect().width / (2 * argMeasures.screen.x / argMeasures.screen.y);
    return std::max(forWholeWidth, CalculateMinimumCameraHeight(argMeasures) / 2);
}

float BubbleScreenPositionerLandscape::CalculateCameraOrthographicSize(
    const BubbleScreenMeasures& argMeasures) const
{
    return CalculateMinimumCameraHeight(argMeasures) / 2;
}

void BubbleScreenPositionerBase::LayoutForOrientation(const BubbleScreenMeasures& argMeasures,
                                                      BubbleScreenLayoutValues& argValues) const
{
    const BubbleScreenLayoutParameters& parameters = *playfieldParameters;
    const float unitsPerBubble = argMeasures.canvasHeight / cameraRect.height;
    argValues.minGameplayFooterHeight = parameters.minFooterHeight.GetValue(cameraRect);

    const float smallestShooterBand = parameters.minShooterOffset.GetValue(cameraRect) +
                                      argValues.minGameplayFooterHeight + argMeasures.safeAreaBottom +
                                      argMeasures.bannerHeight +
                                      unitsPerBubble * parameters.shooterHeightWorldSpace;
    const float smallestHeader = parameters.minHeaderHeight.GetValue(cameraRect) + argMeasures.safeAreaTop;
    const float spare = argMeasures.canvasHeight - unitsPerBubble * gameBoardRect.height -
                        smallestShooterBand - smallestHeader;
    const float shooterMayGrow =
        std::max(parameters.maxShooterHeight.GetValue(cameraRect) - smallestShooterBand, 0.0f);
    const float shooterGrows = spare < 0 ? 0 : std::min(spare, shooterMayGrow);
    argValues.shooterHeight = smallestShooterBand + shooterGrows;
    argValues.headerHeight = smallestHeader + spare - shooterGrows;

    argValues.dropFloorOffset = parameters.dropFloorOffset.GetValue(cameraRect);
    argValues.minInventoryHeaderHeight = parameters.minInventoryHeaderHeight.GetValue(cameraRect);
    argValues.sagaMapHorizontalOffset = parameters.sagaMapHorizontalOffset.GetValue(cameraRect);
    argValues.currLevelNodeScreenBottomOffset =
        parameters.currLevelNodeScreenBottomOffset.GetValue(cameraRect);
}

} // namespace vorpex

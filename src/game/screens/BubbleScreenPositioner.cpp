/*
 * Works out one layout pass from a set of measures. LayoutPlayfield sizes the board in world
 * units, has the subclass for the orientation choose the camera size, derives the camera's
 * rectangle from it and then shares the canvas height out between shooter and header. Later steps
 * read the rectangles that earlier ones store, so the order is fixed.
 */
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
    // The session and both UI managers must exist by now, as they are dereferenced here.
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
    // At least 1, and the same in both orientations: 1080 × 1920 and 1920 × 1080 both give 1.78.
    return std::max(screen.x, screen.y) / std::min(screen.x, screen.y);
}

BubbleScreenPositionerBase::BubbleScreenPositionerBase(
    std::shared_ptr<BubbleScreenLayoutParameters> parameters)
    : playfieldParameters(std::move(parameters))
{
}

void BubbleScreenPositionerBase::LayoutPlayfield(const BubbleScreenMeasures& measures)
{
    // Comes first because both versions of CalculateCameraOrthographicSize depend on the board's
    // rectangle.
    gameBoardRect = CalcGameBoardRect(measures);
    BubbleScreenLayoutValues values;
    values.aspectRatio = measures.AspectRatio();
    values.cameraOrthographicSize = CalculateCameraOrthographicSize(measures);
    // LayoutForOrientation scales by this rectangle, so it must be set before that call.
    cameraRect = CalcCameraRect(measures, values.cameraOrthographicSize);
    LayoutForOrientation(measures, values);
    layoutValues = values;
}

Rect BubbleScreenPositionerBase::CalcGameBoardRect(const BubbleScreenMeasures& measures)
{
    constexpr float MIN_ROWS_IN_SIGHT = 10;
    // One column is one unit wide, while rows lie BUBBLE_VERT_OFFSET apart. A shooter distance of
    // 8 gives a height of 18 rows.
    return CenteredRect(static_cast<float>(measures.boardColumns),
                        (measures.shooterToBottomRowDist + MIN_ROWS_IN_SIGHT) *
                            BubbleView::BUBBLE_VERT_OFFSET);
}

Rect BubbleScreenPositionerBase::CalcCameraRect(const BubbleScreenMeasures& measures, float orthographicSize)
{
    const float height = 2 * orthographicSize;
    return CenteredRect(height * measures.screen.x / measures.screen.y, height);
}

float BubbleScreenPositionerBase::CalculateMinimumCameraHeight(const BubbleScreenMeasures& measures) const
{
    // In a tiny window the bands would leave nothing for the board.
    constexpr float MAX_SHARE_OF_BANDS = 0.75f;
    const BubbleScreenLayoutParameters& parameters = *playfieldParameters;
    const float aspectRatio = measures.AspectRatio();
    const float bands = measures.safeAreaTop + parameters.minHeaderHeight.GetValue(aspectRatio) +
                        measures.safeAreaBottom + measures.bannerHeight +
                        parameters.minFooterHeight.GetValue(aspectRatio) +
                        parameters.minShooterOffset.GetValue(aspectRatio);
    // The bands' share of the canvas is the share of the view that board and shooter can't use.
    // With 250 of 1000 canvas units taken, a board 15 high and a shooter of 2.12 need 17.12 / 0.75
    // = 22.83 units.
    const float share = std::clamp(bands / measures.canvasHeight, 0.0f, MAX_SHARE_OF_BANDS);
    return (gameBoardRect.height + parameters.shooterHeightWorldSpace) / (1 - share);
}

float BubbleScreenPositionerPortrait::CalculateCameraOrthographicSize(
    const BubbleScreenMeasures& measures) const
{
    // Half the height at which the view is as wide as the board: 11 columns on 1080 × 1920 need 11
    // / 1.125 = 9.78. If the bands ask for more height, that wins.
    const float forWholeWidth = GameBoardRect().width / (2 * measures.screen.x / measures.screen.y);
    return std::max(forWholeWidth, CalculateMinimumCameraHeight(measures) / 2);
}

float BubbleScreenPositionerLandscape::CalculateCameraOrthographicSize(
    const BubbleScreenMeasures& measures) const
{
    return CalculateMinimumCameraHeight(measures) / 2;
}

void BubbleScreenPositionerBase::LayoutForOrientation(const BubbleScreenMeasures& measures,
                                                      BubbleScreenLayoutValues& values) const
{
    const BubbleScreenLayoutParameters& parameters = *playfieldParameters;
    // Canvas units per world unit, which turns board and shooter sizes into canvas heights.
    const float unitsPerBubble = measures.canvasHeight / cameraRect.height;
    values.minGameplayFooterHeight = parameters.minFooterHeight.GetValue(cameraRect);

    const float smallestShooterBand =
        parameters.minShooterOffset.GetValue(cameraRect) + values.minGameplayFooterHeight +
        measures.safeAreaBottom + measures.bannerHeight + unitsPerBubble * parameters.shooterHeightWorldSpace;
    const float smallestHeader = parameters.minHeaderHeight.GetValue(cameraRect) + measures.safeAreaTop;
    const float spare =
        measures.canvasHeight - unitsPerBubble * gameBoardRect.height - smallestShooterBand - smallestHeader;
    const float shooterMayGrow =
        std::max(parameters.maxShooterHeight.GetValue(cameraRect) - smallestShooterBand, 0.0f);
    const float shooterGrows = spare < 0 ? 0 : std::min(spare, shooterMayGrow);
    values.shooterHeight = smallestShooterBand + shooterGrows;
    // Board, shooter band and header add up to the canvas height. If 100 units are spare and the
    // shooter may grow by 60, the header gets 40; a shortage of 20 comes out of the header alone.
    values.headerHeight = smallestHeader + spare - shooterGrows;

    values.dropFloorOffset = parameters.dropFloorOffset.GetValue(cameraRect);
    values.minInventoryHeaderHeight = parameters.minInventoryHeaderHeight.GetValue(cameraRect);
    values.sagaMapHorizontalOffset = parameters.sagaMapHorizontalOffset.GetValue(cameraRect);
    values.currLevelNodeScreenBottomOffset = parameters.currLevelNodeScreenBottomOffset.GetValue(cameraRect);
}

} // namespace vorpex

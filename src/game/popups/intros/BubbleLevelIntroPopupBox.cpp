/*
 * Builds the tween of the level's intro box and fits the box to the board. The work is put into a
 * callback for the banner's tween, which first picks the background and then measures the free
 * band in the world and converts it to the canvas.
 */
#include "game/popups/intros/BubbleLevelIntroPopupBox.h"

#include "game/board/BubbleBoardView.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleLevelIntroPopupBox);

TweenerPtr BubbleLevelIntroPopupBox::GetPopupTween(float delay)
{
    // The board is looked up inside the callback, not when the tween is built. If no board is
    // active by then, the box keeps its present looks and place.
    const Listener<> setUp(*this, [this] {
        if (const BubbleBoard* board = BubbleGameLogic::instance->ActiveBoardModel()) {
            ConfigureForBoard(*board);
            PositionPopupBox(*board);
        }
    });
    return banner.GetTween(delay, setUp);
}

void BubbleLevelIntroPopupBox::ConfigureForBoard(const BubbleBoard& board)
{
    backgroundImage->SetSprite(board.isChallengeLevel ? challengeBackgroundImage : defaultBackgroundImage);
}

void BubbleLevelIntroPopupBox::PositionPopupBox(const BubbleBoard& board)
{
    constexpr float GAP = 0.5f; // bubbles, to the shooter and to the lowest row
    const Vector3 shooter = BubbleBoardView::GetVorpexOrigin();
    // Only the height matters here, so column 0 serves for the whole row.
    const float lowestRow =
        BubbleBoardView::GetWorldPositionForGridCoordinates({board.bubbleGrid.GetLowestRow(), 0}).y;
    const float halfWidth = BubbleScreenController::instance()->CameraRect().width / 2;

    RectTransform& panel = *banner.popupContainer;
    // The board and the canvas are seen by different cameras, so a world point goes through screen
    // pixels to reach the canvas. The last step uses the space of the panel's parent, in which the
    // panel is placed.
    const auto besidePanel = [&](Vector2 world) {
        const Vector2 pixel = BubbleGameplayScreen::instance()->ScreenCamera().WorldToScreen(world);
        const Vector3 onCanvas = Canvas::Of(Object())->SeenBy()->ScreenToWorld(pixel);
        return panel.Object().Parent()->GetTransform().WorldToLocal(onCanvas).XY();
    };
    // With the shooter at (0, -4), the lowest row at 2 and a camera 10 wide, the band runs from
    // (-5, -3.5) to (5, 1.5). The row must be more than two gaps, or 1, above the shooter to leave
    // any height.
    const Rect band = Rect::FromMinMax(besidePanel({shooter.x - halfWidth, shooter.y + GAP}),
                                       besidePanel({shooter.x + halfWidth, lowestRow - GAP}));
    panel.SetSizeDelta(band.Size());
    panel.SetAnchoredPosition(band.Center());
}

void BubbleLevelIntroPopupBox::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    banner.Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, backgroundImage, defaultBackgroundImage, challengeBackgroundImage);
}

} // namespace vorpex

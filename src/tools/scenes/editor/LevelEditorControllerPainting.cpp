// What the mouse does on the board.
#include "tools/scenes/editor/LevelEditorController.h"

#include "engine/level/BoardEdits.h"
#include "platform/base/Numbers.h"
#include "platform/ui/controls/Slider.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/scenes/common/ToolsBubbleView.h"
#include "tools/scenes/painting/BubblePalette.h"
#include "tools/scenes/painting/EffectorPainting.h"

namespace vorpex
{

// The modifiers are tried in order: Control does nothing until the release, the right button
// erases, Shift picks the bubble under the pointer into the palette, and a plain stroke paints.
void LevelEditorController::OnStrokeHeld(const BoardPointer& pointer)
{
    if (pointer.isControlHeld)
        return;
    if (pointer.isRightButtonHeld) {
        for (const RowCol cell : GetPositionsInBrush(pointer.cell))
            DestroyLevelBubble(cell);
    } else if (pointer.isShiftHeld) {
        if (const ToolsBubbleView* view = GetBubbleViewSafe(pointer.cell))
            palette->SelectButtonOf(*view->model);
    } else if (StrokeEnters(pointer.cell)) {
        for (const RowCol cell : GetPositionsInBrush(pointer.cell))
            PutLevelBubbleOrEffector(cell);
    }
}

// Handles the Control click: on a bubble it recolors the group, on an empty cell it fills the
// space around it. It works on nearestCell, which may be INVALID.
void LevelEditorController::OnStrokeReleased(const BoardPointer& pointer)
{
    if (!pointer.isControlHeld || pointer.nearestCell == RowCol::INVALID)
        return;
    if (gameBoard.HasBubbleAt(pointer.nearestCell))
        RecolorGroupAt(pointer.nearestCell);
    else
        FloodFillFrom(pointer.nearestCell);
}

std::set<RowCol> LevelEditorController::GetPositionsInBrush(RowCol brushCenter) const
{
    if (!gameBoard.IsValid(brushCenter))
        return {};
    std::vector<RowCol> brush{brushCenter};
    // Size 1 is the center alone; size 3 asks for the neighbors with a distance argument of 2.
    if (const int size = RoundToInt(brushSizeSlider->Value()); size >= 2)
        std::ranges::copy(HexGridBase::GetNeighborPositionsOf(brushCenter, size - 1),
                          std::back_inserter(brush));

    // Each cell once: where the brush overlaps its mirror image, a cage would open and close again.
    std::set<RowCol> cells(brush.begin(), brush.end());
    // Walks the vector and not the set, which grows in this loop.
    if (vertSymmetryToggle->IsOn())
        for (const RowCol cell : brush)
            cells.insert(MirrorCellOf(gameBoard, cell));
    return cells;
}

void LevelEditorController::PutLevelBubbleOrEffector(RowCol pos)
{
    // Brush cells next to the edge, and their mirror images, may lie off the board.
    if (!gameBoard.IsValid(pos))
        return;
    // The palette gives no bubble when an effector is selected; what follows is then for the
    // bubble already in the cell.
    if (const BubblePtr bubble = palette->NewSelectedBubble(pos)) {
        PutLevelBubble(pos, bubble);
        return;
    }
    ToolsBubbleView* view = GetBubbleViewSafe(pos);
    // An effector needs a bubble to sit on. One that is both obstacle and special is left alone;
    // being just one of the two doesn't exclude it.
    if (!view || (view->model->IsObstacleBubble() && view->model->IsSpecialBubble()))
        return;
    PaintEffector(*view->model, palette->Selected().bubbleType);
    UpdateBubbleViewImage(*view);
}

// Needs a bubble at the cell, which OnStrokeReleased has checked. Does nothing unless the clicked
// bubble and the palette's selection are both basic.
void LevelEditorController::RecolorGroupAt(RowCol cell)
{
    const BubblePtr clicked = gameBoard.GetBubbleAt(cell);
    if (!clicked->IsBasicBubble() || palette->Selected().bubbleType != BubbleType::Basic)
        return;
    BubbleList group = gameBoard.GetLargestMatchingColorGroup(cell, clicked->AsBasic()->colorIndex);
    // With no group found, the clicked bubble is recolored by itself.
    if (group.empty())
        group.push_back(clicked);
    for (const BubblePtr& bubble : group)
        if (BubbleBasic* basic = bubble->AsBasic())
            basic->colorIndex = palette->Selected().colorIndex;
    // The colors were written straight into the models, so the views have to be brought up to date
    // here.
    ResyncLevelViewsWithGameBoard();
}

void LevelEditorController::FloodFillFrom(RowCol cell)
{
    // Without this limit the fill would run on through the open space under the bubbles. With a
    // lowest row of 6, cells in rows up to 6 are filled and row 7 isn't.
    const int lowestRow = gameBoard.bubbleGrid.GetLowestRow();
    const auto mayBeFilled = [&](RowCol free) { return free.row <= lowestRow && gameBoard.IsValid(free); };
    for (const RowCol free : gameBoard.bubbleGrid.GetAllConnectedEmptySpaces(cell, mayBeFilled))
        PutLevelBubbleOrEffector(free);
    // The clicked cell is painted in its own right, so a click below the lowest row still places
    // one bubble.
    PutLevelBubbleOrEffector(cell);
}

} // namespace vorpex

/*
 * Gives the painting tools a grid of markers, strokes that follow the pointer, and moves of the
 * whole board. On each frame FollowPointer reads buttons and touches, and cuts the pointer's path
 * into close points, for which the subclass paints in OnStrokeHeld. While boardLastKept is set, a
 * stroke is running; it is also the copy that KeepStroke compares the board with, so a stroke
 * without a change reports no edit. The subclass hears of strokes and moves alike through
 * OnBoardEdited.
 */
#include "tools/scenes/painting/BoardPaintingTool.h"

#include "engine/level/BoardEdits.h"
#include "platform/base/Numbers.h"
#include "platform/device/Input.h"
#include "platform/ui/controls/Button.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/scenes/common/ToolsBubbleView.h"
#include "tools/scenes/widgets/BoardViewport.h"
#include "tools/scenes/widgets/ToolWindow.h"

#include <cmath>
#include <utility>

namespace vorpex
{

void BoardPaintingTool::OnCreated()
{
    BubbleToolsControllerBase::OnCreated();
    undoButton->onClick += Bind<&BoardPaintingTool::Undo>(*this);
}

void BoardPaintingTool::OnFrame(float seconds)
{
    BubbleToolsControllerBase::OnFrame(seconds);
    FollowPointer();
    if (Input::WentUp("F5") && !window->IsDialogShown())
        Save();
    if (Input::WentUp("F6") && !window->IsDialogShown())
        SaveAs();
    // Comes after FollowPointer, so that an edit made in this frame already counts.
    undoButton->SetInteractable(CanUndo());
}

void BoardPaintingTool::SetupPlacementGrid(int numRows)
{
    constexpr Color LONG_ROW{0.85f, 0.85f, 0.85f, 0.5f};
    constexpr Color SHORT_ROW{0.6f, 0.6f, 0.6f, 0.5f};
    constexpr Color CENTER_LINE{1, 1, 1, 0.65f};
    constexpr Vector3 BEHIND_BUBBLES{0, 0, 0.5f};

    // PointAt refuses cells from this row on, even where the board has them.
    numGridRows = numRows;
    for (const RowCol cell : CellsOfRows(gameBoard, 0, numRows - 1)) {
        const ToolsBubbleView& marker = *bubbleTemplate->Instantiate<ToolsBubbleView>(bubbleContainer.Get());
        marker.GetTransform().SetPosition(GetPositionForGridCoordinates(cell) + BEHIND_BUBBLES);
        marker.GetTransform().SetLocalScale(BUBBLE_DIAMETER());
        marker.spriteRenderer->sprite = gridCircleTexture;
        marker.spriteRenderer->color = cell.IsRowShort()            ? SHORT_ROW
                                       : cell.col == NUM_COLS() / 2 ? CENTER_LINE
                                                                    : LONG_ROW;
    }
}

// Strokes.

void BoardPaintingTool::FollowPointer()
{
    bool isPressed = Input::WentDown("Mouse Right");
    // A press counts as held even if the button is up again by now, so a quick click still paints;
    // a later frame then ends the stroke.
    bool isHeld = isPressed || Input::IsDown("Mouse Right");
    for (const Touch& touch : Input::Touches()) {
        isPressed |= touch.phase == TouchPhase::Began;
        isHeld |= touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled;
    }
    if (!isPressed && !boardLastKept)
        return;

    const Vector2 point = Input::PointerPosition();
    const BoardPointer pointer = PointAt(point, ReadKeys());
    if (!boardLastKept) {
        if (pointer.nearestCell == RowCol::INVALID)
            return;
        boardLastKept = gameBoard.Clone();
        lastStrokePoint = point;
        lastCellReached = cellMissedSince = lastPlacementPosition = RowCol::INVALID;
    }
    // Not updated on release, so the last points and OnStrokeReleased still see the keys with
    // which the stroke was drawn.
    if (isHeld)
        strokeKeys = pointer;
    // Comes before the end of the stroke, so that the way to the point of release is painted too.
    ContinueStrokeTo(point);
    if (!isHeld || (isPressed && pointer.nearestCell == RowCol::INVALID))
        EndStroke();
}

BoardPaintingTool::BoardPointer BoardPaintingTool::ReadKeys()
{
    BoardPointer keys;
    keys.isRightButtonHeld = Input::IsDown("Mouse Right") || Input::WentDown("Mouse Right");
    keys.isShiftHeld = Input::IsDown("Left Shift") || Input::IsDown("Right Shift");
    keys.isControlHeld = Input::IsDown("Left Ctrl") || Input::IsDown("Right Ctrl");
    return keys;
}

BoardPaintingTool::BoardPointer BoardPaintingTool::PointAt(Vector2 screenPoint, BoardPointer keys) const
{
    constexpr float CELL_REACH = 0.45f; // diameters from its centre

    BoardPointer pointer = keys;
    pointer.nearestCell = pointer.cell = RowCol::INVALID;
    if (!viewport->IsAt(screenPoint))
        return pointer;
    const Vector2 point = ConvertWorldPosToBubbleSpace(viewport->ScreenToWorld(screenPoint));
    const RowCol nearest = ConvertBubbleSpaceToGridPosition(point);
    if (!gameBoard.IsValid(nearest) || nearest.row >= numGridRows)
        return pointer;
    pointer.nearestCell = nearest;
    const Vector2 offset = point - ConvertGridPositionToBubbleSpace(nearest);
    // A point 0.5 diameters from the centre still has a nearestCell, but its cell stays INVALID.
    if (std::hypot(offset.x, offset.y) <= CELL_REACH)
        pointer.cell = nearest;
    return pointer;
}

void BoardPaintingTool::ContinueStrokeTo(Vector2 screenPoint)
{
    constexpr float POINTS_PER_BUBBLE = 5;

    const Vector3 offset = viewport->ScreenToWorld(screenPoint) - viewport->ScreenToWorld(lastStrokePoint);
    // With a diameter of 1.79, a way of 3.58 is 2 bubbles long and gets about 10 points. The
    // minimum of 1 keeps a resting pointer held, and avoids a division by zero below.
    const int numPoints =
        std::max(ToInt(std::hypot(offset.x, offset.y) / BUBBLE_DIAMETER() * POINTS_PER_BUBBLE), 1);
    // Starts at 1, because point 0 is where the last call ended.
    for (int i = 1; i <= numPoints; ++i)
        HoldStrokeAt(
            PointAt(Lerp(lastStrokePoint, screenPoint, static_cast<float>(i) / static_cast<float>(numPoints)),
                    strokeKeys));
    lastStrokePoint = screenPoint;
}

void BoardPaintingTool::HoldStrokeAt(const BoardPointer& pointer)
{
    if (pointer.nearestCell == RowCol::INVALID) {
        // Forgotten beside the board, so that a stroke which leaves and comes back elsewhere
        // doesn't count as torn.
        lastCellReached = RowCol::INVALID;
    } else if (pointer.cell == RowCol::INVALID) {
        if (cellMissedSince == RowCol::INVALID && pointer.nearestCell != lastCellReached)
            cellMissedSince = pointer.nearestCell;
    } else {
        // A stroke along the edge between two cells reaches neither. This fills the gap that it would leave.
        const bool isTorn =
            lastCellReached != RowCol::INVALID && RowCol::PathDistance(lastCellReached, pointer.cell) > 1;
        // Say the stroke reached A, then passed through the gap nearest to B, and now reaches C,
        // two steps from A: B is held first, then C. Without a tear, the missed cell is just
        // forgotten.
        if (isTorn && cellMissedSince != RowCol::INVALID) {
            BoardPointer between = pointer;
            between.nearestCell = between.cell = cellMissedSince;
            OnStrokeHeld(between);
        }
        lastCellReached = pointer.cell;
        cellMissedSince = RowCol::INVALID;
    }
    // Runs for points beside the board and in gaps too, so the subclass must expect INVALID cells.
    OnStrokeHeld(pointer);
}

bool BoardPaintingTool::StrokeEnters(RowCol cell)
{
    // The cell is stored even when it is INVALID, so coming back counts as entering again: A, A,
    // INVALID, A gives true, false, false, true.
    return std::exchange(lastPlacementPosition, cell) != cell && cell != RowCol::INVALID;
}

void BoardPaintingTool::EndStroke()
{
    if (boardLastKept) {
        OnStrokeReleased(PointAt(lastStrokePoint, strokeKeys));
        KeepStroke();
        boardLastKept.reset();
    }
    // Runs without a stroke as well, to close a step that ContinueStep has opened.
    isStepOpen = false;
}

void BoardPaintingTool::KeepStroke()
{
    if (!boardLastKept || boardLastKept->EqualsBoardDataOnly(gameBoard))
        return;
    OnBoardEdited();
    isStepOpen = true;
    // A later call in the same stroke then reports only what has changed since this one.
    boardLastKept = gameBoard.Clone();
}

void BoardPaintingTool::ContinueStep()
{
    AddNewHistoryState();
    isStepOpen = true;
}

// Moves.

void BoardPaintingTool::ConnectMove(Button& button, const char* phaseKey)
{
    // Only the pointer is captured, so the key's text must live as long as the listener, as a
    // string literal does.
    button.onClick += {*this, [this, phaseKey] { MoveBoard(phaseKey); }};
}

void BoardPaintingTool::MoveBoard(std::string_view phaseKey)
{
    // The key must belong to a phase, since the result is dereferenced at once.
    GeneratorPhases::GetPhaseFromKey(phaseKey)->ExecuteOnBoard(gameBoard);
    ResyncLevelViewsWithGameBoard();
    OnBoardEdited();
}

void BoardPaintingTool::Describe(FieldVisitor& fields)
{
    BubbleToolsControllerBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, viewport, undoButton, gridCircleTexture);
}

} // namespace vorpex

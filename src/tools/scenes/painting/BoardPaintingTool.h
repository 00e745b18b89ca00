#pragma once

#include "platform/draw/Texture.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"

#include <optional>

namespace vorpex
{

/// What the three tools in which a designer paints share: the grid, and strokes of the mouse. A stroke begins
/// with a press of either button on a cell, and ends when no button is held or one is pressed elsewhere.
class BoardPaintingTool : public BubbleToolsControllerBase
{
public:
    int NUM_ROWS() const override { return 20; }
    float BUBBLE_DIAMETER() const override { return 1.79f; }

    void Describe(FieldVisitor& fields) override;

protected:
    struct BoardPointer {
        RowCol nearestCell; // INVALID beside the board
        RowCol cell;        // the same, but INVALID also in the gaps between cells
        bool isRightButtonHeld = false;
        bool isShiftHeld = false;
        bool isControlHeld = false;
    };

    /// Called for points along the stroke, closely enough to leave no gaps.
    virtual void OnStrokeHeld(const BoardPointer& pointer) = 0;
    /// What this changes still belongs to the stroke.
    virtual void OnStrokeReleased(const BoardPointer&) {}
    /// After a stroke that has changed the board, or a move.
    virtual void OnBoardEdited() = 0;

    /// Notes the stroke's cell; false while it rests on the same one.
    bool StrokeEnters(RowCol cell);
    /// Call it after each change by a control that is dragged or typed into; `EndStroke` ends their step.
    void ContinueStep();
    /// Lays a marker on each cell of so many rows; only these take strokes.
    void SetupPlacementGrid(int numRows);
    /// Lets the button shift or turn the whole board, by one of the generator's phases.
    void ConnectMove(Button& button, const char* phaseKey);

    void OnCreated() override;
    void OnFrame(float seconds) override;
    void EndStroke() override;
    void KeepStroke() override;

private:
    void FollowPointer();
    static BoardPointer ReadKeys();
    /// Returns the keys, with the cells at a point of the screen filled in.
    BoardPointer PointAt(Vector2 screenPoint, BoardPointer keys) const;
    void ContinueStrokeTo(Vector2 screenPoint);
    void HoldStrokeAt(const BoardPointer& pointer);
    void MoveBoard(std::string_view phaseKey);

    // Set by the scene.
    Ref<BoardViewport> viewport;
    Ref<Button> undoButton;
    std::shared_ptr<Sprite> gridCircleTexture;

    int numGridRows = 0;
    std::optional<BubbleBoard> boardLastKept; // only during a stroke
    Vector2 lastStrokePoint;                  // on the screen
    BoardPointer strokeKeys;                  // the keys held at the last point
    RowCol lastCellReached;                   // by the stroke
    RowCol cellMissedSince;                   // the first one
    RowCol lastPlacementPosition;
};

} // namespace vorpex

// Rows, columns and grids of interface objects.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/ui/Layout.h"

#include <vector>

namespace vorpex
{

struct LayoutPadding {
    int left = 0;
    int right = 0;
    int top = 0;
    int bottom = 0;
    bool operator==(const LayoutPadding&) const = default;
    void Describe(FieldVisitor& fields);
};

enum class Alignment {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};
VORPEX_ENUM_NAMES(Alignment, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight,
                  LowerLeft, LowerCenter, LowerRight);

/// Base of everything that places its active children; those with an ignoring LayoutElement stay out.
class LayoutGroup : public Component, public LayoutSource, public LayoutController
{
public:
    const LayoutPadding& Padding() const { return padding; }
    void SetPadding(const LayoutPadding& argPadding) { Change(padding, argPadding); }
    Alignment ChildAlignment() const { return childAlignment; }

    /// The children that take part, in sibling order.
    std::vector<RectTransform*> LayoutChildren() const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnChildrenChanged() override;

    template <class T> void Change(T& field, const T& value)
    {
        if (field == value)
            return;
        field = value;
        MarkLayout();
    }
    void MarkLayout();

    /// Padding on both sides, and on the side where places are counted from (left or top).
    float PaddingAlong(Axis axis) const;
    float PaddingStart(Axis axis) const;
    /// Where content of this size starts, from the left or top edge of the group.
    float ContentStart(Axis axis, float contentSize) const;

private:
    LayoutPadding padding;
    Alignment childAlignment = Alignment::UpperLeft;
};

/// A row or a column. Children get their preferred sizes, shrink towards their minimum when room is short
/// and share what is left over by their flexible sizes.
class LinearLayoutGroup : public LayoutGroup
{
public:
    float Spacing() const { return spacing; }
    void SetSpacing(float units) { Change(spacing, units); }

    SizeWish GetSizeWish(Axis axis) const override;
    void Arrange(Axis axis) override;
    void Describe(FieldVisitor& fields) override;

protected:
    explicit LinearLayoutGroup(Axis argDirection) : direction(argDirection) {}

private:
    bool ControlsChildren(Axis axis) const
    {
        return axis == Axis::Horizontal ? setsChildWidths : setsChildHeights;
    }
    bool ExpandsChildren(Axis axis) const
    {
        return axis == Axis::Horizontal ? stretchesChildWidths : stretchesChildHeights;
    }
    struct ChildRoom {
        SizeWish wish;
        bool isResized = false; // else it is only placed in its room
    };
    ChildRoom RoomFor(const RectTransform& child, Axis axis) const;
    void ArrangeAlong(Axis axis, const std::vector<RectTransform*>& children);
    void ArrangeAcross(Axis axis, const std::vector<RectTransform*>& children);
    /// Gives the child this room, or a place in it when the child keeps its own size.
    void PlaceInRoom(RectTransform& child, Axis axis, float start, float room) const;

    Axis direction;
    float spacing = 0;
    bool setsChildWidths = true; // off: children keep their own size and are only placed
    bool setsChildHeights = true;
    bool stretchesChildWidths = false; // on: every child takes a share of what is left over
    bool stretchesChildHeights = false;
    bool reversesOrder = false;
};

class HorizontalLayoutGroup : public LinearLayoutGroup
{
public:
    HorizontalLayoutGroup() : LinearLayoutGroup(Axis::Horizontal) {}
};

class VerticalLayoutGroup : public LinearLayoutGroup
{
public:
    VerticalLayoutGroup() : LinearLayoutGroup(Axis::Vertical) {}
};

/// Equal cells, filled row by row from the upper left (or column by column).
class GridLayoutGroup : public LayoutGroup
{
public:
    enum class Constraint { Flexible, FixedColumnCount, FixedRowCount };
    enum class StartAxis { Horizontal, Vertical };

    Vector2 CellSize() const { return cellSize; }
    void SetCellSize(Vector2 size) { Change(cellSize, size); }
    Vector2 Spacing() const { return spacing; }
    void SetSpacing(Vector2 units) { Change(spacing, units); }
    void SetConstraint(Constraint argConstraint, int count);

    SizeWish GetSizeWish(Axis axis) const override;
    void Arrange(Axis axis) override;
    void Describe(FieldVisitor& fields) override;

private:
    struct Cells {
        int columns = 0;
        int rows = 0;
    };
    Cells CellsFor(int numChildren, Vector2 size) const;

    Vector2 cellSize{100, 100};
    Vector2 spacing;
    Constraint constraint = Constraint::Flexible; // as many columns as fit
    int fixedCount = 2;
    StartAxis startAxis = StartAxis::Horizontal;
};
VORPEX_ENUM_NAMES(GridLayoutGroup::Constraint, Flexible, FixedColumnCount, FixedRowCount);
VORPEX_ENUM_NAMES(GridLayoutGroup::StartAxis, Horizontal, Vertical);

} // namespace vorpex

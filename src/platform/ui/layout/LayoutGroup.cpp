/*
 * Arranges child rectangles in rows, columns or grids. Each group answers two questions about the
 * same filtered list of children: GetSizeWish tells how much room they want, padding included, and
 * Arrange places them on one axis within the size that the group has. Rows and columns take both
 * answers from RoomFor, and grids take both from CellsFor, so a change to either helper affects
 * measuring and placing together. Changed children and switching a group on or off only request a
 * rebuild.
 */
#include "platform/ui/layout/LayoutGroup.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/layout/LayoutElement.h"

#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(HorizontalLayoutGroup);
VORPEX_COMPONENT(VerticalLayoutGroup);
VORPEX_COMPONENT(GridLayoutGroup);

/// 0 at the left or top, 1 at the right or bottom.
static float AlignmentAlong(Alignment alignment, Axis axis)
{
    // Relies on the enum listing three alignments per row, from the top left. Index 5 gives 2 / 2
    // = 1 horizontally, the right, and 1 / 2 = 0.5 vertically, the middle.
    const int index = static_cast<int>(alignment);
    return static_cast<float>(axis == Axis::Horizontal ? index % 3 : index / 3) / 2;
}

void LayoutPadding::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, left, right, top, bottom);
}

std::vector<RectTransform*> LayoutGroup::LayoutChildren() const
{
    std::vector<RectTransform*> children;
    for (std::size_t i = 0; i < Object().ChildCount(); ++i) {
        SceneObject& child = Object().Child(i);
        if (!child.IsSwitchedOn() || !child.GetRectTransform())
            continue;
        // A child is skipped only while its element is enabled; switching the element off brings
        // the child back into the group.
        const auto* element = child.GetComponent<LayoutElement>();
        if (!element || !element->IsEnabled() || !element->IgnoresLayout())
            children.push_back(child.GetRectTransform());
    }
    return children;
}

void LayoutGroup::MarkLayout()
{
    Layout::MarkForRebuild(GetRectTransform());
}

void LayoutGroup::OnEnabled()
{
    MarkLayout();
}

void LayoutGroup::OnDisabled()
{
    MarkLayout();
    if (Object().IsActiveInScene()) // from now on its children decide for themselves
        for (RectTransform* child : LayoutChildren())
            Layout::MarkForRebuild(*child);
}

void LayoutGroup::OnChildrenChanged()
{
    MarkLayout();
}

float LayoutGroup::PaddingAlong(Axis axis) const
{
    return static_cast<float>(axis == Axis::Horizontal ? padding.left + padding.right
                                                       : padding.top + padding.bottom);
}

float LayoutGroup::PaddingStart(Axis axis) const
{
    return static_cast<float>(axis == Axis::Horizontal ? padding.left : padding.top);
}

float LayoutGroup::ContentStart(Axis axis, float contentSize) const
{
    // Centred content of 100 in a size of 200 with padding 10 on both sides has a surplus of 80
    // and starts at 10 + 40 = 50. Content that is too large makes the surplus negative, so centred
    // content overflows equally on both sides of the padded area.
    const float surplus = Along(GetRectTransform().Size(), axis) - contentSize - PaddingAlong(axis);
    return PaddingStart(axis) + surplus * AlignmentAlong(childAlignment, axis);
}

void LayoutGroup::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, padding, childAlignment);
}

// Rows and columns.

LinearLayoutGroup::ChildRoom LinearLayoutGroup::RoomFor(const RectTransform& child, Axis axis) const
{
    const SizeWish wish = ControlsChildren(axis) ? Layout::WishOf(child, axis) : SizeWish{};
    const float share = ExpandsChildren(axis) ? 1.0f : 0.0f;
    // A child keeps its size when nobody has an opinion or a say.
    if (wish.preferred < 0 && wish.flexible < 0 && (!ControlsChildren(axis) || share == 0)) {
        // The present size is both minimum and preferred, so the child's room is never less than
        // that. The false flag tells PlaceInRoom to move the child without resizing it, even if
        // its share earns it extra room.
        const float size = Along(child.Size(), axis);
        return {{size, size, share}, false};
    }
    // Negative wishes count as 0 here so that they can't reduce the sums. Expanding raises the
    // flexible share to at least 1.
    return {{std::max(wish.minimum, 0.0f), std::max(wish.preferred, 0.0f), std::max(wish.flexible, share)},
            true};
}

SizeWish LinearLayoutGroup::GetSizeWish(Axis axis) const
{
    SizeWish total{0, 0, 0};
    const auto children = LayoutChildren();
    for (const RectTransform* child : children) {
        const SizeWish wish = RoomFor(*child, axis).wish;
        // Along the group's direction the children add up; across it the largest one decides.
        if (axis == direction) {
            total.minimum += wish.minimum;
            total.preferred += wish.preferred;
            total.flexible += wish.flexible;
        } else {
            total.minimum = std::max(total.minimum, wish.minimum);
            total.preferred = std::max(total.preferred, wish.preferred);
            total.flexible = std::max(total.flexible, wish.flexible);
        }
    }
    // Three children have two gaps, so spacing 10 adds 20. The flexible part gets nothing added,
    // because it is a share and not a length.
    float around = PaddingAlong(axis);
    if (axis == direction && !children.empty())
        around += spacing * static_cast<float>(children.size() - 1);
    return {total.minimum + around, total.preferred + around, total.flexible};
}

void LinearLayoutGroup::Arrange(Axis axis)
{
    auto children = LayoutChildren();
    if (reversesOrder)
        std::reverse(children.begin(), children.end());
    if (axis == direction)
        ArrangeAlong(axis, children);
    else
        ArrangeAcross(axis, children);
}

void LinearLayoutGroup::ArrangeAlong(Axis axis, const std::vector<RectTransform*>& children)
{
    const SizeWish total = GetSizeWish(axis);
    const float size = Along(GetRectTransform().Size(), axis);
    // Can be compared with the full size because the total already contains padding and spacing.
    const float surplus = size - total.preferred;

    float place = PaddingStart(axis);
    float surplusForEachShare = 0;
    // Flexible children take the whole surplus, and alignment matters only when there are none.
    // With 60 left over and shares of 1 and 2, they get 20 and 40 more. ContentStart adds the
    // padding itself, so it is taken out of the total first.
    if (surplus > 0 && total.flexible > 0)
        surplusForEachShare = surplus / total.flexible;
    else if (surplus > 0)
        place = ContentStart(axis, total.preferred - PaddingAlong(axis));
    // When room is short, everyone gives up the same part of what lies between minimum and preferred.
    const float fulfilment = total.preferred > total.minimum
                                 ? Clamp01((size - total.minimum) / (total.preferred - total.minimum))
                                 : 1.0f;

    for (RectTransform* child : children) {
        const SizeWish wish = RoomFor(*child, axis).wish;
        // If the group wants 100 to 200 and has 150, fulfilment is 0.5, and a child wanting 50 to
        // 100 gets 75. Below the total minimum the children keep their minimum and run over the
        // end.
        const float room =
            Lerp(wish.minimum, wish.preferred, fulfilment) + wish.flexible * surplusForEachShare;
        PlaceInRoom(*child, axis, place, room);
        place += room + spacing;
    }
}

void LinearLayoutGroup::ArrangeAcross(Axis axis, const std::vector<RectTransform*>& children)
{
    const float inner = Along(GetRectTransform().Size(), axis) - PaddingAlong(axis);
    for (RectTransform* child : children) {
        const SizeWish wish = RoomFor(*child, axis).wish;
        // With 100 inside, a child wanting 20 to 60 gets 60, or the full 100 if it is flexible. A
        // minimum of 120 wins over the room and overflows. The inner maximum on the next line
        // keeps the bounds in order when preferred is below minimum.
        const float largest = wish.flexible > 0 ? std::max(inner, wish.minimum) : wish.preferred;
        const float room = std::clamp(inner, wish.minimum, std::max(wish.minimum, largest));
        PlaceInRoom(*child, axis, ContentStart(axis, room), room);
    }
}

void LinearLayoutGroup::PlaceInRoom(RectTransform& child, Axis axis, float start, float room) const
{
    if (RoomFor(child, axis).isResized) {
        Layout::Place(child, axis, start, room);
        return;
    }
    // A child that keeps its size is aligned within its room: 40 in a room of 100 starts 30
    // further on when centred.
    const float size = Along(child.Size(), axis);
    Layout::Place(child, axis, start + (room - size) * AlignmentAlong(ChildAlignment(), axis), size);
}

void LinearLayoutGroup::Describe(FieldVisitor& fields)
{
    LayoutGroup::Describe(fields);
    VORPEX_FIELDS(fields, spacing, setsChildWidths, setsChildHeights, stretchesChildWidths,
                  stretchesChildHeights, reversesOrder);
}

// Grids.

void GridLayoutGroup::SetConstraint(Constraint argConstraint, int count)
{
    Change(constraint, argConstraint);
    // At least 1, because CellsFor divides by this count.
    Change(fixedCount, std::max(count, 1));
}

GridLayoutGroup::Cells GridLayoutGroup::CellsFor(int numChildren, Vector2 size) const
{
    const auto fitting = [&](Axis axis) {
        const float step = Along(cellSize + spacing, axis);
        // One spacing is added because the last cell needs none after it: three cells of 100 with
        // gaps of 10 fit into 320, as 330 / 110 = 3. The small extra keeps rounding errors from
        // losing a cell that fits exactly.
        const float room = Along(size, axis) - PaddingAlong(axis) + Along(spacing, axis) + 0.001f;
        // Limited before the cast, since a float beyond the range of int has no defined
        // conversion. A step of zero or less can't be divided by, so all children go on one line.
        return step > 0
                   ? std::clamp(static_cast<int>(std::min(room / step, 1e6f)), 1, std::max(numChildren, 1))
                   : std::max(numChildren, 1);
    };
    // Rounds up: 7 children at 3 per line need 3 lines.
    const auto lines = [numChildren](int perLine) { return (numChildren + perLine - 1) / perLine; };
    switch (constraint) {
    case Constraint::FixedColumnCount:
        return {fixedCount, lines(fixedCount)};
    case Constraint::FixedRowCount:
        return {lines(fixedCount), fixedCount};
    case Constraint::Flexible:
        break;
    }
    if (startAxis == StartAxis::Horizontal) {
        const int columns = fitting(Axis::Horizontal);
        return {columns, lines(columns)};
    }
    const int rows = fitting(Axis::Vertical);
    return {lines(rows), rows};
}

SizeWish GridLayoutGroup::GetSizeWish(Axis axis) const
{
    const int numChildren = static_cast<int>(LayoutChildren().size());
    const auto length = [&](int cells) {
        return PaddingAlong(axis) + static_cast<float>(cells) * Along(cellSize, axis) +
               static_cast<float>(std::max(cells - 1, 0)) * Along(spacing, axis);
    };
    if (axis == Axis::Horizontal && constraint == Constraint::Flexible) {
        // The group's width decides how many columns there are; about as many as rows would look best.
        const int columns = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(numChildren))));
        // The minimum is a single column, so the group can be made narrow; 7 children prefer 3
        // columns. Without children only the padding remains.
        return {length(std::min(numChildren, 1)), length(columns), -1};
    }
    // A flexible grid filled row by row takes its columns from the present width, so its height is
    // right only once the width is settled.
    const Cells cells = CellsFor(numChildren, GetRectTransform().Size());
    const float wanted = length(axis == Axis::Horizontal ? cells.columns : cells.rows);
    return {wanted, wanted, -1};
}

void GridLayoutGroup::Arrange(Axis axis)
{
    const auto children = LayoutChildren();
    const int numChildren = static_cast<int>(children.size());
    // Also protects the divisions below: with no children, the number of lines and so perLine can
    // be 0.
    if (numChildren == 0)
        return;
    const Cells cells = CellsFor(numChildren, GetRectTransform().Size());
    const bool isRowByRow = startAxis == StartAxis::Horizontal;
    const int perLine = isRowByRow ? cells.columns : cells.rows;
    // Fewer children than a line holds are aligned as what they are.
    const int used = isRowByRow == (axis == Axis::Horizontal) ? std::min(perLine, numChildren)
                                                              : (numChildren + perLine - 1) / perLine;
    const float step = Along(cellSize + spacing, axis);
    // Each step includes a gap, so the one after the last cell is taken off.
    const float start = ContentStart(axis, static_cast<float>(used) * step - Along(spacing, axis));
    for (int i = 0; i < numChildren; ++i) {
        // Row by row with 3 per line, child 4 lands in column 4 % 3 = 1 and row 4 / 3 = 1. Filling
        // column by column swaps the two formulas.
        const int cell = isRowByRow == (axis == Axis::Horizontal) ? i % perLine : i / perLine;
        Layout::Place(*children[static_cast<std::size_t>(i)], axis, start + static_cast<float>(cell) * step,
                      Along(cellSize, axis));
    }
}

void GridLayoutGroup::Describe(FieldVisitor& fields)
{
    LayoutGroup::Describe(fields);
    VORPEX_FIELDS(fields, cellSize, spacing, constraint, fixedCount, startAxis);
    // A count read here hasn't passed through SetConstraint, so it gets the same lower limit.
    fixedCount = std::max(fixedCount, 1);
}

} // namespace vorpex

/*
 * Cuts the rectangle, less padding and gaps, into cells of equal size and puts the children into
 * them in order. CellsFor derives columns and rows from the number of children and the
 * constraints, and both GetSizeWish and Arrange build on it, one axis at a time. Children's wishes
 * count only towards the size the group asks for; Arrange divides whatever room it really has.
 */
#include "core/ui/layout/KESDynamicGridGroupLayout.h"

#include "platform/scene/Describe.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(KESDynamicGridGroupLayout);

// Integer division rounded up, for a divisor above zero: 7 children in 3 columns need (7 + 2) / 3
// = 3 rows.
static int DivideUp(int count, int by)
{
    return (count + by - 1) / by;
}

KESDynamicGridGroupLayout::Cells KESDynamicGridGroupLayout::CellsFor(int numChildren) const
{
    if (numChildren == 0 || (!areColumnsConstrained() && !areRowsConstrained()))
        return {};
    // A constraint is capped at the number of children, so two children under a limit of three
    // columns share the full width instead of leaving a column empty.
    return {areColumnsConstrained() ? std::min(m_columnConstraint, numChildren)
                                    : DivideUp(numChildren, m_rowConstraint),
            areRowsConstrained() ? std::min(m_rowConstraint, numChildren)
                                 : DivideUp(numChildren, m_columnConstraint)};
}

int KESDynamicGridGroupLayout::maxNumElements() const
{
    return areRowsConstrained() && areColumnsConstrained() ? m_columnConstraint * m_rowConstraint : -1;
}

SizeWish KESDynamicGridGroupLayout::GetSizeWish(Axis axis) const
{
    const std::vector<RectTransform*> children = LayoutChildren();
    const Cells cells = CellsFor(static_cast<int>(children.size()));
    const float gap = Along(m_Spacing, axis);
    const std::size_t lineLength = axis == Axis::Horizontal ? cells.columns : cells.rows;

    SizeWish largest{0, 0, 0};
    SizeWish line{0, 0, 0};
    // Without cells the line length is 0; the check comes first so that the remainder below never
    // divides by it, and the wish is just the padding.
    for (std::size_t i = 0; lineLength > 0 && i < children.size(); ++i) {
        // Each child adds a gap, so a line starts one gap short: three children of 50 with gaps of
        // 10 make -10 + 3 * 60 = 170.
        if (i % lineLength == 0)
            line = {-gap, -gap, 0};
        const SizeWish wish = Layout::WishOf(*children[i], axis);
        line = {line.minimum + wish.minimum + gap, line.preferred + wish.preferred + gap,
                line.flexible + std::max(wish.flexible, 0.0f)};
        // Compared after each child, so that a last line that isn't full counts as well.
        largest = {std::max(largest.minimum, line.minimum), std::max(largest.preferred, line.preferred),
                   std::max(largest.flexible, line.flexible)};
    }
    return {largest.minimum + PaddingAlong(axis), largest.preferred + PaddingAlong(axis), largest.flexible};
}

void KESDynamicGridGroupLayout::Arrange(Axis axis)
{
    const std::vector<RectTransform*> children = LayoutChildren();
    const Cells cells = CellsFor(static_cast<int>(children.size()));
    // Also keeps the division by count below from meeting a zero.
    if (cells.columns == 0)
        return;

    const bool isHorizontal = axis == Axis::Horizontal;
    const int count = isHorizontal ? cells.columns : cells.rows;
    const float gap = Along(m_Spacing, axis);
    const float room = Along(GetRectTransform().Size(), axis) - PaddingAlong(axis);
    // Rounding up gives whole sizes, at the price of a small overshoot: 100 split in three without
    // gaps makes cells of 34, 102 in all.
    const float cellSize =
        std::ceil((room - gap * static_cast<float>(count - 1)) / static_cast<float>(count));
    // Right-hand corners reverse the columns and lower corners reverse the rows; each pass looks
    // only at its own axis.
    const bool isMirrored = isHorizontal
                                ? m_StartCorner == Corner::UpperRight || m_StartCorner == Corner::LowerRight
                                : m_StartCorner == Corner::LowerLeft || m_StartCorner == Corner::LowerRight;

    for (int i = 0; i < static_cast<int>(children.size()); ++i) {
        // With a column constraint the children fill row by row, even if rows are constrained too:
        // in 3 columns, child 4 lands in column 1, row 1. Otherwise they fill column by column.
        const int column = areColumnsConstrained() ? i % cells.columns : i / cells.rows;
        const int row = areColumnsConstrained() ? i / cells.columns : i % cells.rows;
        int index = isHorizontal ? column : row;
        if (isMirrored)
            index = count - 1 - index;
        Layout::Place(*children[i], axis, PaddingStart(axis) + static_cast<float>(index) * (cellSize + gap),
                      cellSize);
    }
}

void KESDynamicGridGroupLayout::Describe(FieldVisitor& fields)
{
    LayoutGroup::Describe(fields);
    fields("startCorner", m_StartCorner);
    fields("spacing", m_Spacing);
    fields("rowConstraint", m_rowConstraint);
    fields("columnConstraint", m_columnConstraint);
}

} // namespace vorpex

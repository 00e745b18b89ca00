#pragma once

#include "platform/ui/layout/LayoutGroup.h"

namespace vorpex
{

/// Divides its whole rectangle among its children.
class KESDynamicGridGroupLayout : public LayoutGroup
{
public:
    enum class Corner { UpperLeft, UpperRight, LowerLeft, LowerRight };

    Corner startCorner() const { return m_StartCorner; }
    void SetStartCorner(Corner corner) { Change(m_StartCorner, corner); }
    Vector2 spacing() const { return m_Spacing; }
    void SetSpacing(Vector2 spacing) { Change(m_Spacing, spacing); }
    bool areRowsConstrained() const { return m_rowConstraint > 0; }
    bool areColumnsConstrained() const { return m_columnConstraint > 0; }
    /// -1: any number.
    int maxNumElements() const;

    SizeWish GetSizeWish(Axis axis) const override;
    void Arrange(Axis axis) override;
    void Describe(FieldVisitor& fields) override;

private:
    struct Cells {
        int columns = 0;
        int rows = 0;
    };
    /// None without children or without a constraint.
    Cells CellsFor(int numChildren) const;

    Corner m_StartCorner = Corner::UpperLeft;
    Vector2 m_Spacing;
    int m_rowConstraint = 0;    // above 0: exactly so many rows
    int m_columnConstraint = 3; // the same for columns
};
VORPEX_ENUM_NAMES(KESDynamicGridGroupLayout::Corner, UpperLeft, UpperRight, LowerLeft, LowerRight);

} // namespace vorpex

/*
 * Fits views to changing sizes and orientations. The grid answers the layout system in two steps,
 * a size wish and then an arrangement per axis, both based on the cell counts from CellsFor. The
 * fill bar and the aspect scaler check their parent on frames and write only when something
 * differs. The orientation event compares the camera's width and height when its rectangle
 * changes, and the anchors component listens to it while enabled. The debug insets turn fractions
 * of the screen into a pixel rectangle.
 */
#include "core/ui/widgets/LayoutWidgets.h"

#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(KESDynamicGridGroupLayout);
VORPEX_COMPONENT(KESHorizontalFill);
VORPEX_COMPONENT(KESAspectRatioScaler);
VORPEX_COMPONENT(KESOrientationChangeEvent);
VORPEX_COMPONENT(KESOrientationAnchors);

// Rounds up: 7 children by 3 give (7 + 2) / 3 = 3 lines, the last one partly filled. The divisor
// must be above 0.
int DivideUp(int count, int by)
{
    return (count + by - 1) / by;
}
} // namespace

KESDynamicGridGroupLayout::Cells KESDynamicGridGroupLayout::CellsFor(int argChildCount) const
{
    if (argChildCount == 0 || (!areColumnsConstrained() && !areRowsConstrained()))
        return {};
    // A constraint is cut to the number of children, so 2 children under a constraint of 3 columns
    // share the full width. The free direction grows as needed: 7 children in 2 rows need 4
    // columns.
    return {areColumnsConstrained() ? std::min(m_columnConstraint, argChildCount)
                                    : DivideUp(argChildCount, m_rowConstraint),
            areRowsConstrained() ? std::min(m_rowConstraint, argChildCount)
                                 : DivideUp(argChildCount, m_columnConstraint)};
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
    for (std::size_t i = 0; lineLength > 0 && i < children.size(); ++i) {
        // Each child adds its size and one gap, so starting at minus one gap leaves gaps only
        // between children: three of 50 with a gap of 10 give -10 + 3 * 60 = 170.
        if (i % lineLength == 0)
            line = {-gap, -gap, 0};
        const SizeWish wish = Layout::WishOf(*children[i], axis);
        // A negative flexible wish counts as 0 and cannot reduce what the others ask for.
        line = {line.minimum + wish.minimum + gap, line.preferred + wish.preferred + gap,
                line.flexible + std::max(wish.flexible, 0.0f)};
        largest = {std::max(largest.minimum, line.minimum), std::max(largest.preferred, line.preferred),
                   std::max(largest.flexible, line.flexible)};
    }
    return {largest.minimum + PaddingAlong(axis), largest.preferred + PaddingAlong(axis), largest.flexible};
}

void KESDynamicGridGroupLayout::Arrange(Axis axis)
{
    const std::vector<RectTransform*> children = LayoutChildren();
    const Cells cells = CellsFor(static_cast<int>(children.size()));
    // Without cells there is nothing to place, and the divisions below would be by zero.
    if (cells.columns == 0)
        return;

    const bool isHorizontal = axis == Axis::Horizontal;
    const int count = isHorizontal ? cells.columns : cells.rows;
    const float gap = Along(m_Spacing, axis);
    const float room = Along(GetRectTransform().Size(), axis) - PaddingAlong(axis);
    // The gaps come off first: a room of 320 with 3 columns and a gap of 10 leaves 300, so cells
    // of 100. Fractions are rounded up, so the cells together can be slightly larger than the
    // room.
    const float cellSize =
        std::ceil((room - gap * static_cast<float>(count - 1)) / static_cast<float>(count));
    // Each axis looks only at its own side of the corner: right for horizontal, lower for
    // vertical.
    const bool isMirrored = isHorizontal
                                ? m_StartCorner == Corner::UpperRight || m_StartCorner == Corner::LowerRight
                                : m_StartCorner == Corner::LowerLeft || m_StartCorner == Corner::LowerRight;

    for (int i = 0; i < static_cast<int>(children.size()); ++i) {
        // With a column constraint the children run row by row: in 3 columns, child 4 lands in
        // column 1, row 1. With only a row constraint they run column by column: in 2 rows, child
        // 4 lands in column 2, row 0.
        const int column = areColumnsConstrained() ? i % cells.columns : i / cells.rows;
        const int row = areColumnsConstrained() ? i / cells.columns : i % cells.rows;
        int place = isHorizontal ? column : row;
        if (isMirrored)
            place = count - 1 - place;
        Layout::Place(*children[i], axis, PaddingStart(axis) + static_cast<float>(place) * (cellSize + gap),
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

void KESHorizontalFill::SetFillAmount(float argAmount)
{
    // The comparison comes before the clamp, so 1.5 on a full bar lays it out again with the same
    // result.
    if (argAmount == fillAmount)
        return;
    fillAmount = Clamp01(argAmount);
    UpdateFillImage();
}

void KESHorizontalFill::OnFrame(float /*seconds*/)
{
    const auto* parent = dynamic_cast<RectTransform*>(GetTransform().Parent());
    // UpdateFillImage stores the width only after it has found an image, so until then this tries
    // again on each frame.
    if (parent && parent->Size().x != parentWidth)
        UpdateFillImage();
}

void KESHorizontalFill::UpdateFillImage()
{
    if (!image)
        image = Object().GetComponent<Image>();
    const auto* parent = dynamic_cast<RectTransform*>(GetTransform().Parent());
    if (!image || !parent)
        return;

    RectTransform& bar = GetRectTransform();
    // Pivot and anchors sit on the side where the bar starts, so a change of width moves only the
    // opposite end.
    const float side = fillDirection == KESHorizontalFillDirection::LeftToRight ? 0 : 1;
    bar.SetPivot({side, 0});
    bar.SetAnchors({side, 0}, {side, 1});
    parentWidth = parent->Size().x;
    const bool isEmpty = parentWidth * fillAmount == static_cast<float>(padding.left + padding.right);
    image->SetEnabled(!isEmpty || displayIfZero);
    // The anchors coincide horizontally, so x is the width itself: a minimum of 20 in a parent of
    // 200 gives 110 at amount 0.5. Vertically they span the parent, so y is a difference: paddings
    // of 3 and 2 make the bar 5 lower than the parent.
    bar.SetSizeDelta({LerpUnclamped(minimumWidth, parentWidth, fillAmount),
                      -static_cast<float>(padding.top + padding.bottom)});
    bar.SetAnchoredPosition({static_cast<float>(padding.left), static_cast<float>(padding.bottom)});
}

void KESHorizontalFill::ApplyMaterialToBar(std::shared_ptr<Material> argMaterial)
{
    // This also looks up the image when none was set, so it has to come before the material.
    UpdateFillImage();
    if (image)
        image->SetMaterial(std::move(argMaterial));
}

void KESHorizontalFill::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, fillDirection, fillAmount, minimumWidth, displayIfZero, padding, image);
}

void KESAspectRatioScaler::FitIntoParent()
{
    const auto* parent = dynamic_cast<RectTransform*>(GetTransform().Parent());
    if (!parent || parent->Size().x <= 0 || parent->Size().y <= 0)
        return;
    const Vector2 own = GetRectTransform().Size();
    // The tighter direction decides: 400 by 300 in a parent of 200 by 200 gives the smaller of 0.5
    // and 0.67. Smaller objects are scaled up likewise. Counting own sides as at least 1 keeps an
    // empty rectangle from dividing by zero.
    const float scale =
        std::min(parent->Size().x / std::max(own.x, 1.0f), parent->Size().y / std::max(own.y, 1.0f));
    if (GetTransform().LocalScale().x != scale)
        GetTransform().SetLocalScale(scale);
}

int KESOrientationChangeEvent::viewWidth() const
{
    const Camera* camera = mainCamera ? mainCamera.Get() : Camera::Main();
    return camera ? camera->PixelWidth() : 0;
}

int KESOrientationChangeEvent::viewHeight() const
{
    const Camera* camera = mainCamera ? mainCamera.Get() : Camera::Main();
    return camera ? camera->PixelHeight() : 0;
}

void KESOrientationChangeEvent::OnRectChanged()
{
    if (!IsActive())
        return;
    const int width = viewWidth();
    const int height = viewHeight();
    // The orientation starts as Unknown, which matches neither test, so the first change of the
    // rectangle while active is announced whatever the shape.
    const bool isStillLandscape = width > height && _currentScreenOrientation == Orientation::Landscape;
    const bool isStillPortrait = width < height && _currentScreenOrientation == Orientation::Portrait;
    if (isStillLandscape || isStillPortrait)
        return;
    // Stored before the listeners run, so that they can already read the new orientation.
    _currentScreenOrientation = width < height ? Orientation::Portrait : Orientation::Landscape;
    if (width < height)
        changedToPortrait();
    else
        changedToLandscape();
}

void KESOrientationChangeEvent::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, mainCamera);
}

void KESOrientationAnchors::OnEnabled()
{
    if (!orientationReference)
        return;
    orientationReference->changedToLandscape += Bind<&KESOrientationAnchors::SetLandscapeOrientation>(*this);
    orientationReference->changedToPortrait += Bind<&KESOrientationAnchors::SetPortraitOrientation>(*this);
    // The events tell only of later changes, so the present orientation is applied by hand; this
    // also catches a turn that happened while disabled. Unknown is treated as portrait until the
    // first event.
    if (orientationReference->currentScreenOrientation() == KESOrientationChangeEvent::Orientation::Landscape)
        SetLandscapeOrientation();
    else
        SetPortraitOrientation();
}

void KESOrientationAnchors::OnDisabled()
{
    if (!orientationReference)
        return;
    // Undoes the two additions in OnEnabled; otherwise each enabling would add the handlers once
    // more.
    orientationReference->changedToLandscape -= Bind<&KESOrientationAnchors::SetLandscapeOrientation>(*this);
    orientationReference->changedToPortrait -= Bind<&KESOrientationAnchors::SetPortraitOrientation>(*this);
}

void KESOrientationAnchors::SetLandscapeOrientation()
{
    // Tablet anchors need both the flag and a tablet; with the flag off, tablets share the general
    // values.
    Apply(useTabletLandscapeValues && KESUtil::IsDeviceTablet() ? tabletLandscape : landscape);
}

void KESOrientationAnchors::SetPortraitOrientation()
{
    Apply(useTabletPortraitValues && KESUtil::IsDeviceTablet() ? tabletPortrait : portrait);
}

void KESOrientationAnchors::Apply(const Anchors& argAnchors)
{
    // The two setters are public and may be called while inactive; such a call has no effect, and
    // OnEnabled chooses again from the reference.
    if (IsActive())
        GetRectTransform().SetAnchors(argAnchors.minimum, argAnchors.maximum);
}

void KESOrientationAnchors::Anchors::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, minimum, maximum);
}

void KESOrientationAnchors::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, landscape, portrait, useTabletLandscapeValues, tabletLandscape,
                  useTabletPortraitValues, tabletPortrait, orientationReference);
}

Rect KESDebugSafeAreaInsets::GetCurrSafeAreaRect() const
{
    const Vector2 screen{static_cast<float>(KESScreen::width()), static_cast<float>(KESScreen::height())};
    if (!enabled)
        return {0, 0, screen.x, screen.y};
    const Insets& insets = KESAppScreenManager::instance->isPortrait() ? portrait : landscape;
    // Y counts from the bottom: on a screen of 1000 by 2000, a bottom of 0.02 and a top of 0.05
    // give a rectangle from 40 to 1900. Opposite insets should add up to less than 1, or nothing
    // is left between them.
    return Rect::FromMinMax(Vector2{insets.left, insets.bottom} * screen,
                            Vector2{1 - insets.right, 1 - insets.top} * screen);
}

void KESDebugSafeAreaInsets::Insets::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, left, top, right, bottom);
}

void KESDebugSafeAreaInsets::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, enabled, portrait, landscape);
}

} // namespace vorpex

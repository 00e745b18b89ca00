/*
 * Sizes a rectangle from its content's wishes or from a ratio of width to height. Enabling,
 * disabling and a new ratio only request a rebuild; Arrange then works out one axis at a time and
 * passes the result to Layout through the base's SetSize.
 */
#include "platform/ui/layout/Fitters.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(SizeToContent);
VORPEX_COMPONENT(KeepAspectRatio);

void Fitter::OnEnabled()
{
    Layout::MarkForRebuild(GetRectTransform());
}

void Fitter::OnDisabled()
{
    Layout::MarkForRebuild(GetRectTransform());
}

void SizeToContent::Arrange(Axis axis)
{
    const Fit fit = axis == Axis::Horizontal ? horizontalFit : verticalFit;
    if (fit == Fit::Unconstrained)
        return;
    const SizeWish wish = Layout::WishOf(GetRectTransform(), axis);
    // A negative wish becomes size 0.
    SetSize(axis, std::max(fit == Fit::MinSize ? wish.minimum : wish.preferred, 0.0f));
}

void SizeToContent::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, horizontalFit, verticalFit);
}

void KeepAspectRatio::SetAspectRatio(float widthByHeight)
{
    // The lower bound keeps the divisions by the ratio away from zero.
    aspectRatio = std::clamp(widthByHeight, 0.001f, 1000.0f);
    Layout::MarkForRebuild(GetRectTransform());
}

void KeepAspectRatio::Arrange(Axis axis)
{
    RectTransform& rectangle = GetRectTransform();
    switch (mode) {
    case Mode::None:
        return;
    case Mode::HeightFromWidth:
        if (axis == Axis::Vertical)
            SetSize(Axis::Vertical, rectangle.Size().x / aspectRatio);
        return;
    case Mode::WidthFromHeight: // again after the vertical turn, which may have changed the height
        SetSize(Axis::Horizontal, rectangle.Size().y * aspectRatio);
        return;
    case Mode::FitInParent:
    case Mode::CoverParent:
        break;
    }
    const auto* parent = dynamic_cast<const RectTransform*>(rectangle.Parent());
    if (!parent)
        return;
    const Vector2 around = parent->Size();
    // In a parent of 400 by 100 with ratio 2, the parent is the wider one. Fitting then fills the
    // height and gives 200 by 100; covering fills the width and gives 400 by 200, beyond the
    // parent.
    const bool isParentWider = around.x > around.y * aspectRatio;
    const bool fillsHeight = isParentWider == (mode == Mode::FitInParent);
    const float width = fillsHeight ? around.y * aspectRatio : around.x;
    // Stretched anchors, so that each change of the parent's size arranges this rectangle again.
    if (rectangle.AnchorMin() != Vector2{0, 0} || rectangle.AnchorMax() != Vector2{1, 1})
        rectangle.SetAnchors({0, 0}, {1, 1});
    if (rectangle.AnchoredPosition() != Vector2{})
        rectangle.SetAnchoredPosition({});
    SetSize(axis, axis == Axis::Horizontal ? width : width / aspectRatio);
}

void KeepAspectRatio::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, mode, aspectRatio);
    // Values read here bypass SetAspectRatio, so the same limits are applied again.
    aspectRatio = std::clamp(aspectRatio, 0.001f, 1000.0f);
}

} // namespace vorpex

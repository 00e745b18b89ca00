/*
 * Sizes rectangles one axis at a time, either to the size that their content wishes for or to a
 * fixed ratio of width to height. Setters and enabling only mark the rectangle for a rebuild; the
 * Arrange methods do the sizing and write a size only if it differs.
 */
#include "platform/ui/Fitters.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

namespace
{
const RegisterComponent<ContentSizeFitter> sizeRegistration("ContentSizeFitter");
const RegisterComponent<AspectRatioFitter> aspectRegistration("AspectRatioFitter");
} // namespace

void ContentSizeFitter::SetFit(Fit horizontal, Fit vertical)
{
    if (horizontal == horizontalFit && vertical == verticalFit)
        return;
    horizontalFit = horizontal;
    verticalFit = vertical;
    Layout::MarkForRebuild(GetRectTransform());
}

void ContentSizeFitter::Arrange(Axis axis)
{
    const Fit fit = axis == Axis::Horizontal ? horizontalFit : verticalFit;
    if (fit == Fit::Unconstrained)
        return;
    RectTransform& rectangle = GetRectTransform();
    const SizeWish wish = Layout::WishOf(rectangle, axis);
    // A negative wish counts as 0.
    const float size = std::max(fit == Fit::MinSize ? wish.minimum : wish.preferred, 0.0f);
    // OnRectChanged reports to the layout, so an unchanged size is better not written.
    if (Along(rectangle.Size(), axis) != size)
        rectangle.SetSizeAlong(axis, size);
}

void ContentSizeFitter::OnEnabled()
{
    Layout::MarkForRebuild(GetRectTransform());
}

void ContentSizeFitter::OnRectChanged()
{
    Layout::NoticeNewSize(GetRectTransform());
}

void ContentSizeFitter::Describe(FieldVisitor& fields)
{
    fields("horizontalFit", horizontalFit);
    fields("verticalFit", verticalFit);
}

void AspectRatioFitter::SetAspectRatio(float widthByHeight)
{
    // Arrange divides by the ratio, so it must stay above 0.
    aspectRatio = std::clamp(widthByHeight, 0.001f, 1000.0f);
    Layout::MarkForRebuild(GetRectTransform());
}

void AspectRatioFitter::SetMode(Mode newMode)
{
    mode = newMode;
    Layout::MarkForRebuild(GetRectTransform());
}

void AspectRatioFitter::Arrange(Axis axis)
{
    RectTransform& rectangle = GetRectTransform();
    const auto setSize = [&](Axis along, float size) {
        if (Along(rectangle.Size(), along) != size)
            rectangle.SetSizeAlong(along, size);
    };
    switch (mode) {
    case Mode::None:
        return;
    case Mode::WidthControlsHeight:
        // Acts only in the vertical pass, on the width as it is by then: 200 wide at a ratio of 2
        // gives a height of 100.
        if (axis == Axis::Vertical)
            setSize(Axis::Vertical, rectangle.Size().x / aspectRatio);
        return;
    case Mode::HeightControlsWidth:
        if (axis == Axis::Horizontal)
            setSize(Axis::Horizontal, rectangle.Size().y * aspectRatio);
        return;
    case Mode::FitInParent:
    case Mode::EnvelopeParent:
        break;
    }
    const auto* parent = dynamic_cast<const RectTransform*>(rectangle.Parent());
    if (!parent)
        return;
    const Vector2 around = parent->Size();
    // In a parent of 300 by 100 with a ratio of 2, 300 is more than 200, so the parent is wider.
    // FitInParent then fills the height and gives 200 by 100; EnvelopeParent fills the width and
    // gives 300 by 150.
    const bool isParentWider = around.x > around.y * aspectRatio;
    const bool fillsHeight = isParentWider == (mode == Mode::FitInParent);
    const float width = fillsHeight ? around.y * aspectRatio : around.x;
    // Stretched anchors make it hear of every change of its parent's size.
    if (rectangle.AnchorMin() != Vector2{0, 0} || rectangle.AnchorMax() != Vector2{1, 1})
        rectangle.SetAnchors({0, 0}, {1, 1});
    if (rectangle.AnchoredPosition() != Vector2{})
        rectangle.SetAnchoredPosition({});
    // Both axes follow from the parent's size alone, so neither pass depends on the other's
    // result.
    setSize(axis, axis == Axis::Horizontal ? width : width / aspectRatio);
}

void AspectRatioFitter::OnEnabled()
{
    Layout::MarkForRebuild(GetRectTransform());
}

void AspectRatioFitter::OnRectChanged()
{
    Layout::NoticeNewSize(GetRectTransform());
}

void AspectRatioFitter::Describe(FieldVisitor& fields)
{
    fields("mode", mode);
    fields("aspectRatio", aspectRatio);
    // The visitor may write the field without the setter, so the range is enforced here again.
    aspectRatio = std::clamp(aspectRatio, 0.001f, 1000.0f);
}

} // namespace vorpex

/*
 * Sizes a bar from the fill amount and the parent's width, anchored to the left or right edge.
 * Enabling, a new amount, a new material and a change of the parent's width all lead to
 * UpdateFillImage.
 */
#include "core/ui/widgets/KESHorizontalFill.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(KESHorizontalFill);

void KESHorizontalFill::SetFillAmount(float amount)
{
    if (amount == fillAmount)
        return;
    fillAmount = Clamp01(amount);
    UpdateFillImage();
}

void KESHorizontalFill::OnFrame(float /*seconds*/)
{
    const auto* parent = dynamic_cast<RectTransform*>(GetTransform().Parent());
    // The stored width starts at -1 and is only set once an image is found, so until then each
    // frame tries again.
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
    const float side = fillDirection == KESHorizontalFillDirection::LeftToRight ? 0 : 1;
    bar.SetPivot({side, 0});
    // Both anchors share one x, so the size delta below is the width itself. Vertically they span
    // the parent, so there it is a difference: with paddings of 2 and 3, a parent 20 high gives
    // 15.
    bar.SetAnchors({side, 0}, {side, 1});
    parentWidth = parent->Size().x;
    const bool isEmpty = parentWidth * fillAmount == static_cast<float>(padding.left + padding.right);
    image->SetEnabled(!isEmpty || displayIfZero);
    // With a minimum of 10, a parent 200 wide and an amount of 0.25, the width is 57.5.
    bar.SetSizeDelta({LerpUnclamped(minimumWidth, parentWidth, fillAmount),
                      -static_cast<float>(padding.top + padding.bottom)});
    bar.SetAnchoredPosition({static_cast<float>(padding.left), static_cast<float>(padding.bottom)});
}

void KESHorizontalFill::ApplyMaterialToBar(std::shared_ptr<Material> material)
{
    // Looks up the image if none is set yet.
    UpdateFillImage();
    if (image)
        image->SetMaterial(std::move(material));
}

void KESHorizontalFill::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, fillDirection, fillAmount, minimumWidth, displayIfZero, padding, image);
}

} // namespace vorpex

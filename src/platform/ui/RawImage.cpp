/*
 * Draws a texture, or a part of it, as one quad that fills the whole rectangle, whatever the
 * texture's proportions.
 */
#include "platform/ui/RawImage.h"

#include "platform/draw/DrawList.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(RawImage);

void RawImage::Draw(DrawList& list)
{
    const Rect rect = GetRectTransform().GetRect();
    const Affine2D& transform = GetRectTransform().WorldMatrix();
    const Color32 visible = ToColor32(VisibleColor());
    // Texture rows run downwards, shownPart upwards.
    const float bottom = 1 - shownPart.y;
    // A part with y 0.25 and height 0.5 gives bottom 0.75 and top 0.25.
    const float top = bottom - shownPart.height;
    const float right = shownPart.x + shownPart.width;
    // The order is lower left, upper left, upper right, lower right; positions and texture
    // coordinates must keep to it together.
    const Vertex corners[4] = {{transform.Point(rect.Min()), {shownPart.x, bottom}, visible},
                               {transform.Point({rect.x, rect.Max().y}), {shownPart.x, top}, visible},
                               {transform.Point(rect.Max()), {right, top}, visible},
                               {transform.Point({rect.Max().x, rect.y}), {right, bottom}, visible}};
    list.Quad(texture.get(), GetMaterial().get(), corners);
}

void RawImage::Describe(FieldVisitor& fields)
{
    Graphic::Describe(fields);
    VORPEX_FIELDS(fields, texture, shownPart);
}

} // namespace vorpex

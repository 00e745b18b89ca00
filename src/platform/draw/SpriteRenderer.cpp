/*
 * Lets sprites and masks in the world add themselves to a draw list. Both place their sprite with
 * the object's world matrix. A masked sprite is wrapped in a push and a pop, while a mask puts its
 * sprite between the beginning and end of a mask shape.
 */
#include "platform/draw/SpriteRenderer.h"

#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

VORPEX_COMPONENT(SpriteRenderer);
VORPEX_COMPONENT(SpriteMask);

Rect BoundsOf(const Affine2D& transform, const Rect& localRect)
{
    const Vector2 center = transform.Point(localRect.Center());
    // Half the sides, transformed, add up to half the extent: a 2 x 2 square turned by 45 degrees
    // reaches about 0.71 + 0.71 = 1.41 each way.
    const Vector2 right = transform.Direction({localRect.width / 2, 0});
    const Vector2 up = transform.Direction({0, localRect.height / 2});
    const Vector2 half{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)};
    return Rect::FromMinMax(center - half, center + half);
}

Rect SpriteRenderer::LocalRect() const
{
    if (!sprite)
        return {};
    // Only a size of zero in both directions means the sprite's own.
    if (size == Vector2{})
        return sprite->RectInUnits();
    const Vector2 min = -(size * sprite->pivot);
    return {min.x, min.y, size.x, size.y};
}

Rect SpriteRenderer::WorldBounds() const
{
    return BoundsOf(GetTransform().WorldMatrix(), LocalRect());
}

void SpriteRenderer::Draw(DrawList& list)
{
    // Returns before the push, so push and pop stay paired.
    if (!sprite || color.a <= 0)
        return;
    const bool isMasked = masking != Masking::None;
    if (isMasked)
        list.PushMasked(masking == Masking::VisibleInside ? DrawList::MaskSide::Inside
                                                          : DrawList::MaskSide::Outside);
    list.DrawSprite(*sprite, GetTransform().WorldMatrix(), LocalRect(), color, fill, material.get());
    if (isMasked)
        list.PopMasked();
}

void SpriteRenderer::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    VORPEX_FIELDS(fields, sprite, color, material, fill, size, masking);
}

void SpriteMask::Draw(DrawList& list)
{
    if (!sprite)
        return;
    list.BeginMaskShape(alphaCutoff);
    // Drawn white and without a material; the texture's alpha alone shapes the mask.
    list.DrawSprite(*sprite, GetTransform().WorldMatrix(), sprite->RectInUnits(), Color::White());
    list.EndMaskShape();
}

void SpriteMask::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    VORPEX_FIELDS(fields, sprite, alphaCutoff);
}

} // namespace vorpex

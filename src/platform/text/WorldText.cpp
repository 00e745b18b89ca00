/*
 * Places a block of text in the world: its box and bounds are in the object's own space, and the
 * world matrix carries them out.
 */
#include "platform/text/WorldText.h"

#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

Rect WorldText::TextBox() const
{
    // Centred on the object's origin, which is all that remains of a box without size.
    return {-boxSize.x / 2, -boxSize.y / 2, boxSize.x, boxSize.y};
}

void WorldText::Draw(DrawList& list)
{
    DrawText(list, GetTransform().WorldMatrix(), color, material.get());
}

Rect WorldText::WorldBounds() const
{
    return BoundsOf(GetTransform().WorldMatrix(), TextBounds());
}

void WorldText::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    DescribeText(fields);
    VORPEX_FIELDS(fields, color, material, boxSize);
}

VORPEX_COMPONENT(WorldText);

} // namespace vorpex

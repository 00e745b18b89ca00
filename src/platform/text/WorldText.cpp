#include "platform/text/WorldText.h"

#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

Rect WorldText::TextBox() const
{
    return {-boxSize.x / 2, -boxSize.y / 2, boxSize.x, boxSize.y};
}

void WorldText::Draw(DrawList& list)
{
    DrawText(list, GetTransform().LocalToWorld(), color, material.get());
}

Rect WorldText::WorldBounds() const
{
    const Rect bounds = TextBounds();
    const Affine2D& toWorld = GetTransform().LocalToWorld();
    Vector2 min = toWorld.Point(bounds.Min());
    Vector2 max = min;
    for (const Vector2 corner :
         {bounds.Max(), Vector2{bounds.x, bounds.Max().y}, Vector2{bounds.Max().x, bounds.y}}) {
        const Vector2 point = toWorld.Point(corner);
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return Rect::FromMinMax(min, max);
}

void WorldText::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    DescribeText(fields);
    fields("color", color);
    fields("material", material);
    fields("boxSize", boxSize);
}

static const RegisterComponent<WorldText> registration("WorldText");

} // namespace vorpex

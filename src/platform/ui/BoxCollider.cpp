/*
 * Keeps a list of the enabled colliders and tests world points against each one's box, which turns
 * and scales with its object.
 */
#include "platform/ui/BoxCollider.h"

#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"

#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(BoxCollider);

std::vector<BoxCollider*>& BoxCollider::Active()
{
    static std::vector<BoxCollider*> active;
    return active;
}

void BoxCollider::OnEnabled()
{
    Active().push_back(this);
}

void BoxCollider::OnDisabled()
{
    std::erase(Active(), this);
}

bool BoxCollider::Contains(Vector2 worldPoint) const
{
    const Affine2D& toWorld = GetTransform().WorldMatrix();
    // An object scaled to zero has no inverse matrix and can't be hit.
    if (toWorld.Determinant() == 0)
        return false;
    const Vector2 local = toWorld.Inverse().Point(worldPoint) - center;
    // The edges count as inside: with size 1, a local x of 0.5 still hits.
    return std::abs(local.x) <= size.x / 2 && std::abs(local.y) <= size.y / 2;
}

Rect BoxCollider::WorldBounds() const
{
    const Vector2 corner = center - size / 2;
    return BoundsOf(GetTransform().WorldMatrix(), {corner.x, corner.y, size.x, size.y});
}

void BoxCollider::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, center, size);
}

} // namespace vorpex

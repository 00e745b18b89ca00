#include "platform/ui/PointerEvents.h"

#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

namespace
{
const RegisterComponent<PointerTrigger> triggerRegistration("PointerTrigger");
const RegisterComponent<BoxCollider> colliderRegistration("BoxCollider");
} // namespace

void PointerTrigger::ClearAll()
{
    for (auto& listeners : events)
        listeners.Clear();
}

bool PointerTrigger::Handles(PointerEventKind kind) const
{
    return !events[static_cast<std::size_t>(kind)].IsEmpty();
}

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
    const Affine2D& toWorld = GetTransform().LocalToWorld();
    if (toWorld.Determinant() == 0)
        return false;
    const Vector2 local = toWorld.Inverse().Point(worldPoint) - center;
    return std::abs(local.x) <= size.x / 2 && std::abs(local.y) <= size.y / 2;
}

Rect BoxCollider::WorldBounds() const
{
    const Affine2D& toWorld = GetTransform().LocalToWorld();
    const Vector2 middle = toWorld.Point(center);
    const Vector2 x = toWorld.Direction({size.x / 2, 0});
    const Vector2 y = toWorld.Direction({0, size.y / 2});
    const Vector2 reach{std::abs(x.x) + std::abs(y.x), std::abs(x.y) + std::abs(y.y)};
    return Rect::FromMinMax(middle - reach, middle + reach);
}

void BoxCollider::Describe(FieldVisitor& fields)
{
    fields("center", center);
    fields("size", size);
}

} // namespace vorpex

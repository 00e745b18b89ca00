/*
 * Turns the size of a rectangle into a local scale, relative to a reference size, each time the
 * rectangle changes.
 */
#include "core/ui/layout/KESRectScaledWorldSpaceObject.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESRectScaledWorldSpaceObject);

void KESRectScaledWorldSpaceObject::OnRectChanged()
{
    if (!Object().GetRectTransform())
        return;
    const Vector2 size = GetRectTransform().Size();
    // With a reference of 100 by 100, a 200 by 150 rectangle gives 2 and 1.5; forced uniform, both
    // become 1.5.
    Vector2 scale{size.x / referenceSize.x, size.y / referenceSize.y};
    if (forceUniformScale)
        scale.x = scale.y = std::min(scale.x, scale.y);
    if (GetTransform().LocalScale().XY() != scale)
        GetTransform().SetLocalScale({scale.x, scale.y, 1});
}

void KESRectScaledWorldSpaceObject::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, referenceSize, forceUniformScale);
}

} // namespace vorpex

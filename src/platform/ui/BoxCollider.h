#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"

#include <vector>

namespace vorpex
{

/// The touchable area of a world object: a box in its local space.
class BoxCollider : public Component
{
public:
    Vector2 center;
    Vector2 size{1, 1};

    bool Contains(Vector2 worldPoint) const;
    Rect WorldBounds() const;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class EventSystem;
    static std::vector<BoxCollider*>& Active();
};

} // namespace vorpex

#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// Scales an object of the world with its interface rectangle.
class KESRectScaledWorldSpaceObject : public Component
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void OnRectChanged() override;

private:
    Vector2 referenceSize{100, 100}; // at which the scale is 1
    bool forceUniformScale = false;
};

} // namespace vorpex

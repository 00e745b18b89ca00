#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// The arrow that expands and collapses a header: it turns over.
class DOVHeaderArrow : public Component
{
public:
    static constexpr Vector3 ARROW_EXPANDED{0, 0, 0};
    static constexpr Vector3 ARROW_COLLAPSED{0, 0, 180};

    void Toggle(float duration);
    void Expand(float duration);
    void Collapse(float duration);

private:
    void Turn(Vector3 from, Vector3 to, float duration);

    bool expanded = false;
};

} // namespace vorpex

/*
 * Scales an object evenly, on enabling and on each frame, so that all of it fits into its parent.
 */
#include "core/ui/layout/KESAspectRatioScaler.h"

#include "platform/scene/Transform.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESAspectRatioScaler);

void KESAspectRatioScaler::FitIntoParent()
{
    const auto* parent = dynamic_cast<RectTransform*>(GetTransform().Parent());
    if (!parent || parent->Size().x <= 0 || parent->Size().y <= 0)
        return;
    const Vector2 own = GetRectTransform().Size();
    // The tighter axis decides: 200 by 100 in a parent of 100 by 100 gives min(0.5, 1) = 0.5.
    // Sizes below 1 count as 1, which rules out dividing by zero.
    const float scale =
        std::min(parent->Size().x / std::max(own.x, 1.0f), parent->Size().y / std::max(own.y, 1.0f));
    if (GetTransform().LocalScale().x != scale)
        GetTransform().SetLocalScale(scale);
}

} // namespace vorpex

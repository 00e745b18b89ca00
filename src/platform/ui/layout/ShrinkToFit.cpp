/*
 * Puts the participating children on one shared centre during the vertical turn, then sets this
 * object's own scale from the tightest fit among them.
 */
#include "platform/ui/layout/ShrinkToFit.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(ShrinkToFit);

void ShrinkToFit::Arrange(Axis axis)
{
    if (axis != Axis::Vertical)
        return; // widths are known by the vertical turn too
    const Vector2 room = GetRectTransform().Size();
    const Vector2 around{PaddingAlong(Axis::Horizontal), PaddingAlong(Axis::Vertical)};
    // The offset from the middle, with y upwards: left 30 and right 10 give x = 30 - 40 / 2 = 10.
    const Vector2 center{PaddingStart(Axis::Horizontal) - around.x / 2,
                         around.y / 2 - PaddingStart(Axis::Vertical)};
    float scale = 1;
    for (RectTransform* child : LayoutChildren()) {
        child->SetAnchoredPosition(center);
        const Vector2 needed = child->Size() + around;
        scale = std::min({scale, room.x / std::max(needed.x, 1.0f), room.y / std::max(needed.y, 1.0f)});
    }
    GetTransform().SetLocalScale(std::max(scale, 0.0f));
}

} // namespace vorpex

/*
 * Clips whatever is drawn between Draw and DrawAfterChildren to its world rectangle; each push
 * needs its pop.
 */
#include "platform/ui/RectMask.h"

#include "platform/draw/DrawList.h"
#include "platform/ui/ScreenPoints.h"

namespace vorpex
{

VORPEX_COMPONENT(RectMask);

void RectMask::Draw(DrawList& list)
{
    list.PushClip(WorldBounds());
}

void RectMask::DrawAfterChildren(DrawList& list)
{
    list.PopClip();
}

Rect RectMask::WorldBounds() const
{
    return WorldRectOf(GetRectTransform());
}

} // namespace vorpex

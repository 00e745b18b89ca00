#pragma once

#include "framework/map/VerticalScrollerElement.h"

#include <optional>

namespace vorpex
{

/// One stretch of the level map's column.
class BubbleVerticalScrollerElement : public VerticalScrollerElement
{
public:
    /// In the world; nothing for an item that it doesn't show.
    virtual std::optional<Vector3> GetItemPosition(int nodeIndex) const = 0;
    /// So that a touch that begins on one of its buttons scrolls, too.
    virtual void HookIntoPointerEvents(OnPointer onPointerDown, OnPointer onPointerUp, OnPointer onDrag) = 0;
};

} // namespace vorpex

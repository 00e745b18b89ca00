#pragma once

#include "framework/map/VerticalScrollerElement.h"

namespace vorpex
{

/// One block of the event map's column.
class DOVVerticalScrollerElement : public VerticalScrollerElement
{
public:
    /// So that a touch that begins on a node scrolls, too. A click comes with the level's number.
    virtual void HookIntoPointerEvents(OnPointer onPointerDown, OnPointer onPointerUp, OnPointer onDrag,
                                       const Listener<int>& onNodeClicked) = 0;
};

} // namespace vorpex

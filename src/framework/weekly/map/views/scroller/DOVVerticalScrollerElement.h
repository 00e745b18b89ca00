// One block of the event map's column.
#pragma once

#include "framework/map/VerticalScrollerElement.h"

namespace vorpex
{

class DOVVerticalScrollerElement : public VerticalScrollerElement
{
public:
    /// So that a touch that begins on a node scrolls, too. A click comes with the level's number.
    virtual void HookIntoPointerEvents(OnPointer argOnPointerDown, OnPointer argOnPointerUp,
                                       OnPointer argOnDrag, const Listener<int>& argOnNodeClicked) = 0;
};

} // namespace vorpex

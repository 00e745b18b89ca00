// Controls on which a finger that has slid off doesn't click any more, even when it comes back.
#pragma once

#include "core/ui/widgets/Buttons.h"
#include "platform/ui/controls/Toggle.h"

#include <utility>

namespace vorpex
{

template <class Control> class DragCancel : public Control
{
public:
    void OnPointerDown(const PointerEvent& event) override
    {
        hasStayedInside = true;
        Control::OnPointerDown(event);
    }
    void OnPointerExit(const PointerEvent& event) override
    {
        hasStayedInside = false;
        Control::OnPointerExit(event);
    }
    void OnPointerClick(const PointerEvent& event) override
    {
        if (std::exchange(hasStayedInside, false))
            Control::OnPointerClick(event);
    }

private:
    bool hasStayedInside = false; // since the press
};

/// Also reports a long press.
class ButtonDragCancel : public DragCancel<KESLongPressButton>
{
};

class ToggleDragCancel : public DragCancel<Toggle>
{
};

} // namespace vorpex

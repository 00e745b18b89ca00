#pragma once

#include "platform/ui/controls/Selectable.h"

namespace vorpex
{

/// Clicked when a finger is lifted over the button that it pressed.
class Button : public Selectable
{
public:
    ListenerList<> onClick;

    /// Clicks the button from code. Does nothing while it isn't interactable.
    void Click();

    bool Handles(PointerEventKind kind) const override;
    void OnPointerClick(const PointerEvent& event) override;
};

} // namespace vorpex

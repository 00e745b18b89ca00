#pragma once

#include "platform/ui/PointerEvents.h"

namespace vorpex
{

/// Plays the game's tap sound when the control on its object is tapped. For controls whose action has no
/// sound of its own.
class TapSound : public Component, public PointerHandler
{
public:
    bool Handles(PointerEventKind kind) const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;

private:
    bool wasInteractable = false; // at the press, since the click may lock the control before we hear of it
};

} // namespace vorpex

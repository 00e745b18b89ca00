#pragma once

#include "platform/ui/PointerEvents.h"

namespace vorpex
{

/// Shrinks a control while it is pressed and springs back with one small bounce. Goes on the control's object
/// and scales only its face, a child, so that other code may scale the control itself.
class PressBounce : public Component, public PointerHandler
{
public:
    Ref<SceneObject> face;
    float pressedScale = 0.94f;
    float pressSeconds = 0.06f;
    float releaseSeconds = 0.22f;

    bool Handles(PointerEventKind kind) const override;
    void OnPointerDown(const PointerEvent&) override { Follow(true); }
    void OnPointerUp(const PointerEvent&) override { Follow(false); }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnDisabled() override;

private:
    void Follow(bool isNowPressed);
    bool Step();

    bool isPressed = false;
    bool isMoving = false;
    float startScale = 1;
    float elapsed = 0;
};

} // namespace vorpex

#pragma once

#include "platform/ui/PointerEvents.h"

namespace vorpex
{

/// Lets a control give way under the finger and spring back with one small bounce. Stands beside the control
/// and moves only its face, a child, so that others may scale the control itself.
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

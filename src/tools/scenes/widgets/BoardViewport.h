#pragma once

#include "platform/ui/RawImage.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// A rectangle of the window that shows all that a board's camera sees: the camera's `size` is half the
/// rectangle's height in world units.
class BoardViewport : public RawImage
{
public:
    Ref<Camera> camera;

    Vector3 ScreenToWorld(Vector2 screenPoint) const;
    Vector2 WorldToScreen(Vector3 world) const;
    /// False when anything covers it there, such as a dialog.
    bool IsAt(Vector2 screenPoint) const;
    bool IsUnderPointer() const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnFrame(float) override { FitTarget(); }

private:
    Rect Pixels() const;
    void FitTarget();
};

} // namespace vorpex

#pragma once

#include "platform/scene/Component.h"

namespace vorpex
{

/// Fades and locks an object with everything below it, particles too.
class CanvasGroup final : public Component
{
public:
    float alpha = 1;
    bool takesTouches = true; // off: touches fall through
    bool ignoresParentGroups = false;

    bool IsInteractable() const { return interactable; }
    /// Off: buttons and other controls below show their disabled state and answer nothing.
    void SetInteractable(bool isInteractable);

    /// This group and those above it, taken together, for an object below a group or not.
    static float AlphaAt(const SceneObject& object);
    static bool IsInteractableAt(const SceneObject& object);
    static bool TakesTouchesAt(const SceneObject& object);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void TellControls();
    bool interactable = true;
};

} // namespace vorpex

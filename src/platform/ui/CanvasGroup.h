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
    /// When false, the controls below show their disabled state and ignore input.
    void SetInteractable(bool isInteractable);

    /// The combined value of all groups on an object and its ancestors.
    static float AlphaAt(const SceneObject& argObject);
    static bool IsInteractableAt(const SceneObject& argObject);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void TellControls();
    bool interactable = true;
};

} // namespace vorpex

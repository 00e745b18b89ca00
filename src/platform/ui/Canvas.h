// The surface that interface objects live on.
#pragma once

#include "platform/draw/Renderer.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// Fills the view of its camera with a rectangle in canvas units and draws everything below it.
/// Without a scaler the screen's short side is 2048 units long.
class Canvas : public Renderer
{
public:
    Ref<Camera> camera;
    float planeDistance = 100; // the canvas's depth behind its camera

    /// The canvas that an interface object belongs to; null outside of any.
    static Canvas* Of(const SceneObject& object);
    /// All active ones in drawing order.
    static std::vector<Canvas*> All();

    /// In canvas units.
    Vector2 Size() const;
    /// Pixels for one canvas unit.
    float ScaleFactor() const;
    /// Fits the rectangle to the camera and the screen now. Happens by itself when either has changed.
    void Fit();

    void Draw(DrawList& list) override;
    bool DrawsItsSubtree() const override { return true; }
    Rect WorldBounds() const override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float scaleFactor = 1;
};

/// Chooses how many units a canvas shows: as many as `referenceSize` has along the matched side.
class CanvasScaler : public Component
{
public:
    Vector2 referenceSize{2048, 2732};
    float match = 0; // 0: the width counts, 1: the height, between: both

    float ScaleFactorFor(Vector2 screenPixels) const;
    /// Applies changed settings at once.
    void Apply();
    void Describe(FieldVisitor& fields) override;
};

/// Fades and locks an object with everything below it.
class CanvasGroup : public Component
{
public:
    float alpha = 1;
    bool blocksRaycasts = true; // off: touches fall through
    bool ignoreParentGroups = false;

    bool IsInteractable() const { return interactable; }
    /// Off: buttons and other controls below show their disabled state and answer nothing.
    void SetInteractable(bool isInteractable);

    /// This group and those above it, taken together, for an object below a group or not.
    static float AlphaAt(const SceneObject& object);
    static bool IsInteractableAt(const SceneObject& object);
    static bool BlocksRaycastsAt(const SceneObject& object);

    void Describe(FieldVisitor& fields) override;

private:
    bool interactable = true;
};

} // namespace vorpex

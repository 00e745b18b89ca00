// The surface that interface objects live on.
#pragma once

#include "platform/draw/Camera.h"
#include "platform/draw/Renderer.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Forward.h"

#include <vector>

namespace vorpex
{

/// Fills the view of its camera with a rectangle in canvas units and draws everything below it.
/// Without a scaler the screen's short side is 2048 units long.
class Canvas : public Renderer
{
public:
    Ref<Camera> camera;             // that sees it
    float distanceFromCamera = 100; // the canvas's depth behind its camera

    /// The canvas that an interface object belongs to; null outside of any.
    static Canvas* Of(const SceneObject& argObject);
    /// All active ones in drawing order.
    static std::vector<Canvas*> All();

    /// In canvas units.
    Vector2 Size() const;
    /// Pixels for one canvas unit.
    float ScaleFactor() const;
    /// The assigned camera, else the last camera that draws the canvas's layer; null when there is none.
    Camera* SeenBy() const;
    /// Fits the rectangle to the camera and the screen, if one of them has changed. Happens by itself before
    /// and after each frame.
    void Fit();
    static void FitAll();

    void Draw(DrawList& list) override;
    bool DrawsItsSubtree() const override { return true; }
    Rect WorldBounds() const override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// What the rectangle was last fitted to.
    struct View {
        Vector2 pixels;
        float scaleFactor = 1;
        Vector3 center;
        float height = 0;
        bool operator==(const View&) const = default;
    };
    View CurrentView() const;
    View fitted;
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

} // namespace vorpex

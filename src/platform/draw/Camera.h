#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Geometry.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Component.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace vorpex
{

/// An orthographic view of some layers, onto the screen or into a texture. Cameras draw in ascending order.
/// Screen points are pixels with the origin at the bottom left.
class Camera : public Component
{
public:
    enum class ClearMode { Color, Nothing };

    float size = 5; // half the visible height, in world units
    int order = 0;
    std::uint32_t layerMask = ~0u;
    ClearMode clearMode = ClearMode::Color;
    Color background{0, 0, 0, 1};
    std::shared_ptr<Texture> target; // null: the screen
    /// For an oblique view: the shift on screen per unit of depth behind `flatDepth`.
    Vector2 depthShift;
    float flatDepth = 0;

    int PixelWidth() const;
    int PixelHeight() const;
    float Aspect() const { return static_cast<float>(PixelWidth()) / static_cast<float>(PixelHeight()); }

    Vector2 WorldToScreen(Vector3 world) const;
    Vector3 ScreenToWorld(Vector2 screen) const;
    Vector2 WorldToViewport(Vector3 world) const; // (0, 0) bottom left, (1, 1) top right
    Vector3 ViewportToWorld(Vector2 viewport) const;
    Rect VisibleWorld() const;
    /// From world units to (-1..1, -1..1).
    Affine2D WorldToClip() const;

    /// The shift that the oblique view gives to objects at this depth.
    Vector2 ShiftAt(float depth) const { return depthShift * (depth - flatDepth); }

    /// Draws into its target immediately, outside the frame loop.
    void Render();

    /// The active camera with the lowest order that draws onto the screen; null without one.
    static Camera* Main();
    /// All active cameras in drawing order; valid until one of them changes.
    static const std::vector<Camera*>& All();
    /// One frame's picture: every active camera, those with a target first.
    static void RenderAll();

    ~Camera() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
VORPEX_ENUM_NAMES(Camera::ClearMode, Color, Nothing);

} // namespace vorpex

// Components that fit things of the world to the screen's shape.
#pragma once

#include "platform/scene/Component.h"

#include "platform/base/Geometry.h"

namespace vorpex
{

class Camera;
class SpriteRenderer;

/// Stretches a sprite over the whole view of a main camera that looks at the world's centre.
class KESFullscreenSpriteScaler : public Component
{
public:
    Ref<SpriteRenderer> spriteRenderer;

    void SetSpriteFullscreen();
    void Describe(FieldVisitor& fields) override;
};

/// Puts an object at a part of the screen's width and height, moved by some pixels. It keeps its own depth.
class KESAnchorWorldObjectToScreen : public Component
{
public:
    Ref<Camera> cameraReference;    // the main one when designers name none
    Ref<Transform> objectTransform; // its own object's when designers name none
    float xPosition = 0;
    float yPosition = 0;
    float xOffset = 0;
    float yOffset = 0;

    /// Called automatically when the component is enabled, but not after later changes.
    void PositionElement();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
};

/// Makes the camera on the same object show depth as a sideways shift (an oblique projection).
class KESObliqueProjectionCamera : public Component
{
public:
    float camObliqueAngle = 45;         // degrees
    float camObliqueScale = 0.4f;       // shift for each unit of depth
    float camObliqueCenterDistance = 0; // distance from the camera at which the shift is zero

    void SetObliqueRecedingAngle(float recedingAngleDegrees);
    void SetObliqueScale(float obliqueScale);
    void ApplyObliqueProjection();

    /// x and y are parts of the view, z is the distance from the camera.
    Vector3 ViewportToWorldPoint(Vector3 viewportPosition);
    struct Ray {
        Vector3 origin;
        Vector3 direction; // of length 1
    };
    /// All points that are seen at this pixel.
    Ray ScreenPointToRay(Vector2 screenPosition);
    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override;
    void OnFrame(float seconds) override;

private:
    Camera& GetCamera();
    Ref<Camera> _camera;
};

} // namespace vorpex

/*
 * Derives positions, scales and projection settings from a camera's view. The sprite is scaled
 * only when asked, and the anchored object is placed on enabling or on request. The oblique
 * projection is applied at the start, on each frame, after its setters and before a view point is
 * converted, because it depends on the object's current depth.
 */
#include "core/scene/ScreenFitting.h"

#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(KESFullscreenSpriteScaler);
VORPEX_COMPONENT(KESAnchorWorldObjectToScreen);
VORPEX_COMPONENT(KESObliqueProjectionCamera);

void KESFullscreenSpriteScaler::SetSpriteFullscreen()
{
    const Camera* const camera = Camera::Main();
    if (!camera || !spriteRenderer || !spriteRenderer->sprite)
        return;
    // The view's top right corner. With the view centred on the world's origin, its coordinates
    // are half the view's size. A corner at (8, 4.5) and a sprite of 2 by 3 units give a scale of
    // 8 by 3.
    const Vector3 corner = camera->ViewportToWorld({1, 1});
    const Vector2 size = spriteRenderer->sprite->SizeInUnits();
    spriteRenderer->GetTransform().SetLocalScale({corner.x * 2 / size.x, corner.y * 2 / size.y, 1});
}

void KESFullscreenSpriteScaler::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, spriteRenderer);
}

// Fills in only what designers left empty. The main camera is looked up here once, so a later
// change of main camera isn't followed.
void KESAnchorWorldObjectToScreen::OnCreated()
{
    if (!objectTransform)
        objectTransform = GetTransform();
    if (!cameraReference)
        cameraReference = Camera::Main();
}

void KESAnchorWorldObjectToScreen::OnEnabled()
{
    PositionElement();
}

void KESAnchorWorldObjectToScreen::PositionElement()
{
    if (!cameraReference || !objectTransform)
        return;
    // Part of the screen plus pixels: 0.5 on a width of 1920 with an offset of 10 gives pixel 970.
    const Vector2 pixel{xPosition * static_cast<float>(Screen::Width()) + xOffset,
                        yPosition * static_cast<float>(Screen::Height()) + yOffset};
    objectTransform->SetPosition({cameraReference->ScreenToWorld(pixel).XY(), GetTransform().Position().z});
}

void KESAnchorWorldObjectToScreen::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("camera", cameraReference);
    fields("target", objectTransform);
    VORPEX_FIELDS(fields, xPosition, yPosition, xOffset, yOffset);
}

// Looks the camera up on first use and keeps it. The object must have a Camera, as the reference
// is followed without a check.
Camera& KESObliqueProjectionCamera::GetCamera()
{
    if (!_camera)
        _camera = Object().GetComponent<Camera>();
    return *_camera;
}

void KESObliqueProjectionCamera::OnStarted()
{
    ApplyObliqueProjection();
    RequestFrames();
}

void KESObliqueProjectionCamera::OnFrame(float)
{
    ApplyObliqueProjection(); // the camera may have moved in depth
}

void KESObliqueProjectionCamera::SetObliqueRecedingAngle(float recedingAngleDegrees)
{
    camObliqueAngle = recedingAngleDegrees;
    ApplyObliqueProjection();
}

void KESObliqueProjectionCamera::SetObliqueScale(float obliqueScale)
{
    camObliqueScale = obliqueScale;
    ApplyObliqueProjection();
}

void KESObliqueProjectionCamera::ApplyObliqueProjection()
{
    Camera& camera = GetCamera();
    // Turns a sideways vector of length camObliqueScale by the angle: 0.4 at 45 degrees gives
    // about (0.28, 0.28) for each unit of depth.
    camera.depthShift = Affine2D::FromPose({}, camObliqueAngle, {1, 1}).Direction({camObliqueScale, 0});
    // The world depth that isn't shifted: an object at depth -10 with a centre distance of 10
    // gives 0.
    camera.flatDepth = GetTransform().Depth() + camObliqueCenterDistance;
}

Vector3 KESObliqueProjectionCamera::ViewportToWorldPoint(Vector3 viewportPosition)
{
    // Fields or depth may have changed since the last frame, and the shifts below depend on them.
    ApplyObliqueProjection();
    const Camera& camera = GetCamera();
    const Vector3 atCamera = camera.ViewportToWorld(viewportPosition.XY());
    const float depth = atCamera.z + viewportPosition.z;
    // Undoes the shift between the camera's depth and the wanted one. At z = 0 both shifts cancel
    // out and the camera's own point remains.
    return {atCamera.XY() + camera.ShiftAt(atCamera.z) - camera.ShiftAt(depth), depth};
}

KESObliqueProjectionCamera::Ray KESObliqueProjectionCamera::ScreenPointToRay(Vector2 screenPosition)
{
    const Camera& camera = GetCamera();
    const Vector2 part{screenPosition.x / static_cast<float>(camera.PixelWidth()),
                       screenPosition.y / static_cast<float>(camera.PixelHeight())};
    // Points at distances 0 and 1 fix the line. They differ by 1 in depth, so the difference never
    // has zero length when normalized.
    const Vector3 origin = ViewportToWorldPoint({part, 0});
    return {origin, (ViewportToWorldPoint({part, 1}) - origin).Normalized()};
}

void KESObliqueProjectionCamera::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("angle", camObliqueAngle);
    fields("scale", camObliqueScale);
    fields("centerDistance", camObliqueCenterDistance);
}

} // namespace vorpex

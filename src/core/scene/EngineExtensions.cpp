/*
 * Helper functions for scene objects, transforms, rectangles, clips and buttons, with no state of
 * their own. The single-axis setters read the current position, replace one coordinate and write
 * it back, in world space or relative to the parent. The rectangle functions build on each other:
 * a random perimeter point, for example, is a random length passed to the function that walks the
 * edges. The sampling functions all end in the one that starts the player at a given time.
 */
#include "core/scene/EngineExtensions.h"

#include "platform/base/Random.h"
#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "platform/draw/Renderer.h"
#include "platform/scene/Clip.h"
#include "platform/ui/controls/Button.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

namespace GameObjectExtensions
{

void DestroyAllChildren(SceneObject& argGO)
{
    argGO.DestroyChildren();
}

void SetLayer(SceneObject* argGO, int argLayerIndex, Depth depth)
{
    if (!argGO)
        return;
    if (depth == Depth::WithDescendants)
        argGO->SetLayerRecursively(argLayerIndex);
    else
        argGO->SetLayer(argLayerIndex);
}

} // namespace GameObjectExtensions

namespace TransformExtensions
{

void SetPositionX(Transform& transform, float value)
{
    transform.SetPosition(Vector3Extensions::SetX(transform.Position(), value));
}

void SetPositionY(Transform& transform, float value)
{
    transform.SetPosition(Vector3Extensions::SetY(transform.Position(), value));
}

void SetPositionZ(Transform& transform, float value)
{
    transform.SetPosition(Vector3Extensions::SetZ(transform.Position(), value));
}

void SetPosition(Transform& transform, float x, float y, float z)
{
    transform.SetPosition({x, y, z});
}

void SetLocalPositionX(Transform& transform, float value)
{
    transform.SetLocalPosition(Vector3Extensions::SetX(transform.LocalPosition(), value));
}

void SetLocalPositionY(Transform& transform, float value)
{
    transform.SetLocalPosition(Vector3Extensions::SetY(transform.LocalPosition(), value));
}

void SetLocalPositionZ(Transform& transform, float value)
{
    transform.SetLocalPosition(Vector3Extensions::SetZ(transform.LocalPosition(), value));
}

void SetLocalPosition(Transform& transform, float x, float y, float z)
{
    transform.SetLocalPosition({x, y, z});
}

void ReverseChildOrdering(Transform& transform)
{
    for (const Ref<SceneObject>& child : transform.Object().Children())
        child->MoveBehindSiblings();
}

} // namespace TransformExtensions

// Without a camera the main one is used, and without that the result is an empty rectangle. The y
// axis is flipped, so the result's y is measured from the top of the screen. On a screen 600 high,
// corners seen at (100, 500) and (300, 400) give x 100, y 100, width 200 and height 100.
Rect BoundsExtensions::ToScreenSpace(const Rect& worldBounds, const Camera* camera)
{
    const Camera* const seenBy = camera ? camera : Camera::Main();
    if (!seenBy)
        return {};
    const Vector2 topLeft = seenBy->WorldToScreen({worldBounds.x, worldBounds.Max().y});
    const Vector2 bottomRight = seenBy->WorldToScreen({worldBounds.Max().x, worldBounds.y});
    return {topLeft.x, static_cast<float>(Screen::Height()) - topLeft.y, bottomRight.x - topLeft.x,
            topLeft.y - bottomRight.y};
}

Rect RendererExtensions::ToScreenSpace(const Renderer& renderer, const Camera* camera)
{
    return BoundsExtensions::ToScreenSpace(renderer.WorldBounds(), camera);
}

namespace RectExtensions
{

bool Intersects(const Rect& rectA, const Rect& rectB)
{
    return rectA.Overlaps(rectB);
}

// The larger of the minimums and the smaller of the maximums bound the shared part: x from 0 to 4
// and from 2 to 6 give 2 to 4. Rectangles that don't overlap have to be sorted out first, because
// 0 to 1 and 3 to 4 would give a minimum of 3 and a maximum of 1.
Rect Intersection(const Rect& rectA, const Rect& rectB)
{
    if (!Intersects(rectA, rectB))
        return {};
    return Rect::FromMinMax({std::max(rectA.x, rectB.x), std::max(rectA.y, rectB.y)},
                            {std::min(rectA.Max().x, rectB.Max().x), std::min(rectA.Max().y, rectB.Max().y)});
}

// Shared edges count as inside, so a rectangle contains itself.
bool Contains(const Rect& rectA, const Rect& rectB)
{
    return rectA.x <= rectB.x && rectA.Max().x >= rectB.Max().x && rectA.y <= rectB.y &&
           rectA.Max().y >= rectB.Max().y;
}

float Area(const Rect& rect)
{
    return rect.width * rect.height;
}

float SmallerDimension(const Rect& rect)
{
    return std::min(rect.width, rect.height);
}

float LargerDimension(const Rect& rect)
{
    return std::max(rect.width, rect.height);
}

float Diagonal(const Rect& rect)
{
    return rect.Size().Length();
}

// The orientation doesn't matter: 16 by 9 and 9 by 16 both give about 1.78. A rectangle without
// width or height gives 0 instead of a division by zero.
float AspectRatio(const Rect& rect)
{
    const float smaller = SmallerDimension(rect);
    return smaller == 0 ? 0 : LargerDimension(rect) / smaller;
}

// Draws a length along the outline rather than an edge, so that longer edges get more of the
// points.
Vector3 GetRandomPointOnPerimeter(const Rect& rect)
{
    return GetPointOnPerimeterSegment(rect, Random::Shared().Range(0.0f, 2 * (rect.width + rect.height)));
}

// Walks from the minimum corner along x, then y, then back along both, using up the distance edge
// by edge. For a 4 by 3 rectangle at the origin, 9 goes 4 along x, 3 along y and 2 back, ending at
// (2, 3). A distance beyond the perimeter of 14 wraps round, so 16 ends where 2 does, at (2, 0).
Vector3 GetPointOnPerimeterSegment(const Rect& rect, float argPerimeterDistance)
{
    const float perimeter = 2 * (rect.width + rect.height);
    // std::fmod by zero would give NaN, so a rectangle shrunk to a point returns that point.
    if (perimeter == 0)
        return rect.Min();
    float left = std::fmod(argPerimeterDistance, perimeter);
    const auto walk = [&left](float edge) {
        const float walked = std::min(left, edge);
        left = std::max(left - walked, 0.0f);
        return walked;
    };
    Vector2 point = rect.Min();
    point.x += walk(rect.width);
    point.y += walk(rect.height);
    point.x -= walk(rect.width);
    point.y -= walk(rect.height);
    return point;
}

} // namespace RectExtensions

namespace EngineAnimationExtensions
{

void SampleTime(ClipPlayer& argAnimationComponent, float argTime, AfterSample after)
{
    argAnimationComponent.PlayFrom(argTime);
    if (after == AfterSample::Stay)
        argAnimationComponent.Stop();
}

void SampleTime(ClipPlayer& argAnimationComponent, std::shared_ptr<Clip> argSampleClip, float argTime,
                AfterSample after)
{
    argAnimationComponent.SetDefaultClip(std::move(argSampleClip));
    SampleTime(argAnimationComponent, argTime, after);
}

// The normalized time is a share of the length: 0.25 of a clip of length 8 samples time 2.
void SampleNormalizedTime(ClipPlayer& argAnimationComponent, float argNormalizedTime, AfterSample after)
{
    SampleTime(argAnimationComponent, argNormalizedTime * argAnimationComponent.Length(), after);
}

void SampleNormalizedTime(ClipPlayer& argAnimationComponent, std::shared_ptr<Clip> argSampleClip,
                          float argNormalizedTime, AfterSample after)
{
    // The clip has to be set before the call below, which reads the player's length to scale the
    // normalized time.
    argAnimationComponent.SetDefaultClip(std::move(argSampleClip));
    SampleNormalizedTime(argAnimationComponent, argNormalizedTime, after);
}

} // namespace EngineAnimationExtensions

// A null button or an empty action is ignored, so callers need not check for either.
void EngineButtonClickEventExtensions::AddListener(Button* source, const Listener<>& argAction)
{
    if (source && argAction)
        source->onClick += argAction;
}

} // namespace vorpex

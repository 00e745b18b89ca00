// Small operations on scene objects, colours, vectors and rectangles.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/scene/SceneObject.h"

#include <memory>
#include <string_view>

namespace vorpex
{

class Button;
class Camera;
class Clip;
class ClipPlayer;
class Renderer;

namespace GameObjectExtensions
{

template <class T> T& AddOrGetComponentIfExists(SceneObject& argGO)
{
    return argGO.GetOrAddComponent<T>();
}
/// They count as gone at once and are freed at the end of the frame.
void DestroyAllChildren(SceneObject& argGO);
enum class Depth { ThisObject, WithDescendants };
/// Nothing without an object.
void SetLayer(SceneObject* argGO, int argLayerIndex, Depth depth = Depth::ThisObject);

} // namespace GameObjectExtensions

namespace TransformExtensions
{

// In the world; the other coordinates stay.
void SetPositionX(Transform& transform, float value);
void SetPositionY(Transform& transform, float value);
void SetPositionZ(Transform& transform, float value);
void SetPosition(Transform& transform, float x, float y, float z);
// Relative to the parent.
void SetLocalPositionX(Transform& transform, float value);
void SetLocalPositionY(Transform& transform, float value);
void SetLocalPositionZ(Transform& transform, float value);
void SetLocalPosition(Transform& transform, float x, float y, float z);
void ReverseChildOrdering(Transform& transform);

} // namespace TransformExtensions

/// Pixels from the top left corner of the screen, y down. Without a camera the main one counts.
namespace BoundsExtensions
{
Rect ToScreenSpace(const Rect& worldBounds, const Camera* camera = nullptr);
}
namespace RendererExtensions
{
Rect ToScreenSpace(const Renderer& renderer, const Camera* camera = nullptr);
}

namespace ColorExtensions
{
inline Color SetAlpha(Color color, float argAlpha)
{
    return color.WithAlpha(argAlpha);
}
} // namespace ColorExtensions

/// Copies with some components replaced.
namespace Vector3Extensions
{
inline Vector3 SetX(Vector3 vector, float value)
{
    return {value, vector.y, vector.z};
}
inline Vector3 SetY(Vector3 vector, float value)
{
    return {vector.x, value, vector.z};
}
inline Vector3 SetZ(Vector3 vector, float value)
{
    return {vector.x, vector.y, value};
}
inline Vector3 SetXY(Vector3 vector, float x, float y)
{
    return {x, y, vector.z};
}
inline Vector3 SetXY(Vector3 vector, Vector2 xy)
{
    return {xy, vector.z};
}
} // namespace Vector3Extensions

namespace RectExtensions
{

/// Rectangles that only touch don't intersect.
bool Intersects(const Rect& rectA, const Rect& rectB);
/// All zero when they don't intersect.
Rect Intersection(const Rect& rectA, const Rect& rectB);
/// Shared edges count as inside.
bool Contains(const Rect& rectA, const Rect& rectB);
float Area(const Rect& rect);
float SmallerDimension(const Rect& rect);
float LargerDimension(const Rect& rect);
float Diagonal(const Rect& rect);
/// Larger side by smaller side; 0 for a rectangle without extent.
float AspectRatio(const Rect& rect);
Vector3 GetRandomPointOnPerimeter(const Rect& rect);
/// So far along the edges from the bottom left corner, counter-clockwise.
Vector3 GetPointOnPerimeterSegment(const Rect& rect, float argPerimeterDistance);

} // namespace RectExtensions

namespace EngineAnimationExtensions
{

enum class AfterSample { Stay, Play };
/// Puts the object into the clip's pose of that moment; without a clip into that of the player's own.
void SampleTime(ClipPlayer& argAnimationComponent, float argTime, AfterSample after = AfterSample::Stay);
void SampleTime(ClipPlayer& argAnimationComponent, std::shared_ptr<Clip> argSampleClip, float argTime,
                AfterSample after = AfterSample::Stay);
/// 0 is the clip's start, 1 its end.
void SampleNormalizedTime(ClipPlayer& argAnimationComponent, float argNormalizedTime,
                          AfterSample after = AfterSample::Stay);
void SampleNormalizedTime(ClipPlayer& argAnimationComponent, std::shared_ptr<Clip> argSampleClip,
                          float argNormalizedTime, AfterSample after = AfterSample::Stay);

} // namespace EngineAnimationExtensions

namespace EngineButtonClickEventExtensions
{
/// Nothing when either is missing.
void AddListener(Button* source, const Listener<>& argAction);
} // namespace EngineButtonClickEventExtensions

} // namespace vorpex

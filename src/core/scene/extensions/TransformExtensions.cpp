/*
 * Changes positions, in the world or relative to the parent, and reverses the order of children. A
 * setter for one coordinate reads the current position, replaces that component and writes the
 * whole vector back. Changing several coordinates one by one therefore writes several times, while
 * the setters taking x, y and z write once.
 */
#include "core/scene/extensions/TransformExtensions.h"

#include "core/scene/extensions/Vector3Extensions.h"
#include "platform/scene/SceneObject.h"

namespace vorpex::TransformExtensions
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
    // Each child in turn goes behind the others, so the last one visited ends up hindmost: A, B, C
    // becomes B, A, C and then C, B, A.
    for (const Ref<SceneObject>& child : transform.Object().Children())
        child->MoveBehindSiblings();
}

} // namespace vorpex::TransformExtensions

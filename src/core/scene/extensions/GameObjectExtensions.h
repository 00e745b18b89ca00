// Shortcuts for scene objects.
#pragma once

#include "platform/scene/SceneObject.h"

namespace vorpex
{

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

} // namespace vorpex

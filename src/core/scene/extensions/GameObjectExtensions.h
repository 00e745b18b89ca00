// Shortcuts for scene objects.
#pragma once

#include "platform/scene/SceneObject.h"

namespace vorpex::GameObjectExtensions
{

template <class T> T& AddOrGetComponentIfExists(SceneObject& object)
{
    return object.GetOrAddComponent<T>();
}
/// References to the children test false at once; their memory is freed at the end of the frame.
void DestroyAllChildren(SceneObject& object);
enum class Depth { ThisObject, WithDescendants };
/// Does nothing for a null object.
void SetLayer(SceneObject* object, int layerIndex, Depth depth = Depth::ThisObject);

} // namespace vorpex::GameObjectExtensions

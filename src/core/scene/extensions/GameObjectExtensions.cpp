/*
 * Forwards child removal and layer changes to the scene object, with the depth deciding whether
 * one object or its whole subtree changes layer.
 */
#include "core/scene/extensions/GameObjectExtensions.h"

namespace vorpex::GameObjectExtensions
{

void DestroyAllChildren(SceneObject& object)
{
    object.DestroyChildren();
}

void SetLayer(SceneObject* object, int layerIndex, Depth depth)
{
    if (!object)
        return;
    if (depth == Depth::WithDescendants)
        object->SetLayerRecursively(layerIndex);
    else
        object->SetLayer(layerIndex);
}

} // namespace vorpex::GameObjectExtensions

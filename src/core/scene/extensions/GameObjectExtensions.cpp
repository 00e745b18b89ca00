#include "core/scene/extensions/GameObjectExtensions.h"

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

} // namespace vorpex

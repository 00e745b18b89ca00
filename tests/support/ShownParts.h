// Finds what a player sees, by the names of objects.
#pragma once

#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

#include <stdexcept>

namespace vorpex
{

/// The first active object of this name at or below the root; null when there is none.
inline SceneObject* FindShown(const SceneObject& root, std::string_view name)
{
    for (const Transform* place : root.GetComponentsInChildren<Transform>())
        if (place->Object().Name() == name && place->Object().IsActiveInScene())
            return &place->Object();
    return nullptr;
}

inline SceneObject& ShownPart(const SceneObject& root, std::string_view name)
{
    if (SceneObject* found = FindShown(root, name))
        return *found;
    throw std::runtime_error(root.Name() + " shows no " + std::string(name));
}

/// The first text at or below that part.
inline std::string ShownText(const SceneObject& root, std::string_view name)
{
    return ShownPart(root, name).GetComponentInChildren<TextLabel>()->Text();
}

} // namespace vorpex

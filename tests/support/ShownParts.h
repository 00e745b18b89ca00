// Finds what a player sees, by the names of objects.
#pragma once

#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

/// The first active object of this name at or below the root; null when there is none.
SceneObject* FindShown(const SceneObject& root, std::string_view name);
/// The same, but throws when there is none.
SceneObject& ShownPart(const SceneObject& root, std::string_view name);
/// The first text at or below that part.
std::string ShownText(const SceneObject& root, std::string_view name);

/// The object of the view on top of the stack. Throws when no view is displayed.
SceneObject& TopView();
/// The middle of an interface object in pixels, through the camera that draws its canvas.
Vector2 MiddleOnScreen(const SceneObject& object);
/// Whether touches near the edges of a control's face go to it, and not to a neighbour.
bool TakesTouchesOnItsFace(const SceneObject& control);

} // namespace vorpex

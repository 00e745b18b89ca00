// Where interface rectangles lie on the screen and in the world, and back.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/ui/Forward.h"

#include <optional>

namespace vorpex
{

/// Whether a screen point lies in a rectangle as this camera sees it; exact for rotated rectangles too.
bool RectangleContainsScreenPoint(const RectTransform& rectangle, Vector2 screenPoint, const Camera& camera);

/// A screen point in a rectangle's local space; nothing for a rectangle flattened by a scale of 0.
std::optional<Vector2> ScreenPointToLocalPoint(const RectTransform& rectangle, Vector2 screenPoint,
                                               const Camera& camera);

/// The axis-aligned bounding box in the world.
Rect WorldRectOf(const RectTransform& rectangle);
/// The axis-aligned bounding box on the screen, in pixels.
Rect ScreenRectOf(const RectTransform& rectangle, const Camera& camera);

/// Converts a canvas-local point to the world point that appears at the same place on the screen.
Vector3 CanvasToWorld(const Canvas& canvas, Vector2 canvasPoint, const Camera& worldCamera);

} // namespace vorpex

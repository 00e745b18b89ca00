// Where interface rectangles lie on the screen and in the world, and back.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/ui/Forward.h"

#include <optional>

namespace vorpex
{

/// Whether a screen point lies in a rectangle as this camera sees it; turned rectangles count exactly.
bool RectangleContainsScreenPoint(const RectTransform& rectangle, Vector2 screenPoint, const Camera& camera);

/// A screen point in a rectangle's local space; nothing for a rectangle flattened by a scale of 0.
std::optional<Vector2> ScreenPointToLocalPoint(const RectTransform& rectangle, Vector2 screenPoint,
                                               const Camera& camera);

/// The upright rectangle that encloses it in the world.
Rect WorldRectOf(const RectTransform& rectangle);
/// Pixels of the upright rectangle that encloses it on the screen.
Rect ScreenRectOf(const RectTransform& rectangle, const Camera& camera);

/// A place in the world, seen by one camera, as a local point of a canvas seen by its own.
Vector2 WorldToCanvas(const Canvas& canvas, Vector3 world, const Camera& worldCamera);
/// A local point of a canvas as the place in another camera's world that is seen behind it.
Vector3 CanvasToWorld(const Canvas& canvas, Vector2 canvasPoint, const Camera& worldCamera);

} // namespace vorpex

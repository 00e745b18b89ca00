// Placing, measuring and aligning interface rectangles.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Geometry.h"

namespace vorpex
{

class Camera;
class Canvas;
class RectTransform;

/// Ready-made anchors for a rectangle in its parent.
enum class AnchorPreset {
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottomCenter,
    BottomRight,
    BottomStretch, // leaves the anchors as they are
    VerticalStretchLeft,
    VerticalStretchRight,
    VerticalStretchCenter,
    HorizontalStretchTop,
    HorizontalStretchMiddle,
    HorizontalStretchBottom,
    StretchAll
};
VORPEX_ENUM_NAMES(AnchorPreset, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight,
                  BottomLeft, BottomCenter, BottomRight, BottomStretch, VerticalStretchLeft,
                  VerticalStretchRight, VerticalStretchCenter, HorizontalStretchTop, HorizontalStretchMiddle,
                  HorizontalStretchBottom, StretchAll);

enum class PivotPreset {
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottomCenter,
    BottomRight
};
VORPEX_ENUM_NAMES(PivotPreset, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight,
                  BottomLeft, BottomCenter, BottomRight);

namespace RectTransformExtensions
{

void SetAnchor(RectTransform& transform, AnchorPreset align);
void SetPivot(RectTransform& source, PivotPreset preset);
/// Changes the pivot without moving the rectangle. Assumes no rotation and no scale.
void SetPivotAndKeepPosition(RectTransform& rectTransform, Vector2 pivot);

void SetAnchoredPosition(RectTransform& transform, float x, float y);
void SetAnchoredPositionX(RectTransform& transform, float x);
void SetAnchoredPositionY(RectTransform& transform, float y);
void SetSizeDelta(RectTransform& transform, float x, float y);
void SetSizeDeltaX(RectTransform& transform, float x);
void SetSizeDeltaY(RectTransform& transform, float y);

/// In the world, from the top left corner with y pointing down.
Rect GetWorldRect(const RectTransform& transform);
/// In the world, from the bottom left corner with y pointing up.
Rect GetWorldSpaceRect(const RectTransform& transform);
/// In pixels.
Rect GetScreenSpaceRect(const RectTransform& transform, const Camera& uiCamera);
/// The place in another camera's world that is seen behind the rectangle.
Rect GetWorldSpaceRectRelativeToCamera(const RectTransform& transform, const Camera& uiCamera,
                                       const Camera& worldCamera);
enum class Origin { TopLeft, BottomLeft };
/// In units of its canvas.
Rect GetCanvasSpaceRect(const RectTransform& transform, Origin origin);
/// In pixels of the main camera with y pointing down.
Rect GetScreenSpaceRect(const RectTransform& transform);
/// In pixels from the canvas's bottom left corner.
Rect GetScreenSpaceRect(const RectTransform& transform, const Canvas& canvas, const Camera& uiCamera);

/// In canvas units with y pointing down.
Vector2 GetCanvasSpacePivotPoint(const RectTransform& transform, PivotPreset pivot);
/// The world offset that would bring the rectangle's pivot point to the target. Moves nothing.
Vector3 AlignToPoint(const RectTransform& transform, const Canvas& canvas, const Camera& uiCamera,
                     Vector3 worldPoint, PivotPreset pivot);
Vector3 AlignToContainer(const RectTransform& transform, const Canvas& canvas, const Camera& uiCamera,
                         const RectTransform& targetTransform, PivotPreset myPivot, PivotPreset targetPivot);
/// Lays out the rectangle and everything below it now.
void ForceCompleteRebuildLayoutImmediate(RectTransform& transform);

} // namespace RectTransformExtensions

/// Between canvas points (canvas units), screen points (pixels) and world offsets.
namespace KESCoordinatesUtil
{

Vector2 CanvasPointToScreenPoint(const Canvas& canvas, const Camera& uiCamera, Vector2 point);
/// From the canvas's top left corner, y up.
Vector3 ScreenPointToWorldPoint(const Canvas& canvas, const Camera& worldCamera, Vector2 point);
/// Relative to the middle of the screen, with the point's y negated.
Vector2 WorldPointToScreenPoint(const Camera& worldCamera, Vector3 point);
/// In the local space of the canvas.
Vector2 ScreenPointToCanvasPoint(const Canvas& canvas, const Camera& uiCamera, Vector2 point);
Vector3 CanvasPointToWorldPoint(const Canvas& canvas, const Camera& camera, Vector2 point);
Vector3 WorldPointToCanvasPoint(const Canvas& canvas, const Camera& uiCamera, Vector3 point);
Vector3 WorldPointToCanvasPoint(const Canvas& canvas, const Camera& worldCamera, const Camera& uiCamera,
                                Vector3 point);

} // namespace KESCoordinatesUtil
} // namespace vorpex

/*
 * Turns rectangles of the interface into places in the current screen's world and computes the
 * curve between two such places.
 */
#include "game/popups/coins/CollectPath.h"

#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/ui/KESUIManager.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace vorpex
{

CollectSpot CollectSpot::Behind(const RectTransform& rect)
{
    // Needs the interface manager and a current screen; neither is checked.
    const Rect world = RectTransformExtensions::GetWorldSpaceRectRelativeToCamera(
        rect, *KESUIManager::instance->GetUiCamera(),
        BubbleScreenController::instance()->CurrentScreen()->ScreenCamera());
    return {Vector3(world.Center()), std::min(world.width, world.height)};
}

static bool AreInLine(float a, float b)
{
    // The tolerance grows with the coordinates; the tiny floor lets two zeros count as equal.
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

KESBezierCurve CalculatePathCurve(Vector3 start, Vector3 end, float curvatureFactor)
{
    const Vector3 middle = (start + end) * 0.5f;
    if (AreInLine(start.x, end.x) || AreInLine(start.y, end.y))
        return {start, middle, end};
    const auto [low, high] = start.y < end.y ? std::pair(start, end) : std::pair(end, start);
    // From (0,0) to (10,10) the corner is (10,0) and the sag 1. A factor of 1 puts the control
    // point at (10,-1), a factor of -1 at (0,9).
    const Vector3 corner{high.x, low.y, low.z};
    const Vector3 sag{0, 0.1f * (high.y - low.y), 0};
    return {start, middle + (corner - middle) * curvatureFactor - sag, end};
}

} // namespace vorpex

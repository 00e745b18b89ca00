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

CollectSpot CollectSpot::Behind(const RectTransform& argRect)
{
    const Rect world = RectTransformExtensions::GetWorldSpaceRectRelativeToCamera(
        argRect, *KESUIManager::instance->GetUiCamera(),
        BubbleScreenController::Instance()->CurrentScreen()->ScreenCamera());
    return {Vector3(world.Center()), std::min(world.width, world.height)};
}

static bool AreInLine(float a, float b)
{
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

KESBezierCurve CalculatePathCurve(Vector3 argStart, Vector3 argEnd, float argCurvatureFactor)
{
    const Vector3 middle = (argStart + argEnd) * 0.5f;
    if (AreInLine(argStart.x, argEnd.x) || AreInLine(argStart.y, argEnd.y))
        return {argStart, middle, argEnd};
    const auto [low, high] =
        argStart.y < argEnd.y ? std::pair(argStart, argEnd) : std::pair(argEnd, argStart);
    const Vector3 corner{high.x, low.y, low.z};
    const Vector3 sag{0, 0.1f * (high.y - low.y), 0};
    return {argStart, middle + (corner - middle) * argCurvatureFactor - sag, argEnd};
}

} // namespace vorpex

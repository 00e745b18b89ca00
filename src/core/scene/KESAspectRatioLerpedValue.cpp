/*
 * Finds the two entries around an aspect ratio and blends their values; a rectangle is first
 * reduced to its ratio.
 */
#include "core/scene/KESAspectRatioLerpedValue.h"

#include "core/containers/KESLogger.h"
#include "core/scene/extensions/RectExtensions.h"

#include <algorithm>

namespace vorpex
{

float KESAspectRatioLerpedValue::GetValue(float currentAspectRatio) const
{
    if (entries.empty()) {
        KESLogger::LogError("KESAspectRatioLerpedValue - Attempted to get a value without any entries");
        return 0;
    }
    // Sorts a copy, as the method is const and entries may be in any order.
    std::vector<KESAspectRatioValue> sorted = entries;
    std::ranges::stable_sort(sorted, {}, &KESAspectRatioValue::aspectRatio);
    // The first entry strictly above the ratio, so the division below never meets two equal
    // ratios. With 1.5 → 10 and 2 → 20, a ratio of 1.75 gives 15.
    const auto next =
        std::ranges::upper_bound(sorted, currentAspectRatio, {}, &KESAspectRatioValue::aspectRatio);
    if (next == sorted.begin())
        return sorted.front().value;
    if (next == sorted.end())
        return sorted.back().value;
    const KESAspectRatioValue& before = *std::prev(next);
    return Lerp(before.value, next->value,
                (currentAspectRatio - before.aspectRatio) / (next->aspectRatio - before.aspectRatio));
}

float KESAspectRatioLerpedValue::GetValue(const Rect& currentCameraRect) const
{
    return GetValue(RectExtensions::AspectRatio(currentCameraRect));
}

} // namespace vorpex

/*
 * Picks a spacing for the current layout and adapts it to the shape of the screen.
 */
#include "framework/map/DOVPlayfieldSpacingValues.h"

#include "core/ui/KESUIManager.h"
#include "platform/device/Screen.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

VORPEX_DATA_ASSET(DOVPlayfieldSpacingValues);

// The first match wins, so narrower layouts must precede broader ones. The last entry serves when
// none matches; an empty list throws std::out_of_range.
float DOVPlayfieldSpacingValues::GetValueForBestMatch(const std::vector<PlayfieldSpacingValue>& values)
{
    for (const PlayfieldSpacingValue& entry : values)
        if (KESLayout::IsMatch(entry.targetLayout, KESUIManager::currentLayout))
            return GetSpacingValue(entry);
    return GetSpacingValue(values.at(values.size() - 1));
}

float DOVPlayfieldSpacingValues::GetSpacingValue(const PlayfieldSpacingValue& entry)
{
    constexpr float NARROW = KESUIManager::FOUR_THREE_ASPECT_RATIO;
    constexpr float WIDE = KESUIManager::SIXTEEN_NINE_ASPECT_RATIO;
    // The casts avoid a whole-number division.
    const float ratio = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    // For values of 10 and 18, a ratio halfway between the bounds gives 14; beyond them the result
    // stays at 10 or 18.
    return std::lerp(entry.minValue, entry.maxValue, Clamp01((ratio - NARROW) / (WIDE - NARROW)));
}

void PlayfieldSpacingValue::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, targetLayout, minValue, maxValue);
}

void DOVPlayfieldSpacingValues::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, playfieldHorizontalSize);
}

} // namespace vorpex

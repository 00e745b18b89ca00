/*
 * Builds a category from its options, grid layouts and callbacks, and picks the grid parameters
 * that suit a screen layout.
 */
#include "framework/customization/DOVCustomizationCategory.h"

#include <algorithm>
#include <stdexcept>

namespace vorpex
{

void DOVCustomizePickerLayoutParams::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, name, layout, gridCellSize, gridCellSpacing, columnCount);
}

DOVCustomizationCategory::DOVCustomizationCategory(
    LocKey argNameKey, std::vector<Option> argOptions,
    std::vector<DOVCustomizePickerLayoutParams> argLayoutParams, CreateUiItem createUiItem,
    ApplyOption applyOption, GetActiveOption getActiveOption)
    : nameKey(argNameKey), options(std::move(argOptions)), layoutParams(std::move(argLayoutParams)),
      delCreateUiItem(std::move(createUiItem)), delApplyOption(std::move(applyOption)),
      delGetActiveOption(std::move(getActiveOption))
{
    // Tests the member, since the argument has been moved from. GetLayoutParams relies on this
    // check when it falls back to front().
    if (layoutParams.empty())
        throw std::invalid_argument("A customization category needs layout parameters for its grid.");
}

const DOVCustomizePickerLayoutParams& DOVCustomizationCategory::GetLayoutParams(const KESLayout& layout) const
{
    // The first match wins, and without one the first entry serves, so the order of the list
    // matters. The returned reference points into this category and must not outlive it.
    const auto found = std::ranges::find_if(
        layoutParams, [&](const auto& params) { return KESLayout::IsMatch(params.layout, layout); });
    return found != layoutParams.end() ? *found : layoutParams.front();
}

} // namespace vorpex

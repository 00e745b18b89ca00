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
    std::vector<DOVCustomizePickerLayoutParams> argLayoutParams, CreateUiItem argCreateUiItem,
    ApplyOption argApplyOption, GetActiveOption argGetActiveOption)
    : nameKey(argNameKey), options(std::move(argOptions)), layoutParams(std::move(argLayoutParams)),
      delCreateUiItem(std::move(argCreateUiItem)), delApplyOption(std::move(argApplyOption)),
      delGetActiveOption(std::move(argGetActiveOption))
{
    if (layoutParams.empty())
        throw std::invalid_argument("A customization category needs layout parameters for its grid.");
}

const DOVCustomizePickerLayoutParams&
DOVCustomizationCategory::GetLayoutParams(const KESLayout& argLayout) const
{
    const auto found = std::ranges::find_if(
        layoutParams, [&](const auto& params) { return KESLayout::IsMatch(params.layout, argLayout); });
    return found != layoutParams.end() ? *found : layoutParams.front();
}

} // namespace vorpex

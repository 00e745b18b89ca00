// One tab of the picker: options of which the player has one at a time.
#pragma once

#include "core/localization/LocKey.h"
#include "core/ui/KESLayout.h"
#include "framework/customization/DOVCustomizationOption.h"

namespace vorpex
{

class DOVCustomizeItem;

/// The picker's grid on one kind of screen.
struct DOVCustomizePickerLayoutParams {
    std::string name; // for designers
    KESLayout layout;
    Vector2 gridCellSize;
    Vector2 gridCellSpacing;
    int columnCount = 0; // 0 or less: as many as fit

    void Describe(FieldVisitor& fields);
};

/// What a choice means, and where it is saved, is the game's business behind the three functions.
class DOVCustomizationCategory
{
public:
    using Option = std::shared_ptr<DOVCustomizationOption>;
    using CreateUiItem = std::function<DOVCustomizeItem*()>;
    using ApplyOption = std::function<void(const Option&)>;
    using GetActiveOption = std::function<Option()>;

    /// Throws std::invalid_argument without layout parameters.
    DOVCustomizationCategory(LocKey argNameKey, std::vector<Option> argOptions,
                             std::vector<DOVCustomizePickerLayoutParams> argLayoutParams,
                             CreateUiItem createUiItem, ApplyOption applyOption,
                             GetActiveOption getActiveOption);

    const LocKey nameKey;
    const std::vector<Option> options;

    /// May be null.
    Option activeOption() const { return delGetActiveOption(); }
    void Apply(const Option& option) const { delApplyOption(option); }
    DOVCustomizeItem* CreateOptionUiItem() const { return delCreateUiItem(); }
    /// The first one for this layout, else the first of all.
    const DOVCustomizePickerLayoutParams& GetLayoutParams(const KESLayout& layout) const;

private:
    std::vector<DOVCustomizePickerLayoutParams> layoutParams;
    CreateUiItem delCreateUiItem;
    ApplyOption delApplyOption;
    GetActiveOption delGetActiveOption;
};

using CustomizationCategories = std::vector<std::shared_ptr<DOVCustomizationCategory>>;

} // namespace vorpex

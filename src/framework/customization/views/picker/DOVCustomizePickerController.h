// A grid of options under one tab for each category.
#pragma once

#include "framework/customization/views/picker/DOVCustomizePickerElements.h"
#include "framework/ui/FullScreenView.h"

namespace vorpex
{

/// It only reports: whoever opens it applies or previews the choice, and dismisses it.
class DOVCustomizePickerController : public FullScreenView<DOVCustomizePickerElements>
{
public:
    using Category = Elements::Category;
    using OnItemSelected = Listener<const Category&, const DOVCustomizationCategory::Option&>;

    /// Call it once, before the picker is shown.
    void Configure(const CustomizationCategories& argCategories, const Category& argSelected);
    /// Also for the back key.
    void SetCancelButtonCB(Listener<> argCallback) { onCancelCB = std::move(argCallback); }
    void SetSelectionCB(OnItemSelected argCallback) { onSelectedCB = std::move(argCallback); }
    void ScrollToItemWithId(int argId) { DisplayedLayout().SetScrollToId(argId); }
    void AnimateScrollToItemWithId(int argId) { DisplayedLayout().SetAnimateScrollToId(argId); }

    void HandleLayoutChanged(const KESLayout& argLayout) override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;

private:
    void HandleCancel() { onCancelCB(); }
    void HandleTabChanged(int argIndex);
    void HandleItemSelected(DOVCustomizeItem& argItem);
    void LoadSelectedCategory();

    Listener<> onCancelCB;
    OnItemSelected onSelectedCB;
    CustomizationCategories categories;
    Category selectedCategory;
};

} // namespace vorpex

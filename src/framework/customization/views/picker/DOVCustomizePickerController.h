#pragma once

#include "framework/customization/views/picker/DOVCustomizePickerElements.h"
#include "framework/ui/FullScreenView.h"

namespace vorpex
{

/// A grid of options under one tab for each category. Only reports: whoever opens it applies or previews the
/// choice, and dismisses it.
class DOVCustomizePickerController : public FullScreenView<DOVCustomizePickerElements>
{
public:
    using Category = Elements::Category;
    using OnItemSelected = Listener<const Category&, const DOVCustomizationCategory::Option&>;

    /// Call it once, before the picker is shown.
    void Configure(const CustomizationCategories& argCategories, const Category& selected);
    /// Also for the back key.
    void SetCancelButtonCB(Listener<> callback) { onCancelCB = std::move(callback); }
    void SetSelectionCB(OnItemSelected callback) { onSelectedCB = std::move(callback); }
    void ScrollToItemWithId(int id) { DisplayedLayout().SetScrollToId(id); }
    void AnimateScrollToItemWithId(int id) { DisplayedLayout().SetAnimateScrollToId(id); }

    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;

private:
    void HandleCancel() { onCancelCB(); }
    void HandleTabChanged(int index);
    void HandleItemSelected(DOVCustomizeItem& item);
    void LoadSelectedCategory();

    Listener<> onCancelCB;
    OnItemSelected onSelectedCB;
    CustomizationCategories categories;
    Category selectedCategory;
};

} // namespace vorpex

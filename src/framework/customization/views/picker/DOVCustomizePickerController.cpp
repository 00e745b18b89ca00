#include "framework/customization/views/picker/DOVCustomizePickerController.h"

#include "core/containers/KESLogger.h"
#include "framework/audio/DOVAudioManager.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVCustomizePickerController);

void DOVCustomizePickerController::Configure(const CustomizationCategories& argCategories,
                                             const Category& argSelected)
{
    categories = argCategories;
    selectedCategory = argSelected;
    ForEachLayout([this](Elements& layout) {
        layout.LoadTabsForPage(categories, selectedCategory);
        layout.SetCancelButtonCB(Bind<&DOVCustomizePickerController::HandleCancel>(*this));
        layout.SetTabChangedCB(Bind<&DOVCustomizePickerController::HandleTabChanged>(*this));
        layout.SetItemSelectedCB(Bind<&DOVCustomizePickerController::HandleItemSelected>(*this));
    });
    LoadSelectedCategory();
}

void DOVCustomizePickerController::LoadSelectedCategory()
{
    if (currentlyDisplayedElement() && selectedCategory)
        DisplayedLayout().LoadContentForType(selectedCategory);
}

void DOVCustomizePickerController::HandleTabChanged(int argIndex)
{
    if (argIndex < 0 || argIndex >= std::ssize(categories)) {
        KESLogger::LogErrorFormat(
            "Unable to change customization category - index {0} is not in range [0, {1}].", argIndex,
            categories.size());
        return;
    }
    if (categories[argIndex] == selectedCategory)
        return;
    selectedCategory = categories[argIndex];
    ForEachLayout(&Elements::SetTabIndex, argIndex);
    LoadSelectedCategory();
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
}

void DOVCustomizePickerController::HandleItemSelected(DOVCustomizeItem& argItem)
{
    const DOVCustomizationCategory::Option option = argItem.option(); // the callback may destroy the item
    ForEachLayout(&Elements::SetSelectedItemWithOption, *option);
    onSelectedCB(selectedCategory, option);
}

void DOVCustomizePickerController::HandleLayoutChanged(const KESLayout& argLayout)
{
    FullScreenView::HandleLayoutChanged(argLayout);
    LoadSelectedCategory();
}

void DOVCustomizePickerController::ViewWasDismissed()
{
    ForEachLayout(&Elements::CleanupResources);
    FullScreenView::ViewWasDismissed();
}

bool DOVCustomizePickerController::HandleBackButtonPressed()
{
    HandleCancel();
    return true;
}

} // namespace vorpex

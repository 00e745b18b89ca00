/*
 * Connects the picker's layouts to whoever opened it. Configure gives every layout the same tabs
 * and handlers, but only the displayed one is filled with items, so a layout change has to fill
 * the new one. Tab changes and item clicks come up from one layout and are repeated to all, so
 * that they agree, while choices and cancelling go out through the callbacks.
 */
#include "framework/customization/views/picker/DOVCustomizePickerController.h"

#include "core/containers/KESLogger.h"
#include "framework/audio/DOVAudioManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCustomizePickerController);

void DOVCustomizePickerController::Configure(const CustomizationCategories& argCategories,
                                             const Category& selected)
{
    categories = argCategories;
    selectedCategory = selected;
    ForEachLayout([this](Elements& layout) {
        layout.LoadTabsForPage(categories, selectedCategory);
        // The layout adds this callback to its button instead of replacing the last one, so a
        // second Configure would make one press cancel twice.
        layout.SetCancelButtonCB(Bind<&DOVCustomizePickerController::HandleCancel>(*this));
        layout.SetTabChangedCB(Bind<&DOVCustomizePickerController::HandleTabChanged>(*this));
        layout.SetItemSelectedCB(Bind<&DOVCustomizePickerController::HandleItemSelected>(*this));
    });
    LoadSelectedCategory();
}

void DOVCustomizePickerController::LoadSelectedCategory()
{
    // Nothing is loaded before Configure has set a category or while no layout is displayed.
    // HandleLayoutChanged tries again.
    if (currentlyDisplayedElement() && selectedCategory)
        DisplayedLayout().LoadContentForType(selectedCategory);
}

void DOVCustomizePickerController::HandleTabChanged(int index)
{
    if (index < 0 || index >= std::ssize(categories)) {
        KESLogger::LogErrorFormat(
            "Unable to change customization category - index {0} is not in range [0, {1}].", index,
            categories.size());
        return;
    }
    if (categories[index] == selectedCategory)
        return;
    // Set before the layouts are told: should SetTabIndex report the change back, the comparison
    // above ends that second call.
    selectedCategory = categories[index];
    ForEachLayout(&Elements::SetTabIndex, index);
    LoadSelectedCategory();
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
}

void DOVCustomizePickerController::HandleItemSelected(DOVCustomizeItem& item)
{
    const DOVCustomizationCategory::Option option = item.option(); // the callback may destroy the item
    ForEachLayout(&Elements::SetSelectedItemWithOption, *option);
    onSelectedCB(selectedCategory, option);
}

void DOVCustomizePickerController::HandleLayoutChanged(const KESLayout& layout)
{
    FullScreenView::HandleLayoutChanged(layout);
    LoadSelectedCategory();
}

void DOVCustomizePickerController::ViewWasDismissed()
{
    // Hidden layouts may still hold items from when they were displayed, so all are emptied.
    ForEachLayout(&Elements::CleanupResources);
    FullScreenView::ViewWasDismissed();
}

bool DOVCustomizePickerController::HandleBackButtonPressed()
{
    HandleCancel();
    return true;
}

} // namespace vorpex

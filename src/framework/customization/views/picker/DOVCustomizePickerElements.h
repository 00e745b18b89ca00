#pragma once

#include "core/tween/Forward.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/customization/views/picker/DOVCustomizeItem.h"

namespace vorpex
{

class DOVCustomizeSelector;
class GridLayoutGroup;
class KESToggleGroup;

/// One layout of the picker. After each load, a layout pass of three frames scrolls to the chosen item and
/// puts the frame around it.
class DOVCustomizePickerElements : public KESMultiLayoutElementBase
{
public:
    using Category = std::shared_ptr<DOVCustomizationCategory>;

    /// Call it once. A single category has no tabs.
    void LoadTabsForPage(const CustomizationCategories& categories, const Category& selected);
    void SetTabIndex(int index);
    void SetTabBadgeEnabled(int index, bool show);
    void LoadContentForType(const Category& category);
    void CleanupResources();

    // These ignore an id that no item has.
    void SetScrollToId(int id);
    void SetAnimateScrollToId(int id);
    void SetSelectedItemWithOption(const DOVCustomizationOption& option);

    /// Earlier callbacks of the button stay.
    void SetCancelButtonCB(const Listener<>& callback);
    void SetTabChangedCB(const Listener<int>& callback) { tabChanged = callback; }
    void SetItemSelectedCB(const Listener<DOVCustomizeItem&>& callback) { itemSelectedCB = callback; }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { activeLayoutPass = 0; }

private:
    void HandleTabChanged(int index);
    void AddItem(const DOVCustomizeItem::Option& option, Vector2 size);
    void HandleItemClicked(DOVCustomizeItem& item);
    DOVCustomizeItem* FindItem(int id) const;
    DOVCustomizeItem* FindActiveItem() const;
    void SelectItem(DOVCustomizeItem* item);

    void PerformFrameDelayLayout();
    void ScrollToTarget();
    void FinishLayoutPass();
    void AnimateScrollTo(const DOVCustomizeItem& item);
    void StopAnimatedScroll();

    Ref<KESToggleGroup> tabView;
    Ref<SceneObject> noTabView; // optional
    Ref<ScrollView> scrollRect;
    Ref<DOVCustomizeSelector> selector;
    Ref<GridLayoutGroup> optionsLayout;
    Ref<Button> cancelButton;

    Listener<int> tabChanged;
    Listener<DOVCustomizeItem&> itemSelectedCB;
    Category currentCategory;
    std::vector<Ref<DOVCustomizeItem>> activeItemViews; // in the order of the grid
    Ref<DOVCustomizeItem> selectedItemView;
    Ref<DOVCustomizeItem> scrollToItem; // in place of the selected one
    Ref<DOVCustomizeItem> postLayoutAnimateScrollItem;
    bool needsToScrollToActiveItem = true;
    int startedLayoutPasses = 0;
    int activeLayoutPass = 0; // its number; 0: none
    std::shared_ptr<KESTweenerBase> scrollTweener;
};

} // namespace vorpex

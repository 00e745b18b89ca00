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
    void LoadTabsForPage(const CustomizationCategories& argCategories, const Category& argSelected);
    void SetTabIndex(int argIndex);
    void SetTabBadgeEnabled(int argIndex, bool argShow);
    void LoadContentForType(const Category& argCategory);
    void CleanupResources();

    // These ignore an id that no item has.
    void SetScrollToId(int argId);
    void SetAnimateScrollToId(int argId);
    void SetSelectedItemWithOption(const DOVCustomizationOption& argOption);

    /// Earlier callbacks of the button stay.
    void SetCancelButtonCB(const Listener<>& argCallback);
    void SetTabChangedCB(const Listener<int>& argCallback) { tabChanged = argCallback; }
    void SetItemSelectedCB(const Listener<DOVCustomizeItem&>& argCallback) { itemSelectedCB = argCallback; }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { activeLayoutPass = 0; }

private:
    void HandleTabChanged(int argIndex);
    void AddItem(const DOVCustomizeItem::Option& argOption, Vector2 argSize);
    void HandleItemClicked(DOVCustomizeItem& argItem);
    DOVCustomizeItem* FindItem(int argId) const;
    DOVCustomizeItem* FindActiveItem() const;
    void SelectItem(DOVCustomizeItem* argItem);

    void PerformFrameDelayLayout();
    void ScrollToTarget();
    void FinishLayoutPass();
    void AnimateScrollTo(const DOVCustomizeItem& argItem);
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

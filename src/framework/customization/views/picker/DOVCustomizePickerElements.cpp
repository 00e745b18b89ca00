/*
 * Fills a grid with the options of one category and keeps a frame around the chosen one. A load
 * replaces the items and starts a numbered layout pass, which first scrolls to its target and in
 * its next step places the frame and starts an animated scroll that was waiting. The number of the
 * running pass is shared state: a newer pass or a disabled object ends the running one by changing
 * it, and animated scrolls wait while it is not 0. Clicks and tab changes go out through
 * callbacks.
 */
#include "framework/customization/views/picker/DOVCustomizePickerElements.h"

#include "core/app/KESAppManager.h"
#include "core/localization/LocString.h"
#include "core/scene/extensions/ScrollRectExtensions.h"
#include "core/tween/TransformTweeners.h"
#include "core/ui/badges/KESBadge.h"
#include "core/ui/widgets/Toggles.h"
#include "framework/customization/views/picker/DOVCustomizeSelector.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/ScrollView.h"
#include "platform/ui/layout/LayoutGroup.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCustomizePickerElements);

namespace
{

constexpr float SCROLL_SECONDS = 1.5f;
constexpr float SCROLL_DELAY_SECONDS = 0.25f;
constexpr float TOP_RATE_SECONDS_AFTER_SCROLLING = 0.1f;

} // namespace

void DOVCustomizePickerElements::OnCreated()
{
    // Each movement of the list restarts the limiter's timer with 0.1 seconds, so it does not run
    // out while changes keep coming faster than that.
    scrollRect->onValueChanged += Listener<Vector2>(*this, [](Vector2) {
        KESAppManager::instance->frameRateLimiter().ResetTimer(TOP_RATE_SECONDS_AFTER_SCROLLING);
    });
}

// A load on an inactive object starts no pass, and disabling ends a running one, so the pass is
// started here. The frame stays hidden until the pass has placed it.
void DOVCustomizePickerElements::OnEnabled()
{
    selector->Object().SetActive(false);
    PerformFrameDelayLayout();
}

void DOVCustomizePickerElements::SetCancelButtonCB(const Listener<>& callback)
{
    cancelButton->onClick += callback;
}

// The tabs.

void DOVCustomizePickerElements::LoadTabsForPage(const CustomizationCategories& categories,
                                                 const Category& selected)
{
    const bool hasTabs = categories.size() > 1;
    // Detached while the tabs are filled, so that a selection made by Populate is not taken for a
    // tap. The handler is attached again at the end.
    tabView->onSelectionChanged = {};
    tabView->Object().SetActive(hasTabs);
    if (noTabView)
        noTabView->SetActive(!hasTabs);
    if (hasTabs) {
        std::vector<std::string> names;
        for (const Category& category : categories)
            names.push_back(LocStringExtentions::Get(category->nameKey));
        // The position in the list is the tab's index: the third of four categories gives 2. A
        // category that is not in the list falls back to the first tab.
        const auto selectedTab = std::ranges::find(categories, selected);
        tabView->Populate(
            names, selectedTab != categories.end() ? static_cast<int>(selectedTab - categories.begin()) : 0);
    }
    tabView->onSelectionChanged = Bind<&DOVCustomizePickerElements::HandleTabChanged>(*this);
}

void DOVCustomizePickerElements::HandleTabChanged(int index)
{
    tabChanged(index);
    needsToScrollToActiveItem = true;
}

void DOVCustomizePickerElements::SetTabIndex(int index)
{
    tabView->SetToggleActive(index);
}

void DOVCustomizePickerElements::SetTabBadgeEnabled(int index, bool show)
{
    const KESToggle* tab = tabView->GetToggleAtIndex(index);
    if (!tab)
        return;
    // The search includes inactive children, so a hidden badge also counts and no second one is
    // attached.
    if (!show)
        KESBadge::Remove(tab);
    else if (!tab->Object().GetComponentInChildren<KESBadge>(SceneObject::Inactive::Include))
        KESBadge::Attach(DOVStandardUIManager::dovInstance()->BadgePrefab(), tab);
}

// The items.

void DOVCustomizePickerElements::LoadContentForType(const Category& category)
{
    // Set first, because AddItem and FindActiveItem both read the current category.
    currentCategory = category;
    const DOVCustomizePickerLayoutParams& grid = currentCategory->GetLayoutParams(layoutType());
    using enum GridLayoutGroup::Constraint;
    optionsLayout->SetCellSize(grid.gridCellSize);
    optionsLayout->SetSpacing(grid.gridCellSpacing);
    // A column count of 3 fixes the grid at three columns; 0 leaves the number of columns
    // flexible.
    optionsLayout->SetConstraint(grid.columnCount > 0 ? FixedColumnCount : Flexible, grid.columnCount);
    // Stays clamped until FinishLayoutPass makes it elastic again.
    scrollRect->movement = ScrollView::Movement::Clamped;
    selector->Object().SetActive(false);

    CleanupResources();
    // Sorts a copy, so the category keeps its own order. The sort is stable: options numbered 2,
    // 1, 1 come out as the two 1s in their former order, then the 2.
    std::vector<DOVCustomizeItem::Option> options = currentCategory->options;
    std::ranges::stable_sort(options, {}, &DOVCustomizationOption::sortNumber);
    for (const DOVCustomizeItem::Option& option : options)
        AddItem(option, grid.gridCellSize);
    selectedItemView = FindActiveItem();
    PerformFrameDelayLayout();
}

void DOVCustomizePickerElements::AddItem(const DOVCustomizeItem::Option& option, Vector2 size)
{
    DOVCustomizeItem* item = currentCategory->CreateOptionUiItem();
    if (!item)
        return; // its template is faulty, which has been reported
    item->SetOption(option, size);
    item->Object().SetParent(&optionsLayout->Object(), SceneObject::Pose::KeepLocal);
    item->Object().SetLayerRecursively(Object().Layer());
    item->itemClicked = Bind<&DOVCustomizePickerElements::HandleItemClicked>(*this);
    activeItemViews.emplace_back(item);
}

void DOVCustomizePickerElements::CleanupResources()
{
    StopAnimatedScroll();
    // The list is emptied before the first item is destroyed, so a lookup made meanwhile finds
    // none of them.
    for (const Ref<DOVCustomizeItem>& item : std::exchange(activeItemViews, {}))
        item->Object().Destroy();
}

// Every item in the list must have an option, which AddItem sets before it adds the item. If two
// share an id, the first in the grid is found.
DOVCustomizeItem* DOVCustomizePickerElements::FindItem(int id) const
{
    const auto found = std::ranges::find_if(
        activeItemViews, [id](const auto& item) { return item->option()->uniqueId() == id; });
    return found != activeItemViews.end() ? found->Get() : nullptr;
}

// Null without a loaded category, without an active option, or when that option has no item in the
// grid.
DOVCustomizeItem* DOVCustomizePickerElements::FindActiveItem() const
{
    const DOVCustomizeItem::Option active = currentCategory ? currentCategory->activeOption() : nullptr;
    return active ? FindItem(active->uniqueId()) : nullptr;
}

void DOVCustomizePickerElements::HandleItemClicked(DOVCustomizeItem& item)
{
    // Selects before it reports, because the callback may destroy the item. Nothing may use the
    // item after the callback.
    SelectItem(&item);
    itemSelectedCB(item);
}

void DOVCustomizePickerElements::SetSelectedItemWithOption(const DOVCustomizationOption& option)
{
    if (DOVCustomizeItem* item = FindItem(option.uniqueId()))
        SelectItem(item);
}

void DOVCustomizePickerElements::SelectItem(DOVCustomizeItem* item)
{
    selectedItemView = item;
    selector->Object().SetActive(item != nullptr);
    if (item)
        selector->TargetSelection(item->GetRectTransform());
}

// Scrolling.

void DOVCustomizePickerElements::SetScrollToId(int id)
{
    if (DOVCustomizeItem* item = FindItem(id)) {
        scrollToItem = item;
        PerformFrameDelayLayout();
    }
}

void DOVCustomizePickerElements::SetAnimateScrollToId(int id)
{
    DOVCustomizeItem* item = FindItem(id);
    // During a pass the scroll waits for FinishLayoutPass, since ScrollToTarget may still move the
    // content. A later request replaces the one that waits.
    if (item && activeLayoutPass != 0)
        postLayoutAnimateScrollItem = item;
    else if (item)
        AnimateScrollTo(*item);
}

void DOVCustomizePickerElements::PerformFrameDelayLayout()
{
    if (!Object().IsActiveInScene())
        return;
    scrollRect->StopMovement();
    // Numbers are not reused. If a load starts pass 4 while pass 3 runs, the routine of pass 3
    // finds that 3 is not 4 and stops. Numbers start at 1, so the 0 set by OnDisabled stops any
    // pass.
    activeLayoutPass = ++startedLayoutPasses;
    Object().StartRoutine([this, pass = activeLayoutPass, frame = 0]() mutable {
        if (pass != activeLayoutPass)
            return false;
        if (++frame == 1)
            ScrollToTarget();
        else
            FinishLayoutPass();
        return frame == 1;
    });
}

void DOVCustomizePickerElements::ScrollToTarget()
{
    const Ref<DOVCustomizeItem> target = scrollToItem ? scrollToItem : selectedItemView;
    const bool canScroll = scrollRect->content->Size().y >= scrollRect->GetRectTransform().Size().y;
    // Worked out before the flag is cleared and the list goes back to the top, as both would
    // change the answer. Without the flag, a target that is already visible leaves the list where
    // it is.
    const bool shouldScroll = target && canScroll &&
                              (needsToScrollToActiveItem ||
                               !ScrollRectExtensions::isItemVisible(*scrollRect, target->GetRectTransform()));
    if (std::exchange(needsToScrollToActiveItem, false))
        ScrollRectExtensions::ResetToTop(*scrollRect);
    if (!shouldScroll)
        return;
    const RectTransform& sizer = target->scrollToSizer();
    // The offset is half the sizer's scaled height: a height of 120 at a scale of 0.5 gives 30.
    ScrollRectExtensions::AutoPositionToItem(*scrollRect, sizer,
                                             {0, sizer.Size().y * sizer.WorldScale().y / 2});
}

void DOVCustomizePickerElements::FinishLayoutPass()
{
    // The game may have applied another option since the load.
    DOVCustomizeItem* active = selectedItemView ? FindActiveItem() : nullptr;
    // If the active option has no item, the earlier selection stays. With no selection at all, the
    // frame is hidden.
    SelectItem(active ? active : selectedItemView.Get());
    scrollRect->movement = ScrollView::Movement::Elastic;
    activeLayoutPass = 0;
    if (const Ref<DOVCustomizeItem> item = std::exchange(postLayoutAnimateScrollItem, nullptr))
        AnimateScrollTo(*item);
}

void DOVCustomizePickerElements::AnimateScrollTo(const DOVCustomizeItem& item)
{
    StopAnimatedScroll();
    RectTransform& content = *scrollRect->content;
    const Vector2 from = content.AnchoredPosition();
    // This call also moves the content, so the start position is saved before it and restored
    // after it, and the tween covers the whole way.
    Vector2 to = ScrollRectExtensions::AutoPositionToItem(*scrollRect, item.GetRectTransform());
    // Stops at the end of the list: content of 1000 in a viewport of 600 scrolls to 400 at most,
    // and content shorter than the viewport to 0.
    to.y = std::min(to.y, std::max(content.Size().y - scrollRect->Viewport().Size().y, 0.0f));
    content.SetAnchoredPosition(from);
    scrollTweener = KESAnchoredPositionTweener::Create(
        from, to, content,
        {.duration = SCROLL_SECONDS, .delay = SCROLL_DELAY_SECONDS, .easing = TweenEasing::CubeOut});
    scrollTweener->Start();
}

void DOVCustomizePickerElements::StopAnimatedScroll()
{
    RemoveAndForget(scrollTweener);
}

void DOVCustomizePickerElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, tabView, scrollRect, selector, optionsLayout, cancelButton);
    VORPEX_FIELDS(fields, noTabView);
}

} // namespace vorpex

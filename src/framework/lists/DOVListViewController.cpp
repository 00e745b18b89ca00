/*
 * Drives several layouts of one list as if they were one. Filling calls go to each layout, whose
 * views share the same models, so a lookup by ID finds a view in each, and a change to an entry is
 * written to the model before the views are refreshed. Input from the layouts comes back to two
 * handlers here, for the done button and for scrolling. The showing and dismissal callbacks reset
 * the scroll position, run the tablet's fade and rearm the report of the first scroll.
 */
#include "framework/lists/DOVListViewController.h"

#include "core/tween/ValueTweeners.h"
#include "framework/lists/entries/DOVListViewEntryViewHeader.h"

#include <unordered_set>

namespace vorpex
{

VORPEX_COMPONENT(DOVListViewController);

// Views that aren't headers are passed over, so the ID of an ordinary row has no effect here.
static void SetCollapseState(const DOVListViewElements::Views& views, bool isCollapsed)
{
    for (const Ref<DOVListViewEntryBase>& view : views) {
        if (auto* header = dynamic_cast<DOVListViewEntryViewHeader*>(view.Get())) {
            header->SetCollapsibleContainerState(isCollapsed);
            header->Refresh(); // for the layouts that find the shared model changed already
        }
    }
}

void DOVListViewController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout(&Elements::Init, Bind<&DOVListViewController::OnDoneButtonPressed>(*this),
                  Bind<&DOVListViewController::OnScrollRectValueChanged>(*this));
}

// Filling it.

void DOVListViewController::SetLabelStrings(const std::string& title, const std::string& doneText)
{
    ForEachLayout(&Elements::SetLabelStrings, title, doneText);
}

void DOVListViewController::ConfigureResetButton(const std::string& title, const Listener<>& action)
{
    ForEachLayout(&Elements::ConfigureResetButton, title, action);
}

void DOVListViewController::AddEntries(const DOVListViewEntryModels& models)
{
    ForEachLayout(&Elements::AddEntries, models);
}

void DOVListViewController::ClearEntries()
{
    ForEachLayout(&Elements::ClearEntries);
}

void DOVListViewController::Refresh()
{
    ForEachLayout(&Elements::Refresh);
}

// Entries by the ID of their model.

DOVListViewElements::Views DOVListViewController::AllViews() const
{
    Elements::Views views;
    ForEachLayout([&views](Elements& elements) {
        views.insert(views.end(), elements.entryViews().begin(), elements.entryViews().end());
    });
    // A model without a matching template leaves a null in its layout's list. The lookup by ID
    // dereferences the views unchecked, so the nulls go here.
    std::erase(views, nullptr);
    return views;
}

DOVListViewElements::Views DOVListViewController::GetAllListViewEntriesForID(std::string_view id) const
{
    Elements::Views views = AllViews();
    std::erase_if(views, [id](const auto& view) { return view->dataModel()->ID != id; });
    return views;
}

// The change runs once for each view, and the views of different layouts share a model: with two
// layouts it meets the same model twice. It must therefore give the same result when repeated, as
// an assignment does; appending or toggling would not. Entries whose model isn't a setting are
// skipped.
void DOVListViewController::ChangeSetting(
    std::string_view id, const std::function<void(DOVListViewEntryModelSettingBase&)>& change)
{
    for (const Ref<DOVListViewEntryBase>& view : GetAllListViewEntriesForID(id)) {
        if (auto* setting = dynamic_cast<DOVListViewEntryModelSettingBase*>(view->dataModel().get())) {
            change(*setting);
            view->Refresh();
        }
    }
}

void DOVListViewController::RefreshEntry(std::string_view id)
{
    // An empty change leaves just the refresh that follows it.
    ChangeSetting(id, [](auto&) {});
}

void DOVListViewController::UpdateEntrySettingName(std::string_view id, const std::string& name)
{
    ChangeSetting(id, [&](auto& setting) { setting.name = name; });
}

void DOVListViewController::UpdateEntrySettingDescription(std::string_view id, const std::string& description)
{
    ChangeSetting(id, [&](auto& setting) { setting.description = description; });
}

void DOVListViewController::ToggleEntrySetting(std::string_view id, bool isActive)
{
    for (const Ref<DOVListViewEntryBase>& view : GetAllListViewEntriesForID(id)) {
        view->Object().SetActive(isActive);
        // An entry inside a collapsible section changes the section's height when it comes or
        // goes, so the height is worked out after the switch.
        if (auto* section = view->Object().Parent()->GetComponent<DOVListViewCollapsibleContainer>())
            section->RecalculateContainerHeight();
    }
}

void DOVListViewController::ToggleHeaderCollapseState(std::string_view id, bool collapse)
{
    SetCollapseState(GetAllListViewEntriesForID(id), collapse);
}

void DOVListViewController::SetAllHeadersCollapseState(bool collapse)
{
    SetCollapseState(AllViews(), collapse);
}

void DOVListViewController::ForEachEntryModel(
    const std::function<void(DOVListViewEntryModelBase&)>& action) const
{
    // Tells models apart by address, not by ID, so two models with equal IDs both get the action.
    // Three models in two layouts make six views but three calls. A model that has no view in any
    // layout isn't reached.
    std::unordered_set<const DOVListViewEntryModelBase*> met;
    for (const Ref<DOVListViewEntryBase>& view : AllViews())
        if (view && met.insert(view->dataModel().get()).second)
            action(*view->dataModel());
}

// As a view.

void DOVListViewController::ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& definition)
{
    ForEachLayout(&Elements::ShowBannerAd, definition);
}

void DOVListViewController::HideBannerAd()
{
    ForEachLayout(&Elements::HideBannerAd);
}

bool DOVListViewController::IsTabletLayout() const
{
    return DisplayedLayout().layoutType().device == KESLayout::LayoutDevices::Tablet;
}

// Where the displayed layout isn't the tablet's, a fade still running is removed and no new one
// starts.
void DOVListViewController::FadeOnTablet(float from, float to, TweenEasing easing)
{
    RemoveAndForget(fade); // otherwise both fades would set the alpha
    if (!IsTabletLayout())
        return;
    fade = KESCanvasGroupAlphaTweener::Create(from, to, RootGroup(),
                                              {.duration = TABLET_ALPHA_DURATION, .easing = easing});
    fade->Start();
}

void DOVListViewController::ViewWillBeShown()
{
    // Resets the hidden layouts too, so a later change of layout doesn't bring up an old position.
    ForEachLayout(&Elements::ResetScrollRect);
    FadeOnTablet(0, 1, TweenEasing::Linear);
}

void DOVListViewController::ViewWillBeDismissed()
{
    FadeOnTablet(1, 0, TweenEasing::QuadOut);
}

void DOVListViewController::ViewWasDismissed()
{
    // Lets the next showing report its first scroll again. The base class's own handling runs only
    // if destroyOnDismiss is set.
    viewWasScrolled = false;
    if (destroyOnDismiss)
        KESPopup::ViewWasDismissed();
}

bool DOVListViewController::HandleBackButtonPressed()
{
    OnDoneButtonPressed();
    // The key counts as handled whatever the done action does, so it isn't passed on.
    return true;
}

void DOVListViewController::OnScrollRectValueChanged(Vector2 position)
{
    constexpr float AT_TOP = 0.9999f; // 1, less rounding
    // The position is normalized, with 1 at the top: 0.99995 still counts as the top, 0.99 as
    // scrolled. Movement before the view is shown, such as while it is being filled, is no scroll
    // by the user.
    if (!viewWasShown || viewWasScrolled || position.y >= AT_TOP)
        return;
    // Set before the call, so that a listener which itself moves the list can't set off a second
    // report.
    viewWasScrolled = true;
    delOnFirstScrolled();
}

void DOVListViewController::HandleLayoutChanged(const KESLayout& layout)
{
    // Taken before the base class switches layouts. If the same element stays on display, the
    // user's place in the list is kept.
    const Elements* before = currentlyDisplayedElement();
    KESPopup::HandleLayoutChanged(layout);
    if (currentlyDisplayedElement() != before)
        DisplayedLayout().ResetScrollRect();
}

void DOVListViewController::Describe(FieldVisitor& fields)
{
    KESPopup::Describe(fields);
    fields("onlyDimTablet", _onlyDimTablet);
}

} // namespace vorpex

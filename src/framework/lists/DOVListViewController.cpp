#include "framework/lists/DOVListViewController.h"

#include "core/tween/ValueTweeners.h"
#include "framework/lists/entries/DOVListViewEntryViewHeader.h"

#include <unordered_set>

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVListViewController);

void SetCollapseState(const DOVListViewElements::Views& views, bool isCollapsed)
{
    for (const Ref<DOVListViewEntryBase>& view : views) {
        if (auto* header = dynamic_cast<DOVListViewEntryViewHeader*>(view.Get())) {
            header->SetCollapsibleContainerState(isCollapsed);
            header->Refresh(); // for the layouts that find the shared model changed already
        }
    }
}
} // namespace

void DOVListViewController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    KESPopup::Init(argCurrentLayout, argSupportedLayouts);
    ForEachLayout(&Elements::Init, Bind<&DOVListViewController::OnDoneButtonPressed>(*this),
                  Bind<&DOVListViewController::OnScrollRectValueChanged>(*this));
}

// Filling it.

void DOVListViewController::SetLabelStrings(const std::string& argTitle, const std::string& argDoneText)
{
    ForEachLayout(&Elements::SetLabelStrings, argTitle, argDoneText);
}

void DOVListViewController::ConfigureResetButton(const std::string& argTitle, const Listener<>& argAction)
{
    ForEachLayout(&Elements::ConfigureResetButton, argTitle, argAction);
}

void DOVListViewController::AddEntries(const DOVListViewEntryModels& argModels)
{
    ForEachLayout(&Elements::AddEntries, argModels);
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
    std::erase(views, nullptr);
    return views;
}

DOVListViewElements::Views DOVListViewController::GetAllListViewEntriesForID(std::string_view argId) const
{
    Elements::Views views = AllViews();
    std::erase_if(views, [argId](const auto& view) { return view->dataModel()->ID != argId; });
    return views;
}

void DOVListViewController::ChangeSetting(
    std::string_view argId, const std::function<void(DOVListViewEntryModelSettingBase&)>& argChange)
{
    for (const Ref<DOVListViewEntryBase>& view : GetAllListViewEntriesForID(argId)) {
        if (auto* setting = dynamic_cast<DOVListViewEntryModelSettingBase*>(view->dataModel().get())) {
            argChange(*setting);
            view->Refresh();
        }
    }
}

void DOVListViewController::RefreshEntry(std::string_view argId)
{
    ChangeSetting(argId, [](auto&) {});
}

void DOVListViewController::UpdateEntrySettingName(std::string_view argId, const std::string& argName)
{
    ChangeSetting(argId, [&](auto& setting) { setting.name = argName; });
}

void DOVListViewController::UpdateEntrySettingDescription(std::string_view argId,
                                                          const std::string& argDescription)
{
    ChangeSetting(argId, [&](auto& setting) { setting.description = argDescription; });
}

void DOVListViewController::ToggleEntrySetting(std::string_view argId, bool argIsActive)
{
    for (const Ref<DOVListViewEntryBase>& view : GetAllListViewEntriesForID(argId)) {
        view->Object().SetActive(argIsActive);
        if (auto* section = view->Object().Parent()->GetComponent<DOVListViewCollapsibleContainer>())
            section->RecalculateContainerHeight();
    }
}

void DOVListViewController::ToggleHeaderCollapseState(std::string_view argId, bool argCollapse)
{
    SetCollapseState(GetAllListViewEntriesForID(argId), argCollapse);
}

void DOVListViewController::SetAllHeadersCollapseState(bool argCollapse)
{
    SetCollapseState(AllViews(), argCollapse);
}

void DOVListViewController::ForEachEntryModel(
    const std::function<void(DOVListViewEntryModelBase&)>& argAction) const
{
    std::unordered_set<const DOVListViewEntryModelBase*> met;
    for (const Ref<DOVListViewEntryBase>& view : AllViews())
        if (view && met.insert(view->dataModel().get()).second)
            argAction(*view->dataModel());
}

// As a view.

void DOVListViewController::ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& argDefinition)
{
    ForEachLayout(&Elements::ShowBannerAd, argDefinition);
}

void DOVListViewController::HideBannerAd()
{
    ForEachLayout(&Elements::HideBannerAd);
}

bool DOVListViewController::IsTabletLayout() const
{
    return DisplayedLayout().layoutType().device == KESLayout::LayoutDevices::Tablet;
}

void DOVListViewController::FadeOnTablet(float argFrom, float argTo, TweenEasing argEasing)
{
    RemoveAndForget(fade); // otherwise both fades would set the alpha
    if (!IsTabletLayout())
        return;
    fade = KESCanvasGroupAlphaTweener::Create(argFrom, argTo, RootGroup(),
                                              {.duration = TABLET_ALPHA_DURATION, .easing = argEasing});
    fade->Start();
}

void DOVListViewController::ViewWillBeShown()
{
    ForEachLayout(&Elements::ResetScrollRect);
    FadeOnTablet(0, 1, TweenEasing::Linear);
}

void DOVListViewController::ViewWillBeDismissed()
{
    FadeOnTablet(1, 0, TweenEasing::QuadOut);
}

void DOVListViewController::ViewWasDismissed()
{
    viewWasScrolled = false;
    if (destroyOnDismiss)
        KESPopup::ViewWasDismissed();
}

bool DOVListViewController::HandleBackButtonPressed()
{
    OnDoneButtonPressed();
    return true;
}

void DOVListViewController::OnScrollRectValueChanged(Vector2 argPosition)
{
    constexpr float AT_TOP = 0.9999f; // 1, less rounding
    if (!viewWasShown || viewWasScrolled || argPosition.y >= AT_TOP)
        return;
    viewWasScrolled = true;
    delOnFirstScrolled();
}

void DOVListViewController::HandleLayoutChanged(const KESLayout& argLayout)
{
    const Elements* before = currentlyDisplayedElement();
    KESPopup::HandleLayoutChanged(argLayout);
    if (currentlyDisplayedElement() != before)
        DisplayedLayout().ResetScrollRect();
}

void DOVListViewController::Describe(FieldVisitor& fields)
{
    KESPopup::Describe(fields);
    fields("onlyDimTablet", _onlyDimTablet);
}

} // namespace vorpex

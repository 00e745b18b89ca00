// The part of the standard view stack that always stands around the playfield.
#include "framework/ui/DOVStandardUIManager.h"

#include "core/device/KESAppScreenManager.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/ui/hints/DOVHintsBannerController.h"
#include "framework/ui/playmenu/DOVPlayMenuController.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/views/DOVWeeklyEventsPlayfieldButtonController.h"

namespace vorpex
{

// Creates the toolbar, header, play menu and hint banner, and shows, hides or locks the controls
// around the playfield. Creation and setup are separate steps, and a view must be created before
// its setup can do anything useful. The toolbar and header are also registered as persistent
// views; hiding them takes them off that list and showing them puts them back. The weekly event's
// button follows the toolbar, so code that toggles the toolbar also tells the button.
void DOVStandardUIManager::CreateToolbar()
{
    constexpr int TOOLBAR_SIBLING_INDEX = 1;
    CreateOnce(toolbar, PrefabDefs().defaultToolbarPath, Template::Start::Active);
    if (toolbar)
        toolbar->Object().SetSiblingIndex(TOOLBAR_SIBLING_INDEX);
}

void DOVStandardUIManager::SetUpToolbar()
{
    // InitOnce decides whether the view is registered, so a repeated call doesn't add the toolbar
    // a second time.
    if (InitOnce(toolbar))
        AddPersistentView(*toolbar);
}

void DOVStandardUIManager::CreateHeader()
{
    constexpr int HEADER_SIBLING_INDEX = 2;
    // An existing header keeps its place among its siblings, whereas CreateToolbar sets the
    // toolbar's index again on each call.
    if (header)
        return;
    CreateOnce(header, PrefabDefs().headerPath, Template::Start::Active);
    if (header)
        header->Object().SetSiblingIndex(HEADER_SIBLING_INDEX);
}

void DOVStandardUIManager::SetUpHeader()
{
    if (!InitOnce(header))
        return;
    AddPersistentView(*header);
    header->DoFirstUpdate();
}

void DOVStandardUIManager::CreatePlayMenu()
{
    CreateOnce(playMenu, PrefabDefs().defaultPlayMenuPath, Template::Start::Inactive);
}

void DOVStandardUIManager::SetUpPlayMenu()
{
    InitOnce(playMenu);
}

void DOVStandardUIManager::CreateHintTextBanner()
{
    CreateOnce(hintBanner, PrefabDefs().hintBannerPath, Template::Start::Inactive);
}

void DOVStandardUIManager::InitializeHintTextBanner()
{
    InitOnce(hintBanner);
}

void DOVStandardUIManager::SetHUDVisible(bool isVisible)
{
    // SetToolbarInHud can only toggle, so the state is compared first. Without this, asking for a
    // toolbar that already shows would hide it.
    if (toolbar && toolbar->IsToolbarShowing() != isVisible)
        SetToolbarInHud(isVisible);
    if (header)
        SetHeaderInHud(isVisible);
    if (auto* eventButton = WeeklyEventsPlayfieldButton()) {
        eventButton->SetButtonVisible(isVisible);
        eventButton->OnToolbarToggled(isVisible);
    }
}

// Needs a toolbar that isn't yet in the wanted state. A hiding still under way ends with putAway,
// which unregisters and deactivates the toolbar. When showing, the toggle therefore has to come
// before SetActive and AddPersistentView, or putAway would undo them.
void DOVStandardUIManager::SetToolbarInHud(bool isVisible)
{
    if (isVisible) {
        toolbar->ToggleToolbar(); // first, because it completes a hiding that still runs
        toolbar->Object().SetActive(true);
        AddPersistentView(*toolbar);
        return;
    }
    // Runs when the hiding is complete, so the toolbar stays active and registered while it is
    // still moving out.
    const Listener<> putAway(*this, [this] {
        RemovePersistentView(*toolbar);
        toolbar->Object().SetActive(false);
    });
    toolbar->ToggleToolbar(putAway);
}

void DOVStandardUIManager::SetHeaderInHud(bool isVisible)
{
    if (isVisible) {
        header->SetVisibility(true, Animate::Yes); // first, because it completes a hiding that still runs
        header->Object().SetActive(true);
        AddPersistentView(*header);
        return;
    }
    // The stats container is hidden separately only when the screen isn't in portrait.
    if (!KESAppScreenManager::instance->isPortrait())
        header->SetStatsContainerVisiblity(false, Animate::Yes);
    const Listener<> putAway(*this, [this] {
        RemovePersistentView(*header);
        header->Object().SetActive(false);
    });
    header->SetVisibility(false, Animate::Yes, putAway);
}

void DOVStandardUIManager::SetHUDButtonsInteractable(bool allow)
{
    SetHeaderButtonsInteractable(allow);
    SetToolbarButtonsInteractable(allow);
    if (auto* eventButton = WeeklyEventsPlayfieldButton())
        eventButton->SetButtonInteractable(allow);
}

void DOVStandardUIManager::SetHeaderButtonsInteractable(bool allow)
{
    if (header)
        header->SetAllButtonsInteractable(allow);
}

void DOVStandardUIManager::SetToolbarButtonsInteractable(bool allow)
{
    if (toolbar)
        toolbar->SetAllButtonsInteractable(allow);
}

void DOVStandardUIManager::SetToolbarButtonInteractable(DOVToolbarButtonSlot slot, bool allow)
{
    if (toolbar)
        toolbar->SetButtonInteractable(slot, allow);
}

// A toolbar already in the wanted state is left alone, and onComplete isn't called then.
void DOVStandardUIManager::SetToolbarShowing(bool showToolbar, Listener<> onComplete)
{
    if (toolbar && toolbar->IsToolbarShowing() != showToolbar)
        ToggleToolbar(std::move(onComplete));
}

void DOVStandardUIManager::ToggleToolbar(Listener<> onCompleted)
{
    if (!toolbar)
        return;
    toolbar->ToggleToolbar(std::move(onCompleted));
    // Read after the toggle, so that the button gets the new state and not the old one.
    if (auto* eventButton = WeeklyEventsPlayfieldButton())
        eventButton->OnToolbarToggled(toolbar->IsToolbarShowing());
}

float DOVStandardUIManager::GetToolbarTop() const
{
    // The button's height counts only while the events manager wants it shown. With the toolbar's
    // top at 120 and a button height of 40 the result is 160; with neither of them it is 0.
    const auto* eventButton = WeeklyEventsPlayfieldButton();
    const bool isButtonShown = eventButton && DOVWeeklyEventsManager::instance->ShouldShowPlayfieldButton();
    return (toolbar ? toolbar->GetTopPosition() : 0) +
           (isButtonShown ? eventButton->GetHeightAboveToolbar() : 0);
}

bool DOVStandardUIManager::IsScreenPointBlockedByUI(Vector2 screenPoint) const
{
    // The event button isn't tested here; only the toolbar and the header block a point.
    return (toolbar && toolbar->BlocksScreenPoint(screenPoint, *uiCamera)) ||
           (header && header->BlocksScreenPoint(screenPoint, *uiCamera));
}

bool DOVStandardUIManager::ShouldCurrentLayoutEnableHeaderBannerAds() const
{
    return headerBannerAdConfig.BannerAdEnabledForLayout(currentLayout);
}

bool PlayfieldBannerAdsLayoutConfig::BannerAdEnabledForLayout(const KESLayout& layout) const
{
    // There are just two questions, portrait or not and phone or not. A layout that doesn't match
    // Phone uses the tablet flags, and one that doesn't match Portrait uses the landscape flags.
    const bool isPortrait = layout.IsOrientationMatch(KESLayout::LayoutOrientations::Portrait);
    if (layout.IsDeviceMatch(KESLayout::LayoutDevices::Phone))
        return isPortrait ? showBannerForPhonePortrait : showBannerForPhoneLandscape;
    return isPortrait ? showBannerForTabletPortrait : showBannerForTabletLandscape;
}

void PlayfieldBannerAdsLayoutConfig::Describe(FieldVisitor& fields)
{
    // A new flag has to be added to this list too, or the visitor won't see it.
    VORPEX_FIELDS(fields, showBannerForPhonePortrait, showBannerForPhoneLandscape,
                  showBannerForTabletPortrait, showBannerForTabletLandscape);
}

} // namespace vorpex

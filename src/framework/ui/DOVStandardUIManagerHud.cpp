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

void DOVStandardUIManager::CreateToolbar()
{
    constexpr int TOOLBAR_SIBLING_INDEX = 1;
    CreateOnce(toolbar, PrefabDefs().defaultToolbarPath, Template::Start::Active);
    if (toolbar)
        toolbar->Object().SetSiblingIndex(TOOLBAR_SIBLING_INDEX);
}

void DOVStandardUIManager::SetUpToolbar()
{
    if (InitOnce(toolbar))
        AddPersistentView(*toolbar);
}

void DOVStandardUIManager::CreateHeader()
{
    constexpr int HEADER_SIBLING_INDEX = 2;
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

void DOVStandardUIManager::SetHUDVisible(bool argIsVisible)
{
    if (toolbar && toolbar->IsToolbarShowing() != argIsVisible)
        SetToolbarInHud(argIsVisible);
    if (header)
        SetHeaderInHud(argIsVisible);
    if (auto* eventButton = WeeklyEventsPlayfieldButton()) {
        eventButton->SetButtonVisible(argIsVisible);
        eventButton->OnToolbarToggled(argIsVisible);
    }
}

void DOVStandardUIManager::SetToolbarInHud(bool argIsVisible)
{
    if (argIsVisible) {
        toolbar->ToggleToolbar(); // first, because it completes a hiding that still runs
        toolbar->Object().SetActive(true);
        AddPersistentView(*toolbar);
        return;
    }
    const Listener<> putAway(*this, [this] {
        RemovePersistentView(*toolbar);
        toolbar->Object().SetActive(false);
    });
    toolbar->ToggleToolbar(putAway);
}

void DOVStandardUIManager::SetHeaderInHud(bool argIsVisible)
{
    if (argIsVisible) {
        header->SetVisibility(true, true); // first, because it completes a hiding that still runs
        header->Object().SetActive(true);
        AddPersistentView(*header);
        return;
    }
    if (!KESAppScreenManager::instance->isPortrait())
        header->SetStatsContainerVisiblity(false, true);
    const Listener<> putAway(*this, [this] {
        RemovePersistentView(*header);
        header->Object().SetActive(false);
    });
    header->SetVisibility(false, true, putAway);
}

void DOVStandardUIManager::SetHUDButtonsInteractable(bool argAllow)
{
    SetHeaderButtonsInteractable(argAllow);
    SetToolbarButtonsInteractable(argAllow);
    if (auto* eventButton = WeeklyEventsPlayfieldButton())
        eventButton->SetButtonInteractable(argAllow);
}

void DOVStandardUIManager::SetHeaderButtonsInteractable(bool argAllow)
{
    if (header)
        header->SetAllButtonsInteractable(argAllow);
}

void DOVStandardUIManager::SetToolbarButtonsInteractable(bool argAllow)
{
    if (toolbar)
        toolbar->SetAllButtonsInteractable(argAllow);
}

void DOVStandardUIManager::SetToolbarButtonInteractable(DOVToolbarButtonSlot argSlot, bool argAllow)
{
    if (toolbar)
        toolbar->SetButtonInteractable(argSlot, argAllow);
}

void DOVStandardUIManager::SetToolbarShowing(bool argShowToolbar, Listener<> argOnComplete)
{
    if (toolbar && toolbar->IsToolbarShowing() != argShowToolbar)
        ToggleToolbar(std::move(argOnComplete));
}

void DOVStandardUIManager::ToggleToolbar(Listener<> argOnCompleted)
{
    if (!toolbar)
        return;
    toolbar->ToggleToolbar(std::move(argOnCompleted));
    if (auto* eventButton = WeeklyEventsPlayfieldButton())
        eventButton->OnToolbarToggled(toolbar->IsToolbarShowing());
}

float DOVStandardUIManager::GetToolbarTop() const
{
    const auto* eventButton = WeeklyEventsPlayfieldButton();
    const bool isButtonShown = eventButton && DOVWeeklyEventsManager::instance->ShouldShowPlayfieldButton();
    return (toolbar ? toolbar->GetTopPosition() : 0) +
           (isButtonShown ? eventButton->GetHeightAboveToolbar() : 0);
}

bool DOVStandardUIManager::IsScreenPointBlockedByUI(Vector2 argScreenPoint) const
{
    return (toolbar && toolbar->BlocksScreenPoint(argScreenPoint, *uiCamera)) ||
           (header && header->BlocksScreenPoint(argScreenPoint, *uiCamera));
}

bool DOVStandardUIManager::ShouldCurrentLayoutEnableHeaderBannerAds() const
{
    return headerBannerAdConfig.BannerAdEnabledForLayout(currentLayout);
}

bool PlayfieldBannerAdsLayoutConfig::BannerAdEnabledForLayout(const KESLayout& argLayout) const
{
    const bool isPortrait = argLayout.IsOrientationMatch(KESLayout::LayoutOrientations::Portrait);
    if (argLayout.IsDeviceMatch(KESLayout::LayoutDevices::Phone))
        return isPortrait ? showBannerForPhonePortrait : showBannerForPhoneLandscape;
    return isPortrait ? showBannerForTabletPortrait : showBannerForTabletLandscape;
}

void PlayfieldBannerAdsLayoutConfig::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, showBannerForPhonePortrait, showBannerForPhoneLandscape,
                  showBannerForTabletPortrait, showBannerForTabletLandscape);
}

} // namespace vorpex
